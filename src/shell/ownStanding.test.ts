/*
 * Counts the calls to a fake HTTP adapter to show when `ownStanding` answers from the store and
 * when it loads the profile again.
 */
import { fetchProfileData } from '../store/actions/profileActions';
import { http } from './http';
import { ownStanding } from './ownStanding';
import { send } from './store';

test('a missing proof is requested again before it counts as missing', async () => {
  let asked = 0;
  const user = { id: 1, zhima_verified: false, is_vip: false };
  http.defaults.adapter = async (config) => {
    asked += 1;
    return { data: { data: { user: { ...user } } }, status: 200, statusText: '', headers: {}, config };
  };
  await send(fetchProfileData());
  expect(await ownStanding('zhima_verified')).toMatchObject({ zhima_verified: false });
  user.zhima_verified = true;
  expect(await ownStanding('zhima_verified')).toMatchObject({ zhima_verified: true });
  // One request loaded the profile, and each check with `zhima_verified` still false in the store
  // added another.
  expect(asked).toBe(3);
  await ownStanding('zhima_verified');
  expect(asked).toBe(3);
});
