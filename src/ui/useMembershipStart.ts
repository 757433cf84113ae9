import { useEffect, useRef } from 'react';
import { useAppSelector } from '../shell/store';

/** Tells an open page that the member has become a VIP or proved their name: what it has loaded may allow more now. */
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
