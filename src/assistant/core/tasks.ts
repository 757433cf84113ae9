import type { AssistantTaskRow } from '../../store/records/assistant';
import type { Conversation } from './conversation';
import type { AssistantResult, AssistantState, AssistantTask, Core } from './core';

const OPEN = ['queued', 'running', 'failed'];
const ENDED = ['completed', 'failed', 'superseded'];
/** The service doesn't know the task any more, or refuses access to it. */
const GONE = [403, 404, 409];

const placeOf = ({ circleId, version, targetId }: Partial<AssistantTask> = {}) => ({
  circleId,
  version,
  targetId,
});

export const isRunning = ({ status }: { status: string }) => status === 'queued' || status === 'running';

/** Returns the matching tasks, newest first. */
export const newestTasks = (tasks: AssistantState['tasks'], fits: (task: AssistantTask) => boolean) =>
  Object.values(tasks)
    .filter(fits)
    .sort((a, b) => b.id - a.id);

/** Whether the assistant is working on an answer. The member can't send anything until then. */
export const isAnswering = ({ tasks }: AssistantState) =>
  Object.values(tasks).some((task) => task.kind === 'conversation' && isRunning(task));

/** The tasks that the AI runs for the member. */
export function tasks(core: Core, { refresh, refreshNotifications }: Conversation) {
  const { patch, call, post, recordTask } = core;

  /** Asks for the state of every open task, one after the other. */
  async function pollTasks(): Promise<void> {
    let ended = false;
    let failure: string | undefined;
    for (const task of Object.values(core.state.tasks).filter(({ status }) => OPEN.includes(status))) {
      const answer = await call<AssistantTaskRow>('GET', `/tasks/${task.id}`);
      if (answer.stale) return;
      if (answer.ok && answer.data) {
        recordTask(answer.data, placeOf(task));
        const { status } = answer.data;
        if (status !== task.status && ENDED.includes(status)) ended = true;
        await use({ ...task, ...answer.data });
      } else if (GONE.includes(answer.status)) {
        // Reports the failure only once.
        if (task.status !== 'failed') patch({ error: answer.error });
        recordTask({ ...task, status: 'failed', result: {}, error: answer.error }, placeOf(task));
      } else {
        failure = answer.error;
      }
    }
    core.noteLoad('tasks', failure);
    if (ended) await refreshNotifications();
  }

  async function use({ kind, status, result, circleId, version, targetId }: AssistantTask) {
    if (kind === 'conversation' && (status === 'completed' || status === 'superseded')) await refresh();
    const { circle, suggestions } = core.state;
    const fits = circle?.id === circleId && circle?.version === version;
    if (status === 'completed' && targetId && result?.text && fits) {
      patch({ suggestions: { ...suggestions, [targetId]: result.text } });
    }
  }

  async function retryTask(taskId: number): Promise<AssistantResult<AssistantTaskRow>> {
    const task = core.state.tasks[taskId];
    const answer = await post<AssistantTaskRow>(`retry:${taskId}`, `/tasks/${taskId}/retry`, {});
    if (answer.ok) recordTask(answer.data, placeOf(task));
    return answer;
  }

  return { pollTasks, retryTask };
}
