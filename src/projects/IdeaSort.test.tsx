/*
 * Drives the sorting page through its keyboard control, with the real store and a fake HTTP
 * adapter that holds each answer back until the test releases it.
 */
import { act, fireEvent, render, screen, waitFor } from '@testing-library/react';
import { Provider } from 'react-redux';
import { answered } from '../../test/results';
import { http } from '../shell/http';
import { store } from '../shell/store';
import { fetchScalingIdeaList } from '../store/actions/ideaActions';
import IdeaSort from './IdeaSort';

test('moving a category saves the whole order, and only one move is saved at a time', async () => {
  const cats = ['餐饮', '教育', '宠物'].map((vertical) => ({ vertical, icon: '', total: 1 }));
  store.dispatch(answered(fetchScalingIdeaList({ paginate: { page: 1, per: 10 } }), { data: [], cats }));
  const sent: unknown[] = [];
  let answer = () => {};
  // Records the order in each request and leaves the promise open, which keeps the page in its
  // saving state until `answer` is called.
  http.defaults.adapter = (config) => {
    sent.push(JSON.parse(config.data).verticals);
    return new Promise((done) => {
      answer = () => done({ data: { cats }, status: 200, statusText: '', headers: {}, config });
    });
  };
  render(
    <Provider store={store}>
      <IdeaSort />
    </Provider>,
  );
  const up = (name: RegExp) => fireEvent.keyDown(screen.getByRole('button', { name }), { key: 'ArrowUp' });

  up(/^宠物/);
  // Comes while the first save is open, so it must neither send a request nor change the order.
  up(/^教育/);
  await waitFor(() => expect(sent).toEqual([['餐饮', '宠物', '教育']]));
  expect(screen.getByRole('button', { name: '宠物，第 2 位' })).toBeTruthy();
  await act(async () => answer());
  up(/^宠物/);
  await waitFor(() => expect(sent.at(-1)).toEqual(['宠物', '餐饮', '教育']));
});
