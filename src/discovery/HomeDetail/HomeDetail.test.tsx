/*
 * Renders the member page with the real store, a replaced HTTP adapter and a mocked navigation.
 * Requests are recorded in `asked`, and those that match `refused` fail, so a test can switch from
 * failure to success halfway. `seenBefore` puts a record into the store by dispatching the action
 * of a finished request. The store lives on between tests, so each one seeds the member in the
 * state it needs before calling `show`.
 */
import { act, fireEvent, render, screen, waitFor } from '@testing-library/react';
import { Provider } from 'react-redux';
import { answered, failed } from '../../../test/results';
import { dialogs } from '../../platform/dialogs';
import { http } from '../../shell/http';
import type { Navigation } from '../../shell/navigation';
import { store } from '../../shell/store';
import * as homeActions from '../../store/actions/homeActions';
import type { MemberRecord } from '../../store/records/member';
import HomeDetail from '.';

/**
 * The four accounts differ in `action`: two lead to pages of the app, one has none and one is a
 * link.
 */
const member: MemberRecord = {
  id: 7,
  number: 660007,
  name: '高远',
  avatar: '',
  friend_status: 'none',
  social_network: {
    wechat: { value: 'VIP会员可见', action: 'vip_page' },
    weibo: { value: '认证会员可见', action: 'verify_page' },
    linkedin: { value: '好友可见' },
    website: { value: 'gaoyuan.example', action: 'link' },
  },
};
const navigation = { navigate: jest.fn(), goBack: jest.fn() };

let asked: string[];
let refused: RegExp | undefined;

beforeEach(() => {
  jest.clearAllMocks();
  asked = [];
  refused = undefined;
  http.defaults.adapter = async (config) => {
    // Cuts off scheme and host, which leaves for example 'get /users/660007?number=true'. The
    // method is in lower case, as the patterns in `refused` expect.
    const request = `${config.method} ${http.getUri(config).replace(/^https?:\/\/[^/]*/, '')}`;
    // Recorded before the refusal, so that a test can also wait for a request that fails.
    asked.push(request);
    if (refused?.test(request)) throw new Error('Network Error');
    // The reply holds no name, so a heading with the name can only come from the seeded record.
    return { data: { data: { id: member.id } }, status: 200, statusText: '', headers: {}, config };
  };
});

function show(params: Parameters<typeof HomeDetail>[0]['route']['params']) {
  const route = { key: '1', name: 'HomeDetail' as const, params };
  return render(
    <Provider store={store}>
      <HomeDetail navigation={navigation as unknown as Navigation} route={route} />
    </Provider>,
  );
}

const seenBefore = (record: MemberRecord) =>
  store.dispatch(answered(homeActions.fetchUserDetail(record.id), { data: record }));

const name = () => screen.queryByRole('heading', { name: member.name });
const tap = (title: string | RegExp) => fireEvent.click(screen.getByRole('button', { name: title }));

it('loads a member by number, since chats don’t know the id', async () => {
  seenBefore(member);
  show({ number: '660007' });
  expect(name()).toBeTruthy();
  await waitFor(() => expect(asked).toEqual(['get /users/660007?number=true']));
});

it('shows a member from the store at once, and offers to try again if loading fails', async () => {
  seenBefore(member);
  // A failed request for member 8 must not hide member 7.
  store.dispatch(failed(homeActions.fetchUserDetail(8)));
  refused = /^get/;
  show({ userId: 7 });
  expect(name()).toBeTruthy();
  await screen.findByRole('button', { name: '点我重试' });
  refused = undefined;
  tap('点我重试');
  await waitFor(() => expect(name()).toBeTruthy());
});

it('has no tool bar on the member’s own page', () => {
  seenBefore({ ...member, friend_status: 'self' });
  show({ userId: 7 });
  expect(name()).toBeTruthy();
  expect(screen.queryByRole('button', { name: '极速联系' })).toBeNull();
});

it('does for each account what the server says', async () => {
  seenBefore(member);
  show({ userId: 7 });
  for (const title of [/^微信/, /^微博/, /^领英/, /^个人网站/]) tap(title);
  // Four taps give three calls, because the LinkedIn entry has no action. The order of the calls
  // is checked too.
  expect(navigation.navigate.mock.calls).toEqual([
    ['Elite', { version: 'short' }],
    ['VerificationList'],
    ['WebPage', { uri: 'gaoyuan.example' }],
  ]);
});

it('calls back with the unblocked member after the service has confirmed', async () => {
  seenBefore({ ...member, black_listed: true });
  const afterUnBlock = jest.fn();
  show({ userId: 7, afterUnBlock });
  // Each dialog is the newest entry in `dialogs`: first the sheet of the menu, then the question
  // that it leads to. The last button of the question confirms.
  const unblock = async () => {
    tap('更多');
    const sheet = dialogs.get().at(-1);
    if (sheet?.kind === 'sheet') sheet.pick(sheet.sheet.options.indexOf('移除黑名单'));
    const question = dialogs.get().at(-1);
    await act(async () => question?.kind === 'alert' && question.buttons.at(-1)?.onPress?.());
  };
  refused = /^put/;
  await unblock();
  await waitFor(() => expect(asked).toContain('put /users/7/white_list'));
  // Lets pending promise callbacks run. Otherwise the next check could pass merely because it came
  // too early.
  await act(async () => {});
  expect(afterUnBlock).not.toHaveBeenCalled();
  refused = undefined;
  await unblock();
  await waitFor(() => expect(afterUnBlock).toHaveBeenCalledWith(7));
});
