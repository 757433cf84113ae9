/*
 * Runs sequences of project actions through ideaReducer and checks the paged lists, the opened
 * projects and the tags for needs. Answers are built from the real action creators, so the reducer
 * also finds what was sent with the request, such as the project's id. Several cases compare by
 * identity with toBe, because an action that changes nothing must return the same state or the
 * same entry. Others depend on the difference between `detail`, the record loaded last, and
 * `detailList`, where the entries are merged and changed by the member.
 */
import { answered, failed, stateAfter } from '../../../test/results';
import * as actions from '../actions/ideaActions';
import { registerUIJoinHireNeed } from '../actions/profileActions';
import { ideaReducer } from './ideaReducer';

const query = (page: number) => ({ paginate: { page, per: 10 } });
const partners = (page: number) => actions.fetchIdeaList(query(page), page > 1);
const rows = (...ids: number[]) => ids.map((id) => ({ id }));
const meta = (current_page: number, total_pages: number) => ({ current_page, total_pages, total_count: 0 });

describe('the project lists', () => {
  // Page 2 is appended to page 1, and id 2 stays in the list twice. The failure of page 3 leaves
  // `meta` at page 2 of 3, so the list is still open. The new first page then replaces the rows,
  // and as page 1 of 1 it completes the list.
  test('pages are added by the number in the answer, and a failure keeps the rows', () => {
    const state = stateAfter(
      ideaReducer,
      partners(1),
      answered(partners(1), { data: rows(1, 2), meta: meta(1, 3) }),
      answered(partners(2), { data: rows(2, 3), meta: meta(2, 3) }),
      partners(3),
      failed(partners(3)),
    );
    expect(state).toMatchObject({ list: rows(1, 2, 2, 3), meta: { current_page: 2 }, noMore: false });
    expect(state).toMatchObject({ loading: false, listError: expect.any(Error) });
    const fresh = ideaReducer(state, answered(partners(1), { data: rows(9), meta: meta(1, 1) }));
    expect(fresh).toMatchObject({ list: rows(9), noMore: true, listError: null });
  });

  // A list is complete when the current page equals the number of pages. Here 1 is compared with
  // 0, so it stays open.
  test('an empty first page without any pages doesn’t count as complete', () => {
    const empty = answered(partners(1), { data: [], meta: meta(1, 0) });
    expect(stateAfter(ideaReducer, empty).noMore).toBe(false);
  });

  const alert = { title: '先认证' };
  const full = { data: [], meta: meta(1, 2), login: true, alert, hot_searches: ['茶'], flaggedText: '改' };

  // A later page keeps the hot searches and the alert. A first page of partners overwrites both,
  // even with undefined. A first page of listings falls back to the earlier hot searches but not
  // to the earlier alert. The flagged text is overwritten in all three cases.
  test.each([
    { name: 'a later page', next: answered(partners(2), { meta: meta(2, 2) }), hot: ['茶'], alert },
    { name: 'a first page', next: answered(partners(1), { meta: meta(1, 2) }), hot: undefined },
    {
      name: 'the first page of listings',
      next: answered(actions.fetchIdeaRecList(query(1)), { meta: meta(1, 2) }),
      hot: ['茶'],
    },
  ])('$name without the tab’s fields leaves it $hot', ({ next, hot, alert }) => {
    // Where a case gives no `alert`, this parameter is undefined and hides the constant of the
    // same name above.
    const state = stateAfter(ideaReducer, answered(partners(1), full), next);
    expect([state.hotSearch, state.alert, state.flaggedText]).toEqual([hot, alert, undefined]);
  });
});

describe('an opened project', () => {
  const opened = (data: object) => answered(actions.fetchIdeaDetail(1), { data });
  const project = (id: number, more = {}) => ({ id, followers_count: 1, ...more });

  test('is stored once and keeps the fields of earlier answers', () => {
    const state = stateAfter(
      ideaReducer,
      opened({ detail: project(1, { title: '旧' }), share_url: '/1' }),
      opened({ detail: project(2) }),
      opened({ detail: project(1), follow_status: true }),
    );
    // Merging is shallow. `share_url` survives from the first answer, but `detail` is replaced as
    // a whole, so the old title is gone.
    expect(state.detailList).toEqual([
      { detail: project(1), share_url: '/1', follow_status: true },
      { detail: project(2) },
    ]);
    // `detail` is the last answer as it came, without the merged `share_url`.
    expect(state.detail).toEqual({ detail: project(1), follow_status: true });
  });

  test('shows the viewer’s interest in its need at once', () => {
    const need = { id: 5, can_enquire: true, title: '找销售' };
    // The answer has just the id and the new flag. The title has to survive, and need 6 has to
    // stay as it was.
    const asked = registerUIJoinHireNeed({ jd_id: 5, form_data: [] });
    const state = stateAfter(
      ideaReducer,
      opened({ detail: project(1), job_descriptions: [need, { id: 6 }] }),
      answered(asked, { data: { id: 5, can_enquire: false } }),
    );
    expect(state.detailList[0]?.job_descriptions).toEqual([{ ...need, can_enquire: false }, { id: 6 }]);
  });

  // Both ids are undefined, and a plain comparison would find them equal.
  test('records without a project aren’t mistaken for the same one', () => {
    expect(stateAfter(ideaReducer, opened({}), opened({})).detailList).toHaveLength(2);
  });

  test('stays visible while it is loaded again, and after a failure', () => {
    const again = actions.fetchIdeaDetail(1);
    // Starting to load clears `detail`, so after the failure the entry in `detailList` is what
    // remains to be shown.
    const state = stateAfter(ideaReducer, opened({ detail: project(1) }), again, failed(again));
    expect(state).toMatchObject({ detail: null, detailList: [{ detail: { id: 1 } }], detailLoading: false });
  });

  // Ids from links are strings.
  test.each([
    {
      change: actions.followIdea('1'),
      result: { follow_status: true, detail: project(1, { followers_count: 2 }) },
    },
    {
      change: actions.unfollowIdea(1),
      result: { follow_status: false, detail: project(1, { followers_count: 0 }) },
    },
    {
      change: actions.reportIdea({ category: '虚假' }, '1'),
      result: { user_flagged: true, detail: project(1) },
    },
  ])('$change.type changes that project alone', ({ change, result }) => {
    const other = { detail: project(2) };
    const state = stateAfter(
      ideaReducer,
      opened({ detail: project(1) }),
      opened(other),
      answered(change, {}),
    );
    expect(state.detailList).toEqual([result, other]);
    // An entry that doesn't match must be passed on as the same object, not as an equal copy.
    expect(state.detailList[1]).toBe(other);
  });

  const join = answered(actions.fundersGroupJoin(7, []), {
    data: { button: { action: 'pending', text: '等待' } },
  });

  // Following changes the entry in `detailList` but not `detail`, which still has 1 follower. If
  // the button were added to `detail` and merged back, the count would return from 2 to 1.
  test('joining its investor group changes the button and keeps whether the viewer follows it', () => {
    const group = { id: 7, title: '考察团', button: { action: 'join', text: '报名' } };
    const state = stateAfter(
      ideaReducer,
      opened({ detail: project(1, { funders_group: group }) }),
      answered(actions.followIdea(1), {}),
      join,
    );
    expect(state.detailList).toMatchObject([
      {
        follow_status: true,
        detail: { followers_count: 2, funders_group: { title: '考察团', button: { text: '等待' } } },
      },
    ]);
  });

  // While the project is loading, `detail` is null, so there is no group whose button or unread
  // mark could change.
  test.each([join, actions.cleanUnread()])('$type without an opened project changes nothing', (action) => {
    const state = stateAfter(ideaReducer, actions.fetchIdeaDetail(1));
    expect(ideaReducer(state, action)).toBe(state);
  });
});

describe('need tags', () => {
  const tags = [{ id: 1 }, { id: 2 }];
  // The project has tag 2 out of the two it can choose from, which gives the ticks expected below.
  const held = answered(actions.fetchIdeaDetail(1), {
    data: { detail: { id: 1, skills: [{ id: 2 }], all_skills: tags } },
  });

  test.each([
    { name: 'a new project is offered the server’s', create: true, shown: [{ id: 9 }] },
    {
      name: 'an edited one its own, ticked',
      create: undefined,
      shown: [
        { id: 1, selected: false },
        { id: 2, selected: true },
      ],
    },
  ])('$name', ({ create, shown }) => {
    // The server's answer is the same in both cases. For an edited project it is ignored in favour
    // of the tags in the opened project.
    const offered = answered(actions.fetchNeedTags(create), { data: [{ id: 9 }] });
    expect(stateAfter(ideaReducer, held, offered).needTags).toEqual(shown);
  });
});
