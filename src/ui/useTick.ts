import { type RefObject, useContext, useEffect, useEffectEvent } from 'react';
import type { View } from 'react-native';
import { repeatInSight } from '../platform/repeatInSight';
import { InSightContext } from '../shell/navigation';

/**
 * Repeats `work` while the view is visible. Everything that moves or counts automatically uses this, so that
 * nothing runs on covered pages, in parts that are scrolled away, or while the app is in the background.
 */
export function useTick(
  view: RefObject<View | null>,
  work: () => void,
  period: number,
  running = true,
): void {
  const inSight = useContext(InSightContext);
  const tick = useEffectEvent(work);
  useEffect(() => {
    if (running && inSight && view.current) return repeatInSight(view.current, () => tick(), period);
  }, [running, inSight, view, period]);
}
