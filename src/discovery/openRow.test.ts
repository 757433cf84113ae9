/*
 * Checks where openRow leads and what stops it. Navigation is a mock, while the store and the
 * dialogs are the real ones, so each test can look at what the gate left there.
 */
import { dialogs } from '../platform/dialogs';
import type { Steps } from '../shell/navigation';
import { store } from '../shell/store';
import { showHideAlert } from '../store/actions/loginActions';
import { openRow } from './openRow';

/**
 * Has neither a link nor a project, so it stands for the plain member; the cases below add to it.
 */
const row = { id: 1002, is_vip: true };
const navigate = jest.fn();
const navigation = { navigate } as unknown as Steps;

// Mock, store and dialogs outlive a single test, so leftovers would be counted in the next one.
beforeEach(() => {
  navigate.mockClear();
  store.dispatch(showHideAlert(false));
  for (const dialog of dialogs.get()) dialog.close();
});

// The first case carries a link and a project at once to prove their order.
test.each([
  ['its link before all else', { ...row, redirect: { check_my_ideas: true }, idea_id: 3 }, 'MyIdea'],
  ['its project', { ...row, idea_id: 3 }, 'IdeaDetail'],
  ['the member', row, 'HomeDetail'],
])('a row opens %s', (_, tapped, route) => {
  openRow(tapped, navigation);
  expect(navigate).toHaveBeenCalledTimes(1);
  expect(navigate).toHaveBeenCalledWith(route, expect.anything());
});

// Both reasons to stop apply here. Only the sign-in dialog may appear, and the store's alert must
// stay hidden.
test('a guest is asked to sign in, even if the server has sent an alert', () => {
  openRow(row, navigation, { login: false, alert: { title: '先认识一下你' } });
  expect(dialogs.get()).toMatchObject([{ message: '你当前没有登录，不能访问此页面' }]);
  expect(store.getState().Login.showAlert).toBe(false);
  expect(navigate).not.toHaveBeenCalled();
});

test('the server’s alert is shown instead of opening the row', () => {
  openRow(row, navigation, { login: true, alert: { title: '先认识一下你' } });
  expect(store.getState().Login).toMatchObject({ showAlert: true, alert: { title: '先认识一下你' } });
  expect(navigate).not.toHaveBeenCalled();
});
