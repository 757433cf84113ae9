import { type RefObject, useContext, useEffect, useEffectEvent } from 'react';
import type { View } from 'react-native';
import { repeatInSight } from '../platform/repeatInSight';
import { InSightContext } from '../shell/navigation';

/**
 * Repeats the work while the view can be seen. Whatever moves or counts by itself takes its time from here, so that
 * nothing runs on a page that is covered, in the part of a list that is scrolled away, or while the app rests.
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
