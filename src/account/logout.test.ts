import { waitFor } from '@testing-library/react';
import { storage } from '../platform/storage';
import { store } from '../shell/store';
import { UserToken } from '../shell/UserToken';
import { updateUnreadMessage } from '../store/actions/connectionActions';
import { logout } from './logout';

const member = {
  user_token: 'old',
  user_id: '7',
  user_number: '660007',
  user_profile_finished: 'finished',
  kinmora_session_key: 'key',
};

beforeEach(async () => {
  await storage.multiSet({
    ...member,
    agreement_agreed: 'agreed',
    kinmora_home_search: '[]',
    detail_v2: '1',
  });
  UserToken.setToken('old');
});
afterEach(() => jest.restoreAllMocks());

test('only what belongs to the device stays, and the customer service’s unread messages', async () => {
  store.dispatch(updateUnreadMessage({ EMUnreadCount: 2, EMKefuUnreadCount: 3, notifications: 4, total: 9 }));
  logout(store.dispatch as never);
  expect(UserToken.token).toBe('');
  // A request on its way has found the token before it was gone.
  UserToken.setToken('old');
  expect(await storage.get('user_token')).toBeNull();
  await waitFor(async () =>
    expect((await storage.keys()).sort()).toEqual(['agreement_agreed', 'kinmora_home_search']),
  );
  expect(UserToken.token).toBe('');
  expect(store.getState().Connection.unreadMessage).toMatchObject({
    EMUnreadCount: 0,
    EMKefuUnreadCount: 3,
    notifications: 0,
    total: 0,
  });
});

test('nobody stays signed in when the rest cannot be listed', async () => {
  jest.spyOn(console, 'warn').mockImplementation();
  jest.spyOn(storage, 'keys').mockRejectedValueOnce(new Error('unreadable'));
  logout(store.dispatch as never);
  const credentials = await storage.multiGet(Object.keys(member));
  expect(Object.values(credentials).filter(Boolean)).toEqual([]);
});
