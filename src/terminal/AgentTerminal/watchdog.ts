import { createTimer } from '../../agent/timer';
import type { GroupAgentState } from '../../agent/types';

const PATIENCE = 45_000;

/** Returns a text that changes with every progress of the running answer, or undefined while none is running. */
function activityOf({ activeRun, runs }: GroupAgentState): string | undefined {
  const run = activeRun?.runId ? runs[activeRun.runId] : undefined;
  if (!run || run.terminal) return undefined;
  return [run.runId, run.status, run.lastSeq, run.streamText.length].join(':');
}

/** Reports when an answer makes no progress for a long time, and when it continues. */
export function createWatchdog(onNotice: (stalled: boolean) => void) {
  const timer = createTimer();
  let last: string | undefined;
  return {
    observe(state: GroupAgentState) {
      const activity = activityOf(state);
      if (activity === last) return;
      last = activity;
      timer.clear();
      onNotice(false);
      if (activity) timer.set(PATIENCE, () => onNotice(true));
    },
    clear: timer.clear,
  };
}
