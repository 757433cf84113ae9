import { AppState } from 'react-native';
import type { GroupAgentFacade, GroupAgentState, VisitRequest } from '../../agent/types';
import type { Navigation } from '../../shell/navigation';
import { createVisits, type VisitCursor } from './visit';

interface SessionOptions {
  facade: GroupAgentFacade;
  navigation: Pick<Navigation, 'addListener' | 'isFocused'>;
  getVenueContext: () => Partial<VisitRequest>;
  /** The reason that is given when the cups are fetched on entering the screen. */
  getFocusReason: () => string;
  onVisit: (visit: VisitCursor) => void;
  onState: (state: GroupAgentState) => void;
}

/** Starts and ends the agent and the visits with the screen. */
export function createSession({ facade, getFocusReason, onState, ...options }: SessionOptions) {
  const visits = createVisits({
    ...options,
    facade,
    onFocus: () => void facade.refreshChatAccess(getFocusReason()),
  });
  let ends: (() => void)[] = [];

  return {
    visits,
    start() {
      // In this order: the visit notes what was there, the screen draws it, then the host may greet.
      const unsubscribe = facade.subscribe((state) => {
        visits.observe(state);
        onState(state);
        visits.flush();
      });
      let last: string | null = AppState.currentState;
      const app = AppState.addEventListener('change', (next) => {
        const isBack = next === 'active' && last !== 'active';
        last = next;
        if (!isBack) return;
        void facade.refresh('app_foreground');
        void facade.refreshChatAccess('app_foreground');
      });
      ends = [unsubscribe, () => app.remove()];
      visits.start();
      void facade.bootstrap();
    },
    destroy() {
      visits.destroy();
      for (const end of ends) end();
      ends = [];
      facade.destroy();
    },
  };
}
