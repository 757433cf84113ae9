/*
 * Renders the detail page against the app's shared store and checks that it shows a listing only
 * while the store holds the one with the page's id, and that it goes back once that listing is
 * removed. Answers are dispatched by hand through `load`, while the HTTP adapter records the
 * page's own requests and leaves them open. The store isn't reset between tests, so a listing
 * loaded in one is still held when the next begins.
 */
import { act, render, screen } from '@testing-library/react';
import { Provider } from 'react-redux';
import { answered } from '../../../test/results';
import { http } from '../../shell/http';
import type { Navigation } from '../../shell/navigation';
import { store } from '../../shell/store';
import { fetchRecruitDetail, removeRecruit } from '../../store/actions/recruitActions';
import type { RecruitRecord } from '../../store/records/recruit';
import RecruitDetail from '.';

const listing = (id: number) =>
  ({ id, title: `招募 ${id}`, bottom_action: 'apply', bottom_title: `报名 ${id}` }) as RecruitRecord;
const load = (id: number) =>
  act(async () => void store.dispatch(answered(fetchRecruitDetail(id), { data: listing(id) })));

let asked: string[];
let comeBack: () => void;
const navigation = {
  navigate: jest.fn(),
  goBack: jest.fn(),
  addListener: (_event: string, listener: () => void) => {
    // Keeps the latest listener, whatever its event, so that a test can act as a return to the
    // page.
    comeBack = listener;
    return () => {};
  },
};

beforeEach(() => {
  jest.clearAllMocks();
  asked = [];
  http.defaults.adapter = (config) => {
    asked.push(http.getUri(config).replace(/^https?:\/\/[^/]*/, ''));
    // Never settles: the test dispatches the answers itself.
    return new Promise(() => {});
  };
});

const show = (recruitId: number) =>
  render(
    <Provider store={store}>
      <RecruitDetail
        navigation={navigation as unknown as Navigation}
        route={{ key: '1', name: 'RecruitDetail', params: { recruitId } }}
      />
    </Provider>,
  );
const button = (id: number) => screen.queryByRole('button', { name: `报名 ${id}` });

test('a page doesn’t show the data of another page’s listing', async () => {
  await load(5);
  show(6);
  expect([button(5), button(6)]).toEqual([null, null]);
  await load(6);
  expect(button(6)).toBeTruthy();

  act(() => comeBack());
  await load(5);
  expect([button(5), button(6)]).toEqual([null, null]);
  // Drops the earlier requests, so that the assertion sees just the one caused by coming back.
  asked = [];
  // The store holds 5 now, so the page has no listing of its own and must ask for 6 again.
  await act(async () => comeBack());
  expect(asked).toEqual([expect.stringContaining('/projects/6')]);
});

test('the page of a deleted listing closes', async () => {
  await load(7);
  show(7);
  await act(async () => void store.dispatch(answered(removeRecruit(8), {})));
  expect(navigation.goBack).not.toHaveBeenCalled();
  await act(async () => void store.dispatch(answered(removeRecruit(7), {})));
  expect(navigation.goBack).toHaveBeenCalledTimes(1);
});
