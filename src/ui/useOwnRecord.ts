import { useEffect, useEffectEvent, useRef } from 'react';
import type { Navigation } from '../shell/navigation';

/**
 * Loads the record of a page. The store holds only one record of each kind, so a page that comes back to the
 * front after another one of its kind loads its own again. `held` is the page's record if the store holds it.
 */
export function useOwnRecord(held: unknown, load: () => void, navigation: Navigation) {
  const opened = useRef(false);
  const show = useEffectEvent(() => {
    if (!opened.current || !held) load();
    opened.current = true;
  });
  useEffect(() => navigation.addListener('focus', () => show()), [navigation]);
}
