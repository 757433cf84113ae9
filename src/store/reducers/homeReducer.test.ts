/*
 * Replays actions through homeReducer, mostly by folding them over its initial state with
 * stateAfter, and checks the state that results. The small builders at the top make the answers: a
 * first page, the start and answer of a further page, and the two cards that come with a body. The
 * order of actions matters, because the answer of a further page counts only while that page is
 * still marked as loading. The cases cover the partner list, the opened members and the member
 * search.
 */
import { answered, failed, stateAfter } from '../../../test/results';
import * as actions from '../actions/homeActions';
import type { HomeFeedPage } from '../records/home';
import { homeReducer } from './homeReducer';

const members = (count: number) => Array.from({ length: count }, (_, index) => ({ id: index + 1 }));
/**
 * Tag 7 is in both lists, so its card entry starts as selected, while tag 6 starts as not
 * selected.
 */
const cards = {
  skill_details: {
    current_skills: [{ id: 7, name: '供应链' }],
    popular_skills: [
      { id: 6, name: '设计' },
      { id: 7, name: '供应链' },
    ],
    lack_of_skills: 'other',
  },
  personal_info_complete_notice: { question: '?', button_link: 'profile' },
};
const page = (body: object) => answered(actions.fetchUserList(1), body);
const more = actions.fetchNextUserList(2);
/**
 * The start has to come before the answer. Without it `loading` is false, and the reducer drops
 * the answer of a page other than the first as outdated.
 */
const next = (body: object) => [more, answered(more, body)];

describe('the partner list', () => {
  // The tags go in at index 4 first, then the question before the row that is last by then. With 3
  // rows, index 4 is past the end, so the tags are appended and the question lands before them.
  // With 0 rows the tags are the last row themselves.
  test.each([
    { rows: 10, shown: [1, 2, 3, 4, 'tags', 5, 6, 7, 8, 9, 'question', 10] },
    { rows: 3, shown: [1, 2, 3, 'question', 'tags'] },
    { rows: 0, shown: ['question', 'tags'] },
  ])('places its two cards into a first page of $rows rows', ({ rows, shown }) => {
    const body = { data: members(rows), ...cards };
    const { list } = stateAfter(homeReducer, page(body));
    expect(list.map((row) => row.type ?? row.id)).toEqual(shown);
    // The reducer splices the cards into the array it gets from `rowsOf`. This would fail if that
    // were the array of the answer itself.
    expect(body.data).toHaveLength(rows);
  });

  // Tag 6 is tapped once and goes from false to true. Tag 7 is tapped twice and goes from true to
  // false and back.
  test('the member’s own tags are chosen at first, and each tap changes a tag’s state', () => {
    const { list } = stateAfter(
      homeReducer,
      page({ data: members(5), ...cards }),
      actions.chooseItemTag(6),
      actions.chooseItemTag(7),
      actions.chooseItemTag(7),
    );
    // With 5 members the question is inserted at index 5, behind the tags, so the tags stay at
    // index 4.
    expect(list[4]).toMatchObject({
      lack_of_skills: 'other',
      skills: [
        { id: 6, selected: true },
        { id: 7, selected: true },
      ],
    });
  });

  test('fields about the list come from the first page, notices from the latest one', () => {
    const first = { data: members(2), login: true, notice_text: '公告', alert: { title: '先认证' } };
    const state = stateAfter(
      homeReducer,
      page({ ...first, incompleteProfileText: '资料不全', jdAlert: true }),
      ...next({ data: [{ id: 3 }], more_data: true, jdAlert: true }),
    );
    expect(state).toMatchObject({ login: true, noticeTxt: '公告', alert: first.alert, showJdAlert: true });
    // The second page has no `incompleteProfileText`, and a notice missing in the latest page is
    // cleared rather than kept.
    expect(state.showProfileAlert).toBeUndefined();
    expect(state.list).toHaveLength(3);
  });

  test.each([
    { name: 'a first page never ends it', results: [page({ data: [] })], noMore: false },
    { name: 'a further page ends it', results: [page({}), ...next({ data: members(1) })], noMore: true },
    { name: 'unless more follows', results: [page({}), ...next({ more_data: true })], noMore: false },
    { name: 'a refresh opens it again', results: [...next({}), page({})], noMore: false },
  ])('$name', ({ results, noMore }) => {
    expect(stateAfter(homeReducer, ...results).noMore).toBe(noMore);
  });

  test.each([
    ['answer', answered(more, { data: members(9) })],
    ['failure', failed(more)],
  ])('takes no late %s of a further page after a refresh', (_, late) => {
    // The refresh starts while page 2 is on its way, which sets `loading` back to false. That is
    // how the reducer recognises the late result, both before and after the new first page has
    // arrived.
    const refreshing = stateAfter(homeReducer, page({ data: members(2) }), more, actions.fetchUserList(1));
    expect(homeReducer(refreshing, late)).toBe(refreshing);
    const fresh = homeReducer(refreshing, page({ data: members(1) }));
    expect(homeReducer(fresh, late)).toBe(fresh);
  });

  test('keeps its rows after a failure, and replaces a cached first page by the new one', () => {
    const cached = page({ data: members(2), ...cards });
    const refreshing = stateAfter(homeReducer, cached, actions.fetchUserList(1));
    expect(refreshing).toMatchObject({ refreshing: true, loaded: true });
    expect(refreshing.list).toHaveLength(4);

    // The 4 rows are 2 members and 2 cards. The failure must leave them visible and only report
    // the error.
    const broken = homeReducer(refreshing, failed(actions.fetchUserList(1)));
    expect(broken.list).toHaveLength(4);
    expect(broken).toMatchObject({ refreshing: false, listError: expect.any(Error) });

    const fresh = homeReducer(broken, page({ data: members(1) } as HomeFeedPage));
    expect(fresh).toMatchObject({ list: [{ id: 1 }], listError: null });
  });
});

describe('an opened member', () => {
  // The request is for member 1 in each case, since the reducer finds the entry by the record in
  // the answer.
  const opened = (data: object) => answered(actions.fetchUserDetail(1), { data });

  test.each([
    {
      name: 'is one entry, whether opened by id or by number',
      records: [
        { id: 1, number: 61, name: '林' },
        { number: 61, bio: '...' },
      ],
      kept: [{ id: 1, number: 61, name: '林', bio: '...' }],
    },
    {
      name: 'is not another one who also lacks a number',
      records: [{ id: 1 }, { id: 2 }],
      kept: [{ id: 1 }, { id: 2 }],
    },
    {
      name: 'takes the merged record over its public part',
      records: [
        { id: 1, name: '林', friend_status: 'none' },
        { id: 1, friend_status: 'friended' },
      ],
      kept: [{ id: 1, name: '林', friend_status: 'friended' }],
    },
  ])('$name', ({ records, kept }) => {
    expect(stateAfter(homeReducer, ...records.map(opened)).detailList).toEqual(kept);
  });

  // A status other than 'none' means that the request completes a friendship, so 'pending' skips
  // 'waiting'.
  test.each([
    { before: 'none', result: 'waiting' },
    { before: 'pending', result: 'friended' },
  ])('whose status was $before is $result after a friend request', ({ before, result }) => {
    // The id is sent as a string here, but the entry has the number 1, so the reducer has to
    // convert it before comparing.
    const asked = answered(actions.addFriendRequest('1'), {});
    const state = stateAfter(homeReducer, opened({ id: 1, friend_status: before }), opened({ id: 2 }), asked);
    expect(state.detailList).toEqual([{ id: 1, friend_status: result }, { id: 2 }]);
  });
});

test('a later page of a search keeps the alert of the first', () => {
  const search = (page: number) => actions.fetchSearchList({ paginate: { page, per: 10 } });
  const found = (page: number, body: object) =>
    answered(search(page), { data: members(1), meta: { current_page: page, total_pages: 2 }, ...body });
  const state = stateAfter(
    homeReducer,
    found(1, { alert: { title: '先认证' }, flaggedText: '改' }),
    found(2, {}),
  );
  expect(state).toMatchObject({ searchAlert: { title: '先认证' }, searchNoMore: true });
  expect(state.searchFlaggedText).toBeUndefined();
  // Both pages contain id 1. Further pages are appended without removing duplicates.
  expect(state.searchList).toHaveLength(2);
});
