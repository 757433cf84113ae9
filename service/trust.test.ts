/** @jest-environment node */
import * as connections from '../src/store/actions/connectionActions';
import * as events from '../src/store/actions/eventActions';
import * as home from '../src/store/actions/homeActions';
import * as ideas from '../src/store/actions/ideaActions';
import * as moments from '../src/store/actions/momentActions';
import * as own from '../src/store/actions/profileActions';
import * as recruits from '../src/store/actions/recruitActions';
import type { RequestAction } from '../src/store/request';
import { recruitBody } from '../test/bodies';
import { sample, startService } from '../test/service';
import { listings } from './recruit/recruits';
import { catchUp } from './reviews';

// Requests that the app never sends, but somebody else might.

const all = { paginate: { page: 1, per: 50 } };
/**
 * Must belong to somebody other than `lin-zhixia`, who sends all requests of the table below;
 * otherwise the rows that expect 403 would test nothing.
 */
const foreign = sample.project('gong-xiang-xiao-cang').id;
const form = [{ title: '一句话', answer: '想一起做' }];
const need = { role: '设计合伙人', money: '不投', time: '全职', description: '会画图' };
const later = sample.event('shi-er-ren-wan-fan').id;

// The actions are built before any service starts, so the ids in `sample` must be those of every
// fresh world. The two long comments meet different limits: 10,001 characters is one more than a
// `text` shape allows, while 2,000,000 characters exceed the 1,048,576 bytes of a JSON body.
// 'constructor' is a name that every plain object inherits, so a bare lookup would find something.
test.each<[string, RequestAction<object>, status: number]>([
  ['a need on the page of another’s project', own.createEditHireJoinNeed({ ...need, idea_id: foreign }), 403],
  [
    'news of another’s project',
    moments.postMoment({ form_data: [...form, { title: '哪个项目', answer: `仓^${foreign}` }] }),
    403,
  ],
  [
    'an investor group for another’s project',
    ideas.fundersGroupCreate(sample.project('hua-yan-dan').id, form),
    403,
  ],
  ['who has read another’s business plan', own.fetchVisitorsAt(`/ideas/${foreign}/bp_viewers`, all), 403],
  [
    'a verdict on an event that has not begun',
    events.eventVenueReview(later, { event_good: true, venue_good: true, tags: [] }),
    422,
  ],
  ['a comment without an end', ideas.composeIdeaComment({ comment: '长'.repeat(10_001) }, foreign), 413],
  ['a request without an end', ideas.composeIdeaComment({ comment: '长'.repeat(2_000_000) }, foreign), 413],
  ['a form with the name of something else', home.fetchForms({ type: 'constructor' }), 404],
])('refuses %s', async (_, action, status) => {
  const { as } = await startService();
  await expect(as('lin-zhixia')(action)).rejects.toMatchObject({ status });
});

test('a listing ignores fields that its form doesn’t have', async () => {
  const { as, world } = await startService();
  // Names that a stored listing might use itself. If the route copied the whole body, they would
  // overwrite its own values.
  const forged = { id: 50004, paid: true, toppedUntil: '2099-01-01', owner: 1, views: 9 };
  await as('lin-zhixia')(recruits.composeRecruit({ ...recruitBody, ...forged }));
  // Hands the reviews a time one hour ahead (3,600,000 ms) instead of waiting.
  catchUp(world, world.now().getTime() + 3_600_000);
  // Relies on the newest listing coming first.
  const [made] = listings(world);
  expect(made).toMatchObject({ title: recruitBody.title, status: 'pending_fq', paid: false, views: 0 });
  expect(made!.id).not.toBe(50004);
  // A guest can still load the list after the forged fields were sent.
  expect((await as()(recruits.fetchRecruitList(all))).data!.length).toBeGreaterThan(0);
});

test('a blocked member’s messages and requests don’t arrive', async () => {
  const { as, world } = await startService();
  const [send, other] = [as('qin-yu'), as('chen-muye')];
  const { id } = world.member('chen-muye');
  await other(home.blockUser(world.member('qin-yu').id));
  // Taken after the block and before the three contacts, so any of them that arrives would change
  // the count compared below.
  const before = (await other(connections.fetchUnreadMessageCount())).data;
  await send(connections.sendIntroToUser({ receiver_id: id, content: '你好', as_template: false }));
  await send(home.addFriendRequest(id));
  await send(home.followUser(id));
  expect((await other(connections.fetchUnreadMessageCount())).data).toEqual(before);
  const names = (await other(connections.fetchPendingFriendList(all))).data!.map(({ name }) => name);
  expect(names).not.toContain('秦屿');
  // The sender isn't told about the refusal.
  expect((await send(home.fetchUserDetail(id))).data).toMatchObject({ friend_status: 'waiting' });
});

test('an answer that looks like a formula is exported as text', async () => {
  const { as, service, world } = await startService();
  const listing = world.listing('zhao-pai-chan').id;
  const answer = '=HYPERLINK("http://a","看")';
  await as('chen-muye')(recruits.recruitUploadApply(listing, [{ title: '一句话', answer }]));
  const { exported_file } = await as('lin-zhixia')(recruits.fetchApplyList(listing, all));
  // `inject` calls the service without a network, so only the path of the address is used.
  const table = await service.http.inject({ url: new URL(exported_file!.url).pathname });
  // The apostrophe in front makes a spreadsheet show the formula as text. The quotes inside are
  // doubled, as CSV demands.
  expect(table.body).toContain(`"'=HYPERLINK(""http://a"",""看"")"`);
});

test('a listing with the title of another one doesn’t lead to that one’s applicants', async () => {
  const { as, service, world } = await startService();
  const { id, title } = world.listing('zhao-pai-chan');
  // Returns the number of applicants in a listing's exported table, as seen by the given member.
  const tableOf = async (slug: string, listing: number) => {
    const { exported_file } = await as(slug)(recruits.fetchApplyList(listing, all));
    const { body } = await service.http.inject({ url: new URL(exported_file!.url).pathname });
    // The first line holds the column names, so a table without applicants has one line and gives
    // 0.
    return body.split('\r\n').length - 1;
  };
  // Any member with a membership will do, except the one whose listing is copied.
  const [other] = world.members.filter(({ vip, slug }) => vip && slug !== 'lin-zhixia');
  await as(other!.slug)(recruits.composeRecruit({ ...recruitBody, title }));
  const [made] = listings(world);
  expect(await tableOf('lin-zhixia', id)).toBeGreaterThan(0);
  // Nobody has applied to the new listing. Rows here would come from the listing with the same
  // title.
  expect(await tableOf(other!.slug, made!.id)).toBe(0);
});

test('a business plan for investors opens only for them and its owner, whatever asks for it', async () => {
  const { as, service, world } = await startService();
  const { id, slug } = world.project('pai-chan-zhu-shou');
  // Signs the reader in and puts the token into the address. Only status 200 counts as opened.
  const opens = async (reader: string, path = `/plans/${slug}.pdf`) => {
    const url = `${path}?private_token=${world.signIn(world.member(reader))}`;
    return (await service.http.inject({ url })).statusCode === 200;
  };
  expect(await Promise.all(['lin-zhixia', 'he-jingchuan', 'chen-muye'].map((one) => opens(one)))).toEqual([
    true,
    true,
    false,
  ]);
  // `%2E` is an encoded dot, so with the doubled slash this is another spelling of the same file's
  // path.
  expect(await opens('chen-muye', `/plans//${slug}%2Epdf`)).toBe(false);
  // This page is fetched without a token: it may name the project but must not link to its plan.
  const { body } = await service.http.inject({ url: `/v2/ideas/${id}/static` });
  expect(body).toContain('排产助手');
  expect(body).not.toContain('.pdf');
  // The record still has its `bp` entry, but without an address.
  expect((await as('chen-muye')(ideas.fetchIdeaDetail(id))).data!.detail.bp).toMatchObject({ url: '' });
});

test('only its owner can read and write comments on a project under review', async () => {
  const { as } = await startService();
  const { id, owner } = sample.projects.find(({ state }) => state === 'pending')!;
  // Each action is sent twice, first by an outsider and then by the owner.
  const requests = [
    ideas.fetchIdeaComment(all, id),
    ideas.composeIdeaComment({ comment: '你好' }, id),
    ideas.followIdea(id),
  ];
  for (const request of requests) {
    // Status 404 instead of 403 keeps the outsider from learning that the project exists.
    await expect(as('he-jingchuan')<object>(request)).rejects.toMatchObject({ status: 404 });
    // Passes if nothing is thrown, which proves that the 404 above depends on who asks and not on
    // a wrong id.
    await as(owner)<object>(request);
  }
});
