/*
 * Checks the root reducer through real action creators and simulated answers. One test fills two
 * slices and resets them, the other sends a type that no slice handles.
 */
import { answered } from '../../test/results';
import { fetchFriendList } from './actions/connectionActions';
import { fetchUserDetail } from './actions/homeActions';
import { resetStore, rootReducer } from './rootReducer';

test('signing out clears the data of the member', () => {
  const empty = rootReducer(undefined, { type: 'start' });
  const read = [
    answered(fetchUserDetail(1), { data: { id: 1, friend_status: 'friended' } }),
    answered(fetchFriendList({ paginate: { page: 1, per: 10 } }), { data: [{ id: 1 }] }),
  ].reduce(rootReducer, empty);
  // Without this, the test would also pass if neither answer had changed the state.
  expect(read).not.toEqual(empty);
  expect(rootReducer(read, resetStore())).toEqual(empty);
});

test('an unknown action returns the same state object', () => {
  const state = rootReducer(undefined, { type: 'start' });
  expect(rootReducer(state, { type: 'kinmora_rn/home/UNKNOWN' })).toBe(state);
});
