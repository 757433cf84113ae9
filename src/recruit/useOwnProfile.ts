import { member } from '../shell/member';
import { useAppSelector, useSend } from '../shell/store';
import { useOnce } from '../shell/useOnce';
import { fetchProfileData } from '../store/actions/profileActions';

/** Returns the signed-in member's profile, and loads it if the start of the app didn't. A guest has none. */
export function useOwnProfile() {
  const send = useSend();
  const user = useAppSelector(({ Profile }) => Profile.profile?.user);
  const loading = useAppSelector(({ Profile }) => Profile.profileLoading);
  const error = useAppSelector(({ Profile }) => Profile.profileError);
  const load = () => void send(fetchProfileData());
  useOnce(() => {
    if (member.token && !user && !loading) load();
  });
  return { user, error: user || loading ? undefined : error, load };
}
