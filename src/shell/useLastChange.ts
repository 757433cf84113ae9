import { useEffect, useEffectEvent, useRef } from 'react';
import type { RootState } from '../store/rootReducer';
import { useAppSelector } from './store';

/**
 * Calls `take` with each change that the store notes while the page is open, also while other pages cover it.
 * A change from before is in what the page has loaded.
 */
export function useLastChange<Change>(
  noted: (state: RootState) => Change | null | undefined,
  take: (change: Change) => void,
): void {
  const latest = useAppSelector(noted);
  const seen = useRef(latest);
  const takeLatest = useEffectEvent(take);
  useEffect(() => {
    if (latest === seen.current) return;
    seen.current = latest;
    if (latest) takeLatest(latest);
  }, [latest]);
}
