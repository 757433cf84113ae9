import { isReadyToSend } from '../../../agent/reducer';
import type { GroupAgentState } from '../../../agent/types';
import type { VisitCursor } from '../visit';
import { buildBarDisplay } from './bar';
import { buildResults, chooseShown } from './cards';
import { buildMessages } from './messages';
import { buildPresence } from './presence';
import { buildStatus, isOutOfDate } from './status';

export type TerminalView = ReturnType<typeof buildTerminalView>;

/** Everything that the screen draws of the talk with the host. */
export function buildTerminalView(state: GroupAgentState, visit?: VisitCursor) {
  const messages = buildMessages(state);
  const results = buildResults(state);
  return {
    messages,
    results,
    bar: buildBarDisplay(state, messages, visit),
    presence: buildPresence(state, messages),
    status: buildStatus(state),
    canSend: isReadyToSend(state) && !isOutOfDate(state),
    isOnline: state.capability.enabled && state.connection.transportReady,
    ...chooseShown(state, messages, results),
  };
}
