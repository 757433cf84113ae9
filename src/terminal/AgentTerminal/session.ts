import { AppState } from 'react-native';
import type { GroupAgentFacade, GroupAgentState, VisitRequest } from '../../agent/types';
import type { Navigation } from '../../shell/navigation';
import { createVisits, type VisitCursor } from './visit';

interface SessionOptions {
  facade: GroupAgentFacade;
  navigation: Pick<Navigation, 'addListener' | 'isFocused'>;
  getVenueContext: () => Partial<VisitRequest>;
  /** Why the cups are asked for when the screen comes to the front. */
  getFocusReason: () => string;
  onVisit: (visit: VisitCursor) => void;
  onState: (state: GroupAgentState) => void;
}

/** Ties the agent and the visits to the life of one screen. */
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
      // The screen sees a state after the visit has taken it in, and before it has the host greet.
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
