/*
 * Prepares usage records for display. Pages are merged by `withRecords` and split by task in
 * `groupsOf`; `creditsOf` then turns a task's records into a text key with a rounded sum. The
 * functions keep no state and leave the given arrays unchanged.
 */
import { dayText, twoDigits } from '../shell/commonUtils/dayText';
import type { AssistantUsageRecord } from '../store/records/assistant';

/** The records of one task, newest first. */
export interface UsageGroup {
  task?: number;
  kind?: AssistantUsageRecord['kind'];
  records: AssistantUsageRecord[];
}

/** Adds a page of records. Skips records without an id and duplicates. */
export function withRecords(
  known: AssistantUsageRecord[],
  further: AssistantUsageRecord[],
): AssistantUsageRecord[] {
  const ids = new Set<number>();
  // Known records come first and win over later copies: ids 5, 4 and then 4, 3 give 5, 4, 3.
  return [...known, ...further].filter((record) => {
    const id = record?.id;
    const isNew = Number.isSafeInteger(id) && !ids.has(id);
    ids.add(id);
    return isNew;
  });
}

/**
 * Groups keep the order in which their tasks first appear, so input that is newest first stays so.
 * Records whose task is undefined share one group, and `kind` comes from a group's first record.
 */
export function groupsOf(records: AssistantUsageRecord[]): UsageGroup[] {
  const groups = new Map<unknown, UsageGroup>();
  for (const record of records) {
    const { ai_assistant_task_id: task, kind } = record;
    const group = groups.get(task) ?? { task, kind, records: [] };
    group.records.push(record);
    groups.set(task, group);
  }
  return [...groups.values()];
}

const isCounted = (credits: unknown): credits is number =>
  Number.isFinite(credits) && (credits as number) >= 0;

/** Whether the costs are still unknown. */
export const isUsagePending = ({ credits, details }: AssistantUsageRecord): boolean =>
  !Number.isFinite(credits) &&
  (details?.usage_status === 'reported' || details?.usage_status === 'unknown') &&
  details.status !== 'failed';

/** Rounds to three decimals. */
export const formatCredits = (credits: number): string => String(Number(credits.toFixed(3)));

type Text = [key: string, params?: { count: string }];

/** Returns the key and values of the text about a task's costs. */
export function creditsOf(records: AssistantUsageRecord[], consumption: string): Text {
  // Leaves out null, NaN and negative amounts. A negative one isn't pending either, so alone it
  // ends as no charge.
  const counted = records.map(({ credits }) => credits).filter(isCounted);
  const count = formatCredits(counted.reduce((sum, credits) => sum + credits, 0));
  // Pending calls go first, because a sum such as 1.25 isn't final while another call's cost is
  // open.
  if (records.some(isUsagePending)) return counted.length ? ['usage_partial', { count }] : ['usage_unknown'];
  return counted.length ? [consumption, { count }] : ['usage_no_charge'];
}

export function formatUsageTime(text?: string): string {
  const date = new Date(text ?? '');
  if (Number.isNaN(date.getTime())) return '—';
  return `${dayText(date)} ${twoDigits(date.getHours())}:${twoDigits(date.getMinutes())}`;
}
