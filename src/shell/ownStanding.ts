import { fetchProfileData } from '../store/actions/profileActions';
import type { ProfileUser } from '../store/records/profile';
import { bodyOf } from '../store/request';
import { send, store } from './store';

type Proof = 'zhima_verified' | 'is_vip';

/**
 * Returns the signed-in member before a step that needs these proofs. If one is missing, the profile is loaded
 * again first, because the member may have it by now. Returns nothing if there is no profile.
 */
export async function ownStanding(...proofs: Proof[]): Promise<ProfileUser | undefined> {
  const known = store.getState().Profile.profile?.user;
  if (known && proofs.every((proof) => known[proof])) return known;
  return bodyOf(await send(fetchProfileData()))?.data?.user ?? known;
}
