import { useContext, useEffect, useEffectEvent, useRef } from 'react';
import { InSightContext } from '../shell/navigation';

const MINUTE = 60_000;

/**
 * Loads a page again that changes with time: each minute, and whenever the member returns to the page or to the
 * app. Only the service knows the right moment, because the phone's clock may be wrong.
 */
export function useRenewal(load: () => void): void {
  const inSight = useContext(InSightContext);
  const renew = useEffectEvent(load);
  const opened = useRef(false);
  useEffect(() => {
    // The page itself loads when it opens, perhaps while another page still covers it.
    const opens = !opened.current;
    opened.current = true;
    if (!inSight) return;
    if (!opens) renew();
    const timer = setInterval(() => renew(), MINUTE);
    return () => clearInterval(timer);
  }, [inSight]);
}
