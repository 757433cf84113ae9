/*
 * Lays messages, activity steps and result cards out in one list for the history. It walks the
 * messages once and puts a run's steps after the user's message, or before the reply if no user
 * message carries that run id. Cards follow the first agent message of their run. Two sets
 * remember which runs and groups are done, so several messages of one run don't repeat them.
 */
import { visibleActivityText } from '../../../agent/progress';
import type { GroupAgentState } from '../../../agent/types';
import type { CandidateCard, ProjectResultCard, Results } from './cards';
import type { TerminalMessage } from './messages';

export type TimelineItem = { key: string } & (
  | { type: 'message'; message: TerminalMessage }
  | { type: 'activity'; text: string }
  | { type: 'candidate'; candidate: CandidateCard }
  | { type: 'project_result'; result: ProjectResultCard }
);

/** The whole conversation, oldest first: the messages, the host's steps and the results. */
export function buildConversationTimeline(
  { activityEvents, searchLogs }: Pick<GroupAgentState, 'activityEvents' | 'searchLogs'>,
  messages: readonly TerminalMessage[],
  { people, things }: Results,
): TimelineItem[] {
  const items: TimelineItem[] = [];
  const told = new Set<string>();
  // Holds the group objects themselves, so a people group and a things group of the same run are
  // tracked separately.
  const placed = new Set<unknown>();

  function addActivity(run: string | null) {
    if (!run || told.has(run)) return;
    told.add(run);
    // filter returns a new array, so the sort leaves the order in the state untouched.
    const events = activityEvents.filter(({ runId }) => runId === run).sort((a, b) => a.seq - b.seq);
    for (const event of events) {
      const text = visibleActivityText(event, searchLogs, run);
      if (text) items.push({ type: 'activity', key: `activity:${run}:${event.seq}`, text });
    }
  }
  function addPeople(group: Results['people'][number] | undefined, prefix: string) {
    if (!group || placed.has(group)) return;
    placed.add(group);
    for (const candidate of group.cards)
      items.push({ type: 'candidate', key: `${prefix}:${group.runId}:${candidate.id}`, candidate });
  }
  function addThings(group: Results['things'][number] | undefined) {
    if (!group || placed.has(group)) return;
    placed.add(group);
    for (const result of group.cards)
      items.push({ type: 'project_result', key: `project-result:${result.id}`, result });
  }

  for (const message of messages) {
    const { sender, runId } = message;
    if (sender === 'agent') addActivity(runId);
    // Suggested replies are emptied on a copy. The message passed in keeps its own.
    items.push({
      type: 'message',
      key: `message:${message.id}`,
      message: { ...message, suggestedReplies: [] },
    });
    if (sender === 'user') addActivity(runId);
    else if (runId) {
      addPeople(
        people.find((group) => group.runId === runId),
        'candidate',
      );
      addThings(things.find((group) => group.runId === runId));
    }
  }
  // Groups already placed are skipped by addPeople. Those left, for example because their run has
  // no agent message, go to the end if they allow it.
  for (const group of people) if (group.allowFallback) addPeople(group, 'candidate:fallback');
  return items;
}
