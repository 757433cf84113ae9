import { createTimer } from '../../agent/timer';
import type { GroupAgentState } from '../../agent/types';

const PATIENCE = 45_000;

/** Changes with whatever the running answer does; nothing while none is running. */
function activityOf({ activeRun, runs }: GroupAgentState): string | undefined {
  const run = activeRun?.runId ? runs[activeRun.runId] : undefined;
  if (!run || run.terminal) return undefined;
  return [run.runId, run.status, run.lastSeq, run.streamText.length].join(':');
}

/** Tells when an answer has stood still for long, and when it moves again. */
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
