import { fetchProfileData } from '../store/actions/profileActions';
import type { ProfileUser } from '../store/records/profile';
import { bodyOf } from '../store/request';
import { send, store } from './store';

type Proof = 'zhima_verified' | 'is_vip';

/**
 * The signed-in member, for a step that needs these proofs. Before one that the app knows to be missing counts as
 * missing, the service is asked again: it may have come since. Nothing when the profile can't be had.
 */
export async function ownStanding(...proofs: Proof[]): Promise<ProfileUser | undefined> {
  const known = store.getState().Profile.profile?.user;
  if (known && proofs.every((proof) => known[proof])) return known;
  return bodyOf(await send(fetchProfileData()))?.data?.user ?? known;
}
