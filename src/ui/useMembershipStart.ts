import { useEffect, useRef } from 'react';
import { useAppSelector } from '../shell/store';

/** Calls `onStart` after the member gets a membership or a verified name. The page may then show more. */
export function useMembershipStart(onStart: () => void): void {
  const vip = useAppSelector(({ Profile }) => Profile.profile?.user?.is_vip);
  const verified = useAppSelector(({ Profile }) => Profile.profile?.user?.zhima_verified);
  const last = useRef({ vip, verified, onStart });
  last.current.onStart = onStart;
  useEffect(() => {
    const { current } = last;
    if ((vip && current.vip === false) || (verified && current.verified === false)) current.onStart();
    Object.assign(current, { vip, verified });
  }, [vip, verified]);
}
