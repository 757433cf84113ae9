/*
 * Tests the chat page against the real store, with the message database, the socket and the HTTP
 * adapter replaced. What a test puts into `stored` is what the page loads, what it sends ends up
 * in `sent`, and `arrive` plays the part of an incoming message. `beforeEach` renews all of this,
 * so a test only sets what differs. The last two tests check the time line and the heartbeat
 * without drawing anything.
 */
import { act, fireEvent, render, screen } from '@testing-library/react';
import { Provider } from 'react-redux';
import { answered } from '../../../test/results';
import { dialogs } from '../../platform/dialogs';
import { events } from '../../platform/events';
import { KMEMModule } from '../../platform/KMEMModule';
import { WebSocketManagerModule } from '../../platform/WebSocketManagerModule';
import { http } from '../../shell/http';
import { member } from '../../shell/member';
import type { Navigation } from '../../shell/navigation';
import { store } from '../../shell/store';
import { storeRoutines } from '../../store/actions/messageActions';
import { fetchProfileData } from '../../store/actions/profileActions';
import type { KMMessage } from '../../store/records/message';
import { resetStore } from '../../store/rootReducer';
import Chat from '.';
import type { ChatParams } from './talk';
import { timeLine } from './timeLine';
import { heartbeatDue } from './useHeartbeat';

/**
 * `me` is the chat id of the member who enters in `beforeEach`; the others are contacts.
 */
const [me, lin, gao] = ['kinmora1', 'kinmora2', 'kinmora3'];
const minute = 60_000;

/**
 * Isn't reset between tests, so generated ids stay unique in the whole run.
 */
let count = 0;
/**
 * Builds a message between the member and a contact. The sender decides the direction and the
 * conversation, and a message from `me` goes to `lin`. The first one gets the ids `m1` and `s1`
 * and a time of one minute; each further one is a minute later. `more` is spread last and
 * overrides any of this.
 */
const message = (from: string, text: string, more: Partial<KMMessage> = {}): KMMessage => ({
  messageId: `m${++count}`,
  serverMessageId: `s${count}`,
  conversationId: from === me ? lin! : from,
  from,
  to: from === me ? lin! : me!,
  senderId: from,
  direction: from === me ? 0 : 1,
  status: 2,
  isRead: true,
  timestamp: count * minute,
  text,
  ext: {},
  body: { type: 1, text },
  ...more,
});

/** The messages in the chat store, and whether storing fails. */
let stored: KMMessage[];
/**
 * Makes `createMessage` answer with nothing, as if storing had failed.
 */
let broken: boolean;
/**
 * The messages given to the socket, parsed back from JSON.
 */
let sent: KMMessage[];

beforeEach(async () => {
  await member.enter({ token: 'T', id: '1', number: '1' });
  stored = [];
  sent = [];
  broken = false;
  // Answers each request with an empty success, so no test reaches the network.
  http.defaults.adapter = async (config) => ({ data: {}, status: 200, statusText: '', headers: {}, config });
  jest
    .spyOn(KMEMModule, 'getMessagesWithParams')
    .mockImplementation((_, answer) => answer(null, true, stored, '1'));
  // Answers at once with the stored copy of an outgoing message. It has no server id yet, and its
  // body takes its type from `ext`, or 1 for plain text.
  jest
    .spyOn(KMEMModule, 'createMessage')
    .mockImplementation(({ senderId, receiverId, message: text, ext }, answer) =>
      answer(
        broken
          ? undefined
          : message(senderId, text, {
              to: receiverId,
              serverMessageId: '',
              ext,
              body: { type: ext.type ?? 1, text, ...ext } as KMMessage['body'],
            }),
      ),
    );
  jest.spyOn(KMEMModule, 'updateMessageContent').mockImplementation(() => {});
  jest.spyOn(KMEMModule, 'findKMChatConversationWithContactIdAndUserId').mockImplementation(() => {});
  jest
    .spyOn(WebSocketManagerModule, 'sendMessage')
    .mockImplementation((text) => void sent.push(JSON.parse(text)));
  // Has to come before the profile is filled in, because resetting the store would empty it again.
  emptyStore();
  const user = { number: 1, name: '苏禾', avatar: '' };
  profile({ user, contact_info: { wechat: 'su' } });
});

/** The quick replies count as loaded. Otherwise they would redraw the page at any later moment. */
function emptyStore() {
  store.dispatch(resetStore());
  store.dispatch(storeRoutines([]));
}

/**
 * Puts an answered profile request into the store, without any request being made.
 */
const profile = (data: object) => store.dispatch(answered(fetchProfileData(), { data }));

const params = (contactId: string, name: string): ChatParams => ({
  contactId,
  receiverInfo: { receiverId: contactId, receiverNickName: name, receiverAvatar: '' },
});

/**
 * Draws the page with fixed route data, so that rendering it again with other parameters keeps the
 * same page mounted.
 */
const page = (given: ChatParams) => (
  <Provider store={store}>
    <Chat navigation={{} as Navigation} route={{ key: '1', name: 'Chat', params: given }} />
  </Provider>
);

const field = () => screen.getByRole('textbox') as HTMLTextAreaElement;
const type = (text: string) => fireEvent.change(field(), { target: { value: text } });
/**
 * The async `act` also waits for the promises that the click starts, so a test can look at the
 * result right after it.
 */
const press = (name: string) => act(async () => void fireEvent.click(screen.getByRole('button', { name })));
const arrive = (saved: KMMessage) =>
  act(async () => events.emit('DidSaveReceivedChatMessage', { message: saved }));

// The text is typed after the parameters have changed to `gao`, yet it has to go to `lin` and
// carry her name. The spaces around it are cut off.
it('keeps writing to the contact for whom it was opened when the parameters change', async () => {
  const { rerender } = render(page(params(lin!, '林知夏')));
  rerender(page(params(gao!, '高远')));
  type(' 周四见 ');
  await press('发送');
  expect(sent).toMatchObject([
    { to: lin, text: '周四见', ext: { receiverNickName: '林知夏', senderNickName: '苏禾' } },
  ]);
});

it('shows every message once, also if the contact repeats the member’s text, and no other chat’s messages', async () => {
  render(page(params(lin!, '林知夏')));
  type('好的');
  await press('发送');
  // Another tab of the browser shares the store and reports the messages that it has received.
  await arrive({ ...sent[0]!, serverMessageId: 's0' });
  // Has the same text as the member's message but its own ids, so comparing texts alone would
  // wrongly drop it.
  const answer = message(lin!, '好的');
  await arrive(answer);
  await arrive(answer);
  await arrive(message(gao!, '在吗'));
  // Four messages have arrived or been sent with this text or as repeats of it. Two remain: the
  // member's own and the contact's answer.
  expect(screen.getAllByText('好的')).toHaveLength(2);
  expect(screen.queryByText('在吗')).toBeNull();
});

it('shows messages of an unknown kind as text', async () => {
  render(page(params(lin!, '林知夏')));
  const gift = message(lin!, '[礼物]');
  // 99 stands for a kind that the page has no bubble for.
  await arrive({ ...gift, body: { ...gift.body, type: 99 as never } });
  expect(screen.queryByText('[礼物]')).not.toBeNull();
});

it('shows and sends a message at once, even if the member’s profile loads later', async () => {
  emptyStore();
  // This request never settles, so the profile stays empty for the whole test and the sender's id
  // has to come from elsewhere.
  http.defaults.adapter = () => new Promise(() => {});
  render(page(params(lin!, '林知夏')));
  type('周四见');
  await press('发送');
  expect(screen.getByText('周四见')).toBeTruthy();
  expect(sent).toMatchObject([{ senderId: me, text: '周四见' }]);
});

it('opens although a message has no content', async () => {
  const odd = message(lin!, '[图片]');
  // The picture's address is an object instead of a text and `ext` is a number. Drawing has to
  // survive both and show the text for a broken picture.
  stored = [{ ...odd, body: { type: 2, text: '', imageRemoteUrl: { a: 1 } } as never, ext: 5 as never }];
  render(page(params(lin!, '林知夏')));
  expect(screen.getByText('图片已损坏')).toBeTruthy();
});

it('offers to try again if the messages can’t be loaded', async () => {
  const read = jest.spyOn(KMEMModule, 'getMessagesWithParams');
  read.mockImplementation((_, answer) => answer(new Error('broken'), false, [], '0'));
  render(page(params(lin!, '林知夏')));
  // Replaced before the button is pressed, so that the second attempt succeeds.
  read.mockImplementation((_, answer) => answer(null, true, [message(lin!, '在吗')], '1'));
  await press('点我重试');
  expect(screen.getByText('在吗')).toBeTruthy();
});

// The text has to outlive the page, and it belongs to one contact: the chat with `gao` opens with
// an empty field, and the one with `lin` still has the text.
it('keeps a text that couldn’t be stored in the field, also after leaving the chat', async () => {
  broken = true;
  const first = render(page(params(lin!, '林知夏')));
  type('周四见');
  await press('发送');
  expect(sent).toEqual([]);
  expect(field().value).toBe('周四见');

  first.unmount();
  const other = render(page(params(gao!, '高远')));
  expect(field().value).toBe('');
  other.unmount();
  render(page(params(lin!, '林知夏')));
  expect(field().value).toBe('周四见');
  // Empties the field, so that no text is left over for later tests.
  type('');
});

describe('a request for the WeChat id', () => {
  // An open request from `lin`. The same details are in `ext` and in the body.
  const request = () => {
    const ext = { type: 8, status: 0, account: 'lin', isAnswer: false } as const;
    return message(lin!, '[交换微信号]', { ext, body: { text: '', ...ext } });
  };

  it('is accepted once and sends the member’s own id', async () => {
    stored = [request()];
    render(page(params(lin!, '林知夏')));
    const accept = screen.getByRole('button', { name: '交换微信' });
    // Both clicks fall into one `act`, with no wait between them. The second must not send another
    // answer.
    await act(async () => {
      fireEvent.click(accept);
      fireEvent.click(accept);
    });
    expect(sent).toMatchObject([{ text: '[交换微信号]', ext: { type: 8, account: 'su', isAnswer: true } }]);
    expect(screen.getByText('微信账号：lin')).toBeTruthy();
  });

  it('can’t be accepted while the member has no id', async () => {
    // Replaces the profile from `beforeEach` by one without a WeChat id.
    profile({ user: { number: 1 }, contact_info: { wechat: null } });
    stored = [request()];
    render(page(params(lin!, '林知夏')));
    await press('交换微信');
    expect(dialogs.get().at(-1)).toMatchObject({ message: expect.stringContaining('您还未完善微信信息') });
    expect(sent).toEqual([]);
    // The contact's id stays hidden, since nothing was exchanged.
    expect(screen.getByText('微信账号：******')).toBeTruthy();
  });
});

it('a page of messages that arrives after leaving the chat is ignored', () => {
  let answer = () => {};
  jest.spyOn(KMEMModule, 'getMessagesWithParams').mockImplementation((_, callback) => {
    // Keeps the callback instead of answering, so the test can answer after the page is gone.
    answer = () => callback(null, true, [message(lin!, '晚到')], '1');
  });
  render(page(params(lin!, '林知夏'))).unmount();
  const before = store.getState().Message;
  answer();
  // `toBe` compares identity, so even an equal copy of the state would fail.
  expect(store.getState().Message).toBe(before);
});

test('the time is shown above the first message and after a pause of more than an hour', () => {
  // Months count from 0, so 2 is March. A pause of exactly 60 minutes shows no time; 61 minutes
  // do.
  const morning = new Date(2024, 2, 3, 9, 5).getTime();
  expect(timeLine(morning)).toBe('2024-3-3 9:05');
  expect(timeLine(morning, morning - 60 * minute)).toBeUndefined();
  expect(timeLine(morning, morning - 61 * minute)).toBe('2024-3-3 9:05');
});

// The limit is 23 and a half hours: 1409 minutes aren't enough, 1410 are. No earlier report makes
// one due, and so does a report that lies 25 hours in the future, as after a change of the clock.
test.each([
  [undefined, true],
  [23 * 60 + 29, false],
  [23 * 60 + 30, true],
  [-25 * 60, true],
])('%s minutes after the last report, the contact is reported again: %s', (minutes, due) => {
  // Now is 0 here, so a report made some minutes ago has a negative time.
  expect(heartbeatDue(0, minutes === undefined ? undefined : -minutes * minute)).toBe(due);
});
