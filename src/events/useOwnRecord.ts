import { useEffect, useEffectEvent, useRef } from 'react';
import type { Navigation } from '../shell/navigation';

/**
 * Loads what a page shows when it opens. The app holds one record of its kind at a time: a page that comes back
 * over another one's asks for its own again.
 */
export function useOwnRecord(held: object | undefined, load: () => void, navigation: Navigation) {
  const opened = useRef(false);
  const show = useEffectEvent(() => {
    if (!opened.current || !held) load();
    opened.current = true;
  });
  useEffect(() => navigation.addListener('focus', () => show()), [navigation]);
}
