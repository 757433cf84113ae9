import { useEffect, useRef } from 'react';
import { useAppSelector } from '../shell/store';

/** Tells an open page that the member has become a VIP: what it has loaded may allow more now. */
export function useMembershipStart(onStart: () => void): void {
  const vip = useAppSelector(({ Profile }) => Profile.profile?.user?.is_vip);
  const last = useRef({ vip, onStart });
  last.current.onStart = onStart;
  useEffect(() => {
    if (vip && last.current.vip === false) last.current.onStart();
    last.current.vip = vip;
  }, [vip]);
}
