import { useEffect, useState, useSyncExternalStore } from 'react';
import { AppState } from 'react-native';
import { groupAgentApi } from '../../agent/api';
import { isAgentSurfaceVisible } from '../../agent/capability';
import { aiEntry } from '../../shell/aiEntry';
import type { Navigation } from '../../shell/navigation';

/**
 * Whether the member may enter the agent terminal now. Asked anew whenever the list comes to the front;
 * until the answer is there, the entry is hidden.
 */
export function useAgentEntry(navigation: Navigation, login = false): boolean {
  const [visible, setVisible] = useState(false);
  // Whoever has the assistant is shown no second way to the AI.
  const entry = useSyncExternalStore(aiEntry.watch, aiEntry.get, aiEntry.get);
  useEffect(() => {
    let newest = 0;
    async function check() {
      newest += 1;
      const own = newest;
      setVisible(false);
      if (!login) return;
      const capabilities = await groupAgentApi.getCapabilities();
      if (own === newest) setVisible(isAgentSurfaceVisible(capabilities));
    }
    check();
    const endFocus = navigation.addListener('focus', check);
    const app = AppState.addEventListener('change', (state) => state === 'active' && check());
    return () => {
      newest += 1;
      endFocus();
      app.remove();
    };
  }, [navigation, login]);
  return visible && entry === 'cafe_host';
}
