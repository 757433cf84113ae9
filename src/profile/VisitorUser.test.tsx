/*
 * Runs the visitor page with the real store and a replaced `http` adapter, so that no request
 * leaves the test. The adapter notes each request in `asked` and answers according to its URL. The
 * tests compare both the screen and the exact requests.
 */
import { fireEvent, render, screen } from '@testing-library/react';
import { Provider } from 'react-redux';
import { http } from '../shell/http';
import type { Navigation, ParamsOf } from '../shell/navigation';
import { store } from '../shell/store';
import VisitorUser from './VisitorUser';

const action = {
  above_text: '还有 3 位访客',
  button_text: '开通会员',
  redirect: { check_vip_purchase: true },
};

let asked: string[];

beforeEach(() => {
  asked = [];
  http.defaults.adapter = async (config) => {
    // Drops protocol and host, so that the expected requests start with the path.
    const request = http.getUri(config).replace(/^https?:\/\/[^/]*/, '');
    asked.push(decodeURIComponent(request));
    // `reverse` marks the request for the members whom this member has viewed.
    const viewed = request.includes('reverse');
    // The visitors claim three pages but carry an action, which must end the list after the first.
    // The other list has no action of its own.
    const data = {
      data: [{ id: viewed ? 8 : 7, name: viewed ? '高远' : '苏禾' }],
      meta: { current_page: 1, total_pages: viewed ? 1 : 3 },
      action: viewed ? undefined : action,
    };
    return { data, status: 200, statusText: '', headers: {}, config };
  };
});

function show(adaptor: ParamsOf<'VisitorUser'>['adaptor']) {
  const route = { key: '1', name: 'VisitorUser' as const, params: { adaptor } };
  render(
    <Provider store={store}>
      <VisitorUser navigation={{} as Navigation} route={route} />
    </Provider>,
  );
}

it('ends the list of visitors where the service says so, and shows its button below both lists', async () => {
  show({ title: '<->' });
  expect(await screen.findByRole('button', { name: '开通会员' })).toBeTruthy();
  expect(screen.getByText('苏禾')).toBeTruthy();
  fireEvent.click(screen.getByRole('tab', { name: '我看过谁' }));
  expect(await screen.findByText('高远')).toBeTruthy();
  // Two, because the second list shows the footer of the first one's answer.
  expect(screen.getAllByText('还有 3 位访客')).toHaveLength(2);
  expect(asked).toEqual([
    '/users/visitors?paginate={"page":1,"per":15}',
    '/users/visitors?paginate={"page":1,"per":15}&reverse=true',
  ]);
});

it('shows only one list for the readers of a business plan', async () => {
  show({ title: '访客列表', url: '/ideas/20001/bp_viewers' });
  expect(await screen.findByText('苏禾')).toBeTruthy();
  expect(screen.queryByRole('tab')).toBeNull();
  expect(asked).toEqual(['/ideas/20001/bp_viewers?paginate={"page":1,"per":15}']);
});
