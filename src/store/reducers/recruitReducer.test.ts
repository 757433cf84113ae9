/*
 * Checks the reducer for listings in two places: the member's own list, and the one listing that
 * is open. Both are filled by answered requests first, and then changed by further actions. Rows
 * are compared in full, so a field set on the wrong row fails the test.
 */
import { answered, failed, stateAfter } from '../../../test/results';
import * as actions from '../actions/recruitActions';
import type { RecruitBody } from '../records/recruit';
import { recruitReducer } from './recruitReducer';

const mine = (page: number) => actions.fetchMyRecruitList({ paginate: { page, per: 10 } });
/**
 * The total count is always 0, even with rows in the list, so nothing here may depend on it.
 */
const meta = (current_page: number, total_pages: number) => ({ current_page, total_pages, total_count: 0 });
/**
 * Two rows, so that each change also shows whether the other row was left alone.
 */
const listed = answered(mine(1), { data: [{ id: 1 }, { id: 2 }], meta: meta(1, 1) });

describe('the own listings', () => {
  test('requesting the page again clears the error', () => {
    // The failure of page 2 must keep the rows of page 1. The error goes when the request is sent
    // again, before any answer.
    const broken = stateAfter(recruitReducer, listed, failed(mine(2)));
    expect(broken).toMatchObject({ myList: [{ id: 1 }, { id: 2 }], myError: expect.any(Error) });
    expect(recruitReducer(broken, mine(2)).myError).toBeNull();
  });

  // One action serves as the start and as the request behind both results, so they all concern
  // listing 1.
  const lift = actions.retopRecruit(1);
  const lifted = { id: 1, action: 'today_lifted', action_formatted: '今日已刷新', retoping: false };

  // Success changes only the lifted row, while a failure sets `retoping` to false on every row, so
  // row 2 gains the field there.
  test.each([
    { name: 'a lift marks its row', change: [lift], rows: [{ id: 1, retoping: true }, { id: 2 }] },
    { name: 'and ends', change: [lift, answered(lift, {})], rows: [lifted, { id: 2 }] },
    {
      name: 'or fails for all',
      change: [lift, failed(lift)],
      rows: [
        { id: 1, retoping: false },
        { id: 2, retoping: false },
      ],
    },
    { name: 'a removed one is gone', change: [answered(actions.removeRecruit(1), {})], rows: [{ id: 2 }] },
    {
      name: 'a video is shown',
      change: [answered(actions.uploadVideo(2, { video: 'v' }), {})],
      rows: [{ id: 1 }, { id: 2, video: 'v' }],
    },
    {
      name: 'a paid one is online',
      change: [answered(actions.fetchRecruitDetail(2, true), { data: { id: 2 } })],
      rows: [{ id: 1 }, { id: 2, status: 'active', action: 'lift', action_formatted: '刷新' }],
    },
  ])('$name', ({ change, rows }) => {
    expect(stateAfter(recruitReducer, listed, ...change).myList).toEqual(rows);
  });
});

describe('the opened listing', () => {
  const opened = (id: number | string, body: object) => answered(actions.fetchRecruitDetail(id), body);
  // The video and the price options are what later answers leave out.
  const first = opened(1, { data: { id: 1, video: 'v' }, price_options: [{ title: '7 天', name: 'top' }] });

  test.each([
    {
      name: 'keeps what a newer answer lacks',
      next: { id: 1, title: '新' },
      detail: { id: 1, video: 'v', title: '新' },
    },
    { name: 'gives way to another one', next: { id: 2 }, detail: { id: 2 } },
  ])('$name', ({ next, detail }) => {
    // Neither next answer has price options, so the earlier ones must stay, even for another
    // listing.
    const state = stateAfter(recruitReducer, first, opened(next.id, { data: next }));
    expect(state).toMatchObject({ loading: false, priceOptions: [{ name: 'top' }] });
    expect(state.detail).toEqual(detail);
  });

  // An edit from the page replaces the open listing, so the video that its answer lacks is gone.
  // An edit from the list, or an answer without an id, leaves it as it was.
  test.each([
    { from: 'its page', isFromDetail: true, data: { id: 1, title: '新' }, detail: { id: 1, title: '新' } },
    { from: 'the list', isFromDetail: false, data: { id: 1, title: '新' }, detail: { id: 1, video: 'v' } },
    {
      from: 'its page, answered without the listing',
      isFromDetail: true,
      data: {},
      detail: { id: 1, video: 'v' },
    },
  ])('an edit from $from', ({ isFromDetail, data, detail }) => {
    const edit = answered(actions.updateRecruit(1, {} as RecruitBody, isFromDetail), { data });
    expect(stateAfter(recruitReducer, first, edit).detail).toEqual(detail);
  });

  test.each([
    ['video', actions.removeRecruitVideo(1), {}],
    ['bp', actions.updateRecruit(1, {} as RecruitBody), { data: { id: 1 } }],
  ])('a deleted %s stays deleted when the page is read again', (key, change, answer) => {
    // Reading a listing again keeps fields that the answer lacks. A deleted field must therefore
    // be gone from the state before that, or it would seem to return.
    const held = opened(1, { data: { id: 1, video: 'v', bp: { url: 'p' } } });
    const again = opened(1, { data: { id: 1 } });
    const { detail } = stateAfter(recruitReducer, held, answered(change, answer), again);
    expect(detail).toMatchObject({ id: 1, [key]: undefined });
  });
});
