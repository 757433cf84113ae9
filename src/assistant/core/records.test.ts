/*
 * Checks how raw values from the service become the records that the assistant shows: messages,
 * cursors, circles, invitations, unread counters, quota, texts and files. Many cases spoil one
 * field of an otherwise valid record and expect the view function to return null or to leave the
 * entry out of its list. The merge test also compares object identity, because rows depend on
 * unchanged messages staying the same object. The tests share only constant fixtures, so no test
 * needs another one to run first.
 */
import { settings } from '../../settings';
import type { AssistantMessage } from './messages';
import { historyCursor, mergeMessages, messagePage, readCursor } from './messages';
import { assistantText, errorText, uiConfigView } from './texts';
import { circleView, liveInvitation, quotaView, sidebarView, unreadView } from './views';

const message = (id: unknown, more: object = {}) => ({ id, role: 'assistant', body: '好', ...more });

test.each([
  ['a number', message(5), true],
  ['what staff has written', message('relayed:42'), true],
  ['only files', message(5, { body: '' }), true],
  ['a relayed id with a leading zero', message('relayed:042'), false],
  ['a relayed id of 20 digits', message(`relayed:${'1'.repeat(20)}`), false],
  ['an unknown speaker', message(5, { role: 'system' }), false],
  ['no text', message(5, { body: null }), false],
  ['nothing', null, false],
])('a message is shown or left out: %s', (_, row, shown) => {
  // Number turns true into 1 and false into 0. A refused row must leave an empty page; if the
  // whole page became null, the length check would fail too.
  expect(messagePage({ messages: [row] })?.messages).toHaveLength(Number(shown));
});

// The second text is refused because its third part has three digits, where the pattern asks for
// exactly six.
test.each([
  [120, 120],
  ['t1.1700000000.000123.1.42', 't1.1700000000.000123.1.42'],
  ['t1.1700000000.123.1.42', null],
  [-1, null],
  [1.5, null],
  [undefined, null],
])('the next page begins at %s', (cursor, next) => expect(historyCursor(cursor)).toBe(next));

test('messages are sorted without duplicates, and unchanged ones stay the same object', () => {
  const view = (id: number | string, time?: string, body = '好') =>
    ({ id, role: 'user', body, created_at: time, attachments: [], suggestedReplies: [] }) as AssistantMessage;
  const [noon, one] = ['2026-01-01T12:00:00Z', '2026-01-01T13:00:00Z'];
  const before = [view(9, noon), view(3, one)];
  // Message 9 comes back identical, 3 with a new body, and the other two are new. Message 7 has no
  // time, which counts as 0, so it goes first. Message 9 and the relayed one share the same time,
  // and the relayed one goes second.
  const merged = mergeMessages(before, [
    view('relayed:1', noon),
    view(3, one, '改过'),
    view(9, noon),
    view(7),
  ]);
  expect(merged.map(({ id }) => id)).toEqual([7, 9, 'relayed:1', 3]);
  expect(merged[3]!.body).toBe('改过');
  expect(merged[1]).toBe(before[0]);
  // Without any news the merge returns the very array it was given, not a copy.
  expect(mergeMessages(before, [view(9, noon)])).toBe(before);
});

test('a conversation is read up to its newest message that isn’t relayed', () => {
  // The relayed id is a text, -1 isn't positive and 2.5 isn't whole, which leaves 3 and 7.
  expect(readCursor([3, 'relayed:9', 7, -1, 2.5])).toBe(7);
  expect(readCursor([])).toBeNull();
});

const circle = { id: 1, version: 1, kind: 'need', status: 'active' };

test.each([
  ['an unknown status', { status: 'open' }],
  ['a text as id', { id: '1' }],
  ['no version', { version: undefined }],
])('a circle with %s is left out of the sidebar', (_, fault) => {
  // The valid circle beside the faulty one shows that a bad entry drops out alone and doesn't void
  // the sidebar.
  const lists = { owned: [{ ...circle, ...fault }, circle], joined: [], invitations: [] };
  expect(sidebarView({ profile: {}, ...lists })?.owned).toEqual([circleView(circle)]);
});

test('a circle lists members with an id, and invitations that are still valid', () => {
  const invited = { invitation_status: 'pending', expires_at: new Date(Date.now() + 1000).toISOString() };
  const { members, pending_invitees, can_send } = circleView({
    ...circle,
    can_send: 'yes',
    members: [{ user_id: '1' }, { user_id: 2, avatar_url: '/face.png' }],
    pending_invitees: [
      { user_id: 3, ...invited },
      { user_id: 4, ...invited, expires_at: '2020-01-01' },
      { user_id: 5, ...invited, expires_at: undefined },
    ],
  })!;
  // The member whose id is a text is gone, and the avatar is dropped because its address is
  // relative.
  expect(members).toEqual([{ user_id: 2, avatar_url: '' }]);
  // Invitee 4 has expired. Invitee 5 has no end, which a circle's own list treats as expired.
  expect(pending_invitees.map(({ user_id }) => user_id)).toEqual([3]);
  expect(can_send).toBe(false);
  // An invitation without an end never expires.
  expect(liveInvitation({ status: 'pending' })).toBe(true);
});

const quota = {
  mode: 'enforced',
  enforcement: true,
  plan: 'free',
  allowance: 100,
  remaining: 40,
  used: 60,
  remaining_percent: 40,
  resets_at: '2026-02-01',
};

// Each change is laid over the valid quota above: 101 remaining exceeds the allowance of 100, and
// switched-off enforcement contradicts the mode.
test.each([
  [{}, true],
  [{ enforcement: false }, false],
  [{ allowance: 0, remaining: 0 }, false],
  [{ remaining: 101 }, false],
  [{ remaining_percent: 101 }, false],
  [{ resets_at: 'soon' }, false],
])('a quota with %j counts: %s', (change, valid) => {
  expect(quotaView({ ...quota, ...change }) !== null).toBe(valid);
});

// In the second row 2 + 3 isn't 4. In the third the sum is right, but a counter is negative.
test.each([
  [
    { conversation: 1, circles: 0, total: 1 },
    { conversation: 1, circles: 0, total: 1, invitations: 0 },
  ],
  [{ conversation: 2, circles: 3, total: 4 }, null],
  [{ conversation: -1, circles: 1, total: 0 }, null],
])('unread %j', (raw, view) => expect(unreadView(raw)).toEqual(view));

const config = (texts: object) => uiConfigView({ schema_version: 1, texts });

test('the service’s texts replace the app’s own, and placeholders without a value stay', () => {
  const own = config({ quota_title: '', error_http_502: '稍等' });
  expect(assistantText(own, 'quota_title')).toBe('');
  expect(assistantText(own, 'quota_balance', { remaining: 5 })).toBe('剩余 5 / {allowance} credits');
  // The value looks like a placeholder itself, yet it isn't filled in again.
  expect(assistantText(null, 'suggestion_label', { text: '{count}' })).toBe('AI：{count}');
  expect(assistantText(null, 'toString')).toBe('');
  expect(errorText('http_502', own)).toBe('稍等');
  expect(errorText('http_502', null)).toBe('操作未完成，请刷新或稍后重试');
  expect(errorText('version_conflict', null)).toBe('内容已更新，请刷新后再操作');
});

// The set with a capital letter also holds a valid text, which is refused along with it.
test.each([
  ['none', {}],
  ['201', Object.fromEntries(Array.from({ length: 201 }, (_, index) => [`a${index}`, '']))],
  ['one with a capital letter', { send: '发送', Send: '发送' }],
  ['one that is too long', { send: 'x'.repeat(2001) }],
])('a single invalid text refuses all of them: %s', (_, texts) => expect(config(texts)).toBeNull());

test('a file is shown only if it has been checked and is on our own host', () => {
  const key = 'users/7/assistant/main/0b8f4c1e-2d3a-4e5f-9a6b-7c8d9e0f1a2b.pdf';
  const url = `${settings.storage.imageHost}/${key}`;
  const row = {
    id: 1,
    key,
    url,
    name: '计划书.pdf',
    size: 5,
    content_type: 'application/pdf',
    status: 'attached',
  };
  const foreign = { ...row, url: `https://evil.example/${key}` };
  // Only the first row may survive: the others are still being checked, lie on a foreign host,
  // have the id 0 or aren't records.
  const attachments = [row, { ...row, status: 'verifying' }, foreign, { ...row, id: 0 }, null];
  const [shown] = messagePage({ messages: [message(1, { attachments })] })!.messages;
  expect(shown!.attachments).toEqual([
    expect.objectContaining({
      id: 1,
      name: '计划书.pdf',
      extension: 'pdf',
      isPdf: true,
      previewable: true,
      url,
    }),
  ]);
});
