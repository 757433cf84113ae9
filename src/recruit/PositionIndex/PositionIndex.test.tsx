/*
 * Tests the lists of opportunities and the VIP tools on top of them through the real store and the
 * app's HTTP client, whose adapter is replaced. Each test sets mine and withTools before it calls
 * show, because the answers are built from them. Requests other than GET are collected in sent,
 * and navigation is a mock. Tests share the store and the signed-in member, while show supplies
 * the profile.
 */
import { act, fireEvent, render, screen, waitFor } from '@testing-library/react';
import { Provider } from 'react-redux';
import { answered } from '../../../test/results';
import { dialogs } from '../../platform/dialogs';
import { http } from '../../shell/http';
import { member } from '../../shell/member';
import type { Navigation } from '../../shell/navigation';
import { store } from '../../shell/store';
import { fetchProfileData } from '../../store/actions/profileActions';
import type { JobDescriptionRecord } from '../../store/records/need';
import { LayerHost, Layers } from '../../ui/layers/LayerHost';
import PositionIndex from '.';

/**
 * Fields in more override the defaults. approved and recruiting stay undefined unless a test gives
 * them.
 */
const need = (id: number, more: Partial<JobDescriptionRecord> = {}) => ({
  id,
  type: 'hiring',
  user_id: 1,
  title: `需求 ${id}`,
  tags: [],
  description: '',
  ...more,
});

let mine: object[];
let withTools: boolean;
let sent: unknown[];
const navigation = { navigate: jest.fn() };

function show(is_vip: boolean) {
  // Puts the profile into the store before the first render, so the page knows from the start
  // whether the member has VIP.
  store.dispatch(answered(fetchProfileData(), { data: { user: { id: 1, is_vip } } }));
  render(
    <Provider store={store}>
      <LayerHost>
        <PositionIndex
          navigation={navigation as unknown as Navigation}
          route={{ key: '1', name: 'PositionIndex', params: {} }}
        />
      </LayerHost>
    </Provider>,
  );
}

beforeAll(Layers.preload);
beforeAll(() => member.enter({ token: 'T', id: '1', number: '1' }));
beforeEach(() => {
  mine = [];
  withTools = true;
  sent = [];
  http.defaults.adapter = async (config) => {
    // The body arrives as JSON text and is parsed for comparison. A request without a body is
    // recorded with undefined.
    if (config.method !== 'get')
      sent.push([config.method, config.url, config.data && JSON.parse(config.data)]);
    // Only requests that select the member's own needs get mine; the public lists stay empty.
    const rows = http.getUri(config).includes('select=my') ? mine : [];
    const meta = { current_page: 1, total_pages: 1, total_count: rows.length };
    const data = { data: rows, meta, canShowButtons: withTools };
    return { data, status: 200, statusText: '', headers: {}, config };
  };
});

/**
 * The asynchronous act lets promises started by the click settle before the test goes on.
 */
const tap = async (name: string) =>
  act(async () => void fireEvent.click(screen.getByRole('button', { name })));
const tabs = () => screen.getAllByRole('tab').map((tab) => tab.textContent);

test('without the members’ tools there are three lists', async () => {
  withTools = false;
  // The member has VIP here, so the missing tools follow from canShowButtons in the answer.
  show(true);
  await waitFor(() => expect(tabs()).toEqual(['找牛人', '找项目', '我的']));
  expect(screen.getByRole('button', { name: '搜索感兴趣的机会' })).toBeTruthy();
});

test('members without VIP see what a tool would do', async () => {
  show(false);
  await screen.findByRole('button', { name: 'VIP 开通热招' });
  await tap('VIP 开通热招');
  expect(screen.getByText(/可为你发布的机会开通招募/)).toBeTruthy();
  await tap('查看会员权益');
  expect(navigation.navigate).toHaveBeenLastCalledWith('Elite');
});

test('without an approved need, the tool offers to publish one', async () => {
  // The member does have a need, but an unapproved one does not count for the tool.
  mine = [need(1, { approved: false })];
  show(true);
  await screen.findByRole('button', { name: 'VIP 限时置顶' });
  await tap('VIP 限时置顶');
  expect(dialogs.get().at(-1)).toMatchObject({ message: '您当前还没有可置顶的机会' });
  await tap('现在创建');
  expect(navigation.navigate).toHaveBeenLastCalledWith('SelectComposeType', { type: 'jd' });
});

test('open and closed needs are sent as two lists, without an empty one; only one need can be on top', async () => {
  // Need 1 starts closed and need 2 open. Switching need 1 on leaves both open, so a single
  // request with jids [1, 2] goes out and none for the empty closed list.
  mine = [need(1, { approved: true, recruiting: false }), need(2, { recruiting: true })];
  show(true);
  await screen.findByRole('button', { name: 'VIP 开通热招' });
  await tap('VIP 开通热招');
  const toggle = (name: string) => fireEvent.click(screen.getByRole('switch', { name }));
  toggle('0.需求 1');
  await tap('提交');
  await tap('VIP 限时置顶');
  // Nothing is chosen yet in the second tool, so it cannot be submitted.
  expect(screen.getByRole('button', { name: '提交' }).getAttribute('aria-disabled')).toBe('true');
  // Choosing need 2 after need 1 must switch need 1 off again.
  toggle('0.需求 1');
  toggle('1.需求 2');
  expect(screen.getAllByRole('switch').map((one) => one.getAttribute('aria-checked'))).toEqual([
    'false',
    'true',
  ]);
  await tap('提交');
  // Compares the whole record, so an extra request or another order would fail too.
  expect(sent).toEqual([
    ['post', '/job_descriptions/recruit', { jids: [1, 2] }],
    ['put', '/job_descriptions/2/top', undefined],
  ]);
});
