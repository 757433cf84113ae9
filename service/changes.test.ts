/** @jest-environment node */
import * as events from '../src/store/actions/eventActions';
import * as ideas from '../src/store/actions/ideaActions';
import * as moments from '../src/store/actions/momentActions';
import * as recruits from '../src/store/actions/recruitActions';
import type { ListBody, RequestAction } from '../src/store/request';
import { sample, startService } from '../test/service';

// A member's change shows in the next read, also in those of others.

const all = { paginate: { page: 1, per: 100 } };
/**
 * The same answers serve the funders group, the job application and the event form.
 */
const form = [{ title: '一句话', answer: '想一起做' }];
const project = sample.project('pai-chan-zhu-shou').id;
const listing = sample.listing('zhao-pai-chan').id;
const event = (slug: string) => sample.event(slug).id;
const club = sample.club('su-zhou-che-jian').id;
const post = sample.moments[0]!.id;

/**
 * One row of the table below: a member reads, somebody makes a change, and the same read is
 * repeated. The row states what both answers must contain.
 */
interface Change {
  change: RequestAction<object>;
  /**
   * The member who makes the change, `chen-muye` if left out.
   */
  by?: string;
  read: RequestAction<object>;
  /** The member who reads. By default the one who made the change. */
  to?: string;
  /**
   * Compared with `toMatchObject`, so only the listed fields count. An empty object accepts any
   * answer and suits rows whose first read has nothing particular to show.
   */
  before: object;
  after: object;
  /** Name of a number in the answer that must change by one, or by `step`. */
  count?: string;
  /**
   * 1 by default, and -1 where somebody leaves. It has no effect without `count`.
   */
  step?: number;
}

/**
 * The action creators run when the table is built, but their requests are sent only inside the
 * test. Rows with `to` check that the change reaches another member. In the funders group row, one
 * more member moves the progress from 0.5, which is 3/6, to 4/6.
 */
const changes: Change[] = [
  {
    change: ideas.followIdea(project),
    read: ideas.fetchIdeaDetail(project),
    before: { data: { follow_status: false } },
    after: { data: { follow_status: true } },
    count: 'data.detail.followers_count',
  },
  {
    change: ideas.reportIdea({ category: '项目信息虚假' }, project),
    read: ideas.fetchIdeaDetail(project),
    before: { data: { user_flagged: false } },
    after: { data: { user_flagged: true } },
  },
  {
    change: ideas.composeIdeaComment({ comment: '很有意思' }, project),
    read: ideas.fetchIdeaComment(all, project),
    to: 'lin-zhixia',
    before: {},
    after: { data: { 0: { comment: '很有意思', name: '陈牧野', can_delete: false } } },
    count: 'meta.total_count',
  },
  {
    change: ideas.fundersGroupJoin(61001, form),
    read: ideas.fetchIdeaDetail(project),
    to: 'lin-zhixia',
    before: { data: { detail: { funders_group: { progress: 0.5 } } } },
    after: { data: { new_applys: true, detail: { funders_group: { progress: 4 / 6 } } } },
  },
  {
    change: ideas.saveNewSort(['宠物']),
    read: ideas.fetchIdeaList(all),
    before: { cats: { 0: { vertical: '人工智能' } } },
    after: { cats: { 0: { vertical: '宠物' }, 1: { vertical: '人工智能' } } },
  },
  {
    change: recruits.recruitUploadApply(listing, form),
    read: recruits.fetchApplyList(listing, all),
    to: 'lin-zhixia',
    before: {},
    after: { data: { 0: { name: '陈牧野', answers: ['想一起做'] } } },
    count: 'meta.total_count',
  },
  {
    change: recruits.retopRecruit(listing),
    by: 'lin-zhixia',
    read: recruits.fetchRecruitList(all),
    before: { data: { 1: { id: listing } } },
    after: { data: { 0: { id: listing, lifted_at: '刚刚刷新' } } },
  },
  {
    change: recruits.uploadVideo(listing, { video: 'http://a/1.mp4' }),
    by: 'lin-zhixia',
    read: recruits.fetchRecruitDetail(listing),
    to: 'chen-muye',
    before: { data: { id: listing } },
    after: { data: { video: 'http://a/1.mp4' } },
  },
  {
    change: events.registerEventUser(event('shi-er-ren-wan-fan')),
    read: events.fetchEventDetail(event('shi-er-ren-wan-fan')),
    before: { data: { can_rsvp: true, actions: [] } },
    after: { data: { can_rsvp: false, actions: [{ type: 'quit' }] } },
    count: 'data.registered_users_total',
  },
  {
    change: events.quitEventRegistion(event('zou-jin-ban-jin-chang')),
    read: events.fetchEventDetail(event('zou-jin-ban-jin-chang')),
    before: { data: { can_rsvp: false } },
    after: { data: { can_rsvp: true } },
    count: 'data.registered_users_total',
    step: -1,
  },
  {
    change: events.uploadEventForm(event('yang-ji-zhi-ye'), form),
    by: 'he-jingchuan',
    read: events.fetchImageEventDetail(event('yang-ji-zhi-ye')),
    before: { data: { status: 'recruiting' } },
    after: { data: { status: 'rsvped', form_data: form } },
  },
  {
    change: events.joinLeaveGroup(true, club),
    read: events.fetchGroupDetail(club),
    before: { member: true },
    after: { member: false },
    count: 'total_members',
    step: -1,
  },
  {
    change: events.composeGroupNotice(club, '周六见'),
    by: 'lin-zhixia',
    read: events.fetchGroupDetail(club),
    to: 'chen-muye',
    before: { last_broadcasted_by_user: '顾海峰' },
    after: { last_broadcasted_message: '周六见', last_broadcasted_by_user: '林知夏' },
  },
  {
    change: moments.upVoteMoment(post),
    read: moments.fetchMoments(all),
    before: { data: { 0: { vote_status: null } } },
    after: { data: { 0: { vote_status: 1 } } },
    count: 'data.0.upvoters',
  },
  {
    change: moments.postComment('恭喜', post),
    read: moments.fetchMomentNotifications(all),
    to: 'lin-zhixia',
    before: {},
    after: { data: { 0: { name: '陈牧野', action: '恭喜', moment_data: { id: post } } } },
  },
];

/**
 * Follows a dotted path, in which list positions are keys too: `data.0.upvoters` reads the first
 * row. A missing part gives undefined instead of throwing, and the count comparison then fails
 * because `Number(undefined)` is NaN.
 */
const valueAt = (body: unknown, path: string) =>
  path.split('.').reduce((part, key) => (part as Record<string, unknown> | undefined)?.[key], body);

// The types of both requests form the test's name, so a failure shows which change and which read
// belong together.
test.each(changes.map((one) => ({ ...one, name: `${one.change.type} → ${one.read.type}` })))(
  '$name',
  async ({ change, by = 'chen-muye', read, to = by, before, after, count, step = 1 }) => {
    const { as } = await startService();
    // `to` falls back to `by`, which works because `by` comes earlier in the same destructuring.
    const reader = as(to);
    const first = await reader(read);
    // Checking the state beforehand shows that the later match comes from the change and wasn't
    // already in the sample data.
    expect(first).toMatchObject(before);
    await as(by)(change);
    const now = await reader(read);
    expect(now).toMatchObject(after);
    // Relative to the first read, so the sample data can grow without breaking the row. From 12,
    // the default step expects 13, and a step of -1 expects 11.
    if (count) expect(valueAt(now, count)).toBe(Number(valueAt(first, count)) + step);
  },
);

// Reads the project list page by page and collects the ids in the order in which they arrive.
test('the pages of a list contain every row exactly once', async () => {
  const send = (await startService()).as('lin-zhixia');
  const ids: unknown[] = [];
  // `pages` starts at 1 so that the first page is read; each answer then sets the real total.
  for (let page = 1, pages = 1; page <= pages; page++) {
    const query = { paginate: { page, per: 7 }, show_collection: true };
    const { data, meta } = await send(ideas.fetchIdeaList(query, page > 1));
    ids.push(...data!.map(({ id }) => id));
    pages = meta!.total_pages;
  }
  // More than 40 rows at 7 per page means at least six pages. Without this check, an empty or very
  // short list would pass without testing the paging.
  expect(ids.length).toBeGreaterThan(40);
  // A set drops repeated ids, so its size falls below the list's length if a row appears on two
  // pages.
  expect(new Set(ids).size).toBe(ids.length);
});

test.each([
  { query: '排产 苏州', filter: {}, found: ['排产助手：让小厂也能智能排产'] },
  {
    query: '',
    filter: { city: '江苏全省', sub_vertical: '工业软件' },
    found: ['排产助手：让小厂也能智能排产'],
  },
  { query: '没有这样的项目', filter: {}, found: [] },
])('the project search for "$query" with $filter', async ({ query, filter, found }) => {
  const { as } = await startService();
  const { data } = await as('lin-zhixia')(ideas.fetchSearchList({ ...all, query, filter }));
  // The titles must match completely and in order, so an additional result fails as well. The
  // cases cover two search words together, filters without a query, and a query without results.
  expect(data!.map(({ title }) => title)).toEqual(found);
});

// The steps depend on each other: the check-in unlocks the rating, and the rating returns the id
// that the written review needs.
test('after checking in with the right code, a participant can rate the event and then write one review', async () => {
  const send = (await startService()).as('chen-muye');
  const id = event('xiao-dian-yu-xiao-cang');
  // Fetches the event again on each call, because the button follows the participant's progress.
  const button = async () => (await send(events.fetchEventDetail(id))).data!.button;
  expect(await button()).toMatchObject({ type: 'checkin' });
  // The wrong code is tried first, while the member isn't checked in yet, so the refusal can only
  // concern the code.
  await expect(send(events.eventCheckIn(id, 'KM-OTHER'))).rejects.toMatchObject({ status: 422 });
  await send(events.eventCheckIn(id, 'KM-LIANGZHU-0'));
  expect(await button()).toMatchObject({ type: 'review', tags: { event: { positive: expect.any(Array) } } });

  const verdict = await send(
    events.eventVenueReview(id, { event_good: true, venue_good: true, tags: ['干货多'] }),
  );
  const { review_id } = verdict.data!;
  // The button now carries the review's id, which links the text to the rating already given.
  expect(await button()).toMatchObject({ review_id });
  await send(events.composeEventReview(id, { review_id, comment: '片儿川很好吃' }));
  const { data } = await send(events.fetchEventDetail(id));
  expect(data).toMatchObject({
    reviews: [{ comment: '片儿川很好吃' }],
    review_tags: [{ name: '干货多', count: 1 }],
  });
  // With the rating and the text both sent, no button remains, so a second review isn't offered.
  expect(data!.button).toBeUndefined();
});

/**
 * Requests that `chen-muye` may not make, because the things belong to somebody else. Three would
 * delete something and one reads a list of applicants.
 */
const others: { name: string; request: RequestAction<object> }[] = [
  { name: 'listing', request: recruits.removeRecruit(listing) },
  { name: 'event', request: events.removeEvent(event('shi-er-ren-wan-fan')) },
  { name: 'moment', request: moments.deleteMoment(post) },
  { name: 'list of applicants', request: recruits.fetchApplyList(listing, all) },
];
test.each(others)('the $name of another member is refused', async ({ request }) => {
  await expect((await startService()).as('chen-muye')(request)).rejects.toMatchObject({ status: 403 });
});

// Hidden things answer 404 rather than the 403 above, so others don't learn that they exist.
test.each([
  { name: 'an unpublished project', request: ideas.fetchIdeaDetail(sample.project('zao-bao').id) },
  { name: 'a rejected event', request: events.fetchEventDetail(event('jia-meng-da-hui')) },
])('only its owner can see $name', async ({ request }) => {
  const { as } = await startService();
  await expect(as('chen-muye')<object>(request)).rejects.toMatchObject({ status: 404 });
  // The owner sends the same request successfully, which shows that the 404 depends on the reader
  // and not on a wrong id.
  expect(await as('lin-zhixia')<ListBody<unknown> | object>(request)).toHaveProperty('data');
});
