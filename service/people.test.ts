/** @jest-environment node */
import * as connections from '../src/store/actions/connectionActions';
import * as home from '../src/store/actions/homeActions';
import { startService } from '../test/service';

/**
 * Asks for page 1 with up to 50 rows. The list requests below share it, so their checks see a full
 * result as long as it fits on one page.
 */
const first = { paginate: { page: 1, per: 50 } };

/** Returns two members, and what each sees of the other. */
async function two(mySlug: string, otherSlug: string) {
  // Each call starts a service of its own, so the requests and blocks of one test don't show up in
  // another. `send` acts as the first member, `sendAsOther` as the second.
  const { as, world } = await startService();
  const other = world.member(otherSlug);
  const send = as(mySlug);
  return {
    me: world.member(mySlug),
    other,
    send,
    sendAsOther: as(otherSlug),
    // Fetches again on each call instead of keeping an answer. A test can therefore call it before
    // and after a change and compare the two.
    page: async () => (await send(home.fetchUserDetail(other.id))).data!,
    notices: async () => (await as(otherSlug)(connections.fetchInterMessageList(first))).data ?? [],
  };
}

describe('a member’s changes are part of the next answer', () => {
  // Each row names an action that takes the other member's id, and the field of that member's page
  // which the action must set.
  test.each([
    { change: home.followUser, field: 'star_status', to: true },
    { change: home.blockUser, field: 'black_listed', to: true },
    { change: home.addFriendRequest, field: 'friend_status', to: 'waiting' },
    {
      // `reportUser` takes the category first, so this wrapper gives it the same shape as the
      // other rows: a function of the id alone.
      change: (id: number) => home.reportUser({ category: '发布假冒信息' }, id),
      field: 'user_flagged',
      to: true,
    },
  ])('$field', async ({ change, field, to }) => {
    const { send, other, page } = await two('chen-muye', 'qin-yu');
    // Without this check, a pair of members who already had the value at the start would pass even
    // if the action did nothing.
    expect(await page()).not.toMatchObject({ [field]: to });
    await send(change(other.id));
    expect(await page()).toMatchObject({ [field]: to });
  });

  test('a friend request is counted and accepted, and its sender is notified', async () => {
    const { send, sendAsOther, me, other, page } = await two('chen-muye', 'su-he');
    await send(home.addFriendRequest(other.id));
    // The count is read as the receiver, while `page` below reads as the sender. Together they
    // check both ends of one request: 1 pending, then 0, and `friended` for the sender.
    expect((await sendAsOther(connections.fetchUnreadMessageCount())).data?.pending_friends).toBe(1);
    await sendAsOther(connections.accpetNewFriend(me.id));
    expect((await sendAsOther(connections.fetchUnreadMessageCount())).data?.pending_friends).toBe(0);
    expect((await page()).friend_status).toBe('friended');
    const { data } = await send(connections.fetchInterMessageList(first));
    expect(data?.[0]).toMatchObject({ text: '苏禾 通过了你的好友请求', viewed: false });

    // One side removes the friend, and the list is read from the other side, so the removal has to
    // work in both directions. The empty list also relies on this member having no other friends
    // in the sample data.
    await send(connections.removeFriend(other.id));
    expect((await sendAsOther(connections.fetchFriendList(first))).data).toEqual([]);
    expect((await page()).friend_status).toBe('none');
  });

  // `indexOf` gives -1 for a missing text and 0 for the first template. Requiring more than 0 thus
  // checks both that the text was kept and that another one stands before it.
  test('a speed contact reaches the inbox once, and its text becomes a template', async () => {
    const { send, sendAsOther, other } = await two('chen-muye', 'su-he');
    // The percent sign, the ampersand and the spaces have a meaning in encoded requests, so a
    // mistake in encoding would change the text on its way.
    const content = '咖啡 100% 好喝 & 想聊聊？';
    await send(connections.sendIntroToUser({ receiver_id: other.id, content, as_template: true }));
    const { data } = await send(connections.fetchContactInfo({ number: other.number }));
    expect(data).toMatchObject({ total_sent_introductions: 1, user: { id: other.id } });
    // A new message never begins with a text that was written to somebody else.
    expect(data?.templates.indexOf(content)).toBeGreaterThan(0);
    // A function, because reading the inbox changes it: the first answer still says `pending`, the
    // second `viewed`. Matching against an array of one also fails if the message arrived twice.
    const inbox = () => sendAsOther(connections.fetchReceivedIntrList(first));
    expect((await inbox()).data).toMatchObject([{ content, status: 'pending' }]);
    expect((await inbox()).data).toMatchObject([{ content, status: 'viewed' }]);
  });
});

test('a member without VIP has three speed contacts a day', async () => {
  const { send, other, page } = await two('chen-muye', 'qin-yu');
  const introduce = () =>
    send(connections.sendIntroToUser({ receiver_id: other.id, content: '你好', as_template: false }));
  // Waits for each contact before sending the next, so the limit is used up in order: contacts 1
  // to 3 pass and the fourth is refused.
  for (let count = 0; count < 3; count++) await introduce();
  await expect(introduce()).rejects.toThrow('上限');
  expect(await page()).toMatchObject({ can_send_intro: false, current_user_role: 'user' });
});

test('a detail page in two parts: a shared copy for everybody, and the fields for the viewer', async () => {
  const { service } = await startService();
  // Goes to the HTTP server directly instead of through the store's actions, because the test
  // needs the status code and the `x-cache` header. Without a token, no authorization header is
  // sent.
  const read = (part: string, token?: string) =>
    service.http.inject({
      url: `/v2/users/1004/${part}`,
      headers: token ? { authorization: `Bearer ${token}` } : {},
    });
  // This has to be the first read of the static part, since the test expects `MISS` here and `HIT`
  // from the next read.
  const shared = await read('static');
  expect(shared.json().data).toMatchObject({ id: 1004 });
  expect(shared.json().data).not.toHaveProperty('friend_status');
  expect(shared.headers['x-cache']).toBe('MISS');
  expect((await read('static')).headers['x-cache']).toBe('HIT');
  expect((await read('context')).statusCode).toBe(401);
  const token = service.world.signIn(service.world.member('lin-zhixia'));
  expect((await read('context', token)).json().data).toMatchObject({ id: 1004, friend_status: 'friended' });
});

describe('the partner list', () => {
  test('proposes every other member once, without those that were ignored', async () => {
    const { as, world } = await startService();
    const send = as('lin-zhixia');
    const ignored = world.member('chen-muye').id;
    // Must come before the first page is fetched, or the ignored member could already be among the
    // rows.
    await send(home.ignoreUser(ignored, '不感兴趣'));
    const rows = (await send(home.fetchUserList(1))).data ?? [];
    // Starts as true, so at least one further page is read, and ends when an answer has no true
    // `more_data`. The argument stays 2 in every round, so it doesn't tell the rounds apart.
    for (let more: boolean | undefined = true; more; ) {
      const next = await send(home.fetchNextUserList(2));
      rows.push(...(next.data ?? []));
      more = next.more_data;
    }
    // The list mixes advertisements and rows with an `idea_id` between the members. Their ids
    // would distort both the check for duplicates and the count.
    const members = rows.filter((row) => row.type !== 'Ad' && !('idea_id' in row)).map((row) => row.id);
    expect(new Set(members).size).toBe(members.length);
    // All members except the four that can't show up: this one, the ignored, the blocked, and one without a
    // profile.
    expect(members).toHaveLength(world.members.length - 4);
    // The count alone would still be right if the ignored member appeared and somebody else were
    // missing.
    expect(members).not.toContain(ignored);
  });

  test.each([
    { who: 'a guest', slug: undefined, action: home.fetchUserList(1), status: 200 },
    { who: 'a guest', slug: undefined, action: home.fetchUserDetail(1004), status: 200 },
    { who: 'a guest', slug: undefined, action: home.fetchNextUserList(2), status: 401 },
    { who: 'a guest', slug: undefined, action: home.followUser(1004), status: 401 },
    { who: 'a member', slug: 'su-he', action: home.fetchUserDetail(1), status: 404 },
  ])('answers $who $status to $action.payload.request.url', async ({ slug, action, status }) => {
    // A row without a slug calls `as(undefined)`, which acts as a guest.
    const { as } = await startService();
    const answer = as(slug)(action as ReturnType<typeof home.followUser>);
    // Turns both outcomes into a number: an answer that resolves counts as 200, and a rejected one
    // gives the status of its error.
    await expect(answer.then(() => 200).catch((error) => error.status)).resolves.toBe(status);
  });
});

test.each<{ search: Partial<Parameters<typeof home.fetchSearchList>[0]>; found: string[] }>([
  { search: { query: '投资人 上海' }, found: ['何景川'] },
  { search: { query: '', filter: { city: '江苏全省', industry: '智能制造' } }, found: ['林知夏'] },
  { search: { investor: true, filter: { fund: '创投基金', range: '100万-500万' } }, found: ['何景川'] },
  { search: { query: '没有这个人' }, found: [] },
])('a search for $search finds members', async ({ search, found }) => {
  const { as } = await startService();
  // `as()` without a slug searches as a guest. Both `query` and `filter` are optional, so a row
  // may search by either or by `investor`.
  const { data, meta } = await as()(home.fetchSearchList({ ...search, ...first }));
  const names = data?.map((member) => member.name);
  expect(names).toEqual(expect.arrayContaining(found));
  // The total covers all pages, so it equals the number of names only because the result fits into
  // the 50 rows of `first`. The limit of 20 below shows that the search narrowed the list.
  expect(meta?.total_count).toBe(names?.length);
  expect(names?.length).toBeLessThan(20);
});
