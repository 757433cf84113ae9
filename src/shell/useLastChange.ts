import { useEffect, useEffectEvent, useRef } from 'react';
import type { RootState } from '../store/rootReducer';
import { useAppSelector } from './store';

/**
 * Calls `take` with each change that the store records while the page is open, even if other pages cover it.
 * Earlier changes are ignored, because the page's own data already contain them.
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
