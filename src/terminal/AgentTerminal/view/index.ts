import { isReadyToSend } from '../../../agent/reducer';
import type { GroupAgentState } from '../../../agent/types';
import type { VisitCursor } from '../visit';
import { buildBarDisplay } from './bar';
import { buildResults, chooseShown } from './cards';
import { buildMessages } from './messages';
import { buildPresence } from './presence';
import { buildStatus, hasFailed, isOutOfDate } from './status';

export type TerminalView = ReturnType<typeof buildTerminalView>;

/** Turns the agent's state into what the screen draws. */
export function buildTerminalView(state: GroupAgentState, visit?: VisitCursor) {
  const messages = buildMessages(state);
  const results = buildResults(state);
  const status = buildStatus(state);
  const bar = buildBarDisplay(state, messages, visit);
  return {
    messages,
    results,
    // No greeting comes as long as the host can't be reached, so the notice that announces one is left out.
    bar: hasFailed(status) ? { ...bar, notice: undefined } : bar,
    presence: buildPresence(state, messages),
    status,
    canSend: isReadyToSend(state) && !isOutOfDate(state),
    isOnline: state.capability.enabled && state.connection.transportReady,
    ...chooseShown(state, messages, results),
  };
}
