import { normalizeSuggestedReplies } from '../../agent/displayText';
import { isRecord } from '../../agent/values';
import { type AttachmentView, attachmentsView } from '../../shell/attachments/views';
import type { AssistantMessageId, AssistantMessageRow, HistoryCursor } from '../../store/records/assistant';
import type { SuggestedReply } from '../../store/records/groupAgent';

export interface AssistantMessage extends Omit<AssistantMessageRow, 'attachments' | 'suggested_replies'> {
  attachments: AttachmentView[];
  suggestedReplies: SuggestedReply[];
}

export interface AssistantMessagePage {
  messages: AssistantMessage[];
  /** Ids of withdrawn messages. */
  removed: number[];
  /** The start of the next older page. */
  next: HistoryCursor | null;
}

const RELAYED = /^relayed:([1-9]\d{0,18})$/;
const CURSOR = /^t1\.\d{1,16}\.\d{6}\.[01]\.[1-9]\d{0,18}$/;
const SORT_KEY = /^\d{20}\.\d{6}\.[01]\.\d{20}$/;
const ROLES: unknown[] = ['user', 'assistant', 'member'];

export const historyId = (value: unknown): value is AssistantMessageId =>
  Number.isSafeInteger(value) || (typeof value === 'string' && RELAYED.test(value));

/** Returns a valid cursor unchanged, otherwise null. */
export const historyCursor = (value: unknown): HistoryCursor | null =>
  (Number.isSafeInteger(value) && (value as number) >= 0) || (typeof value === 'string' && CURSOR.test(value))
    ? (value as HistoryCursor)
    : null;

const isMessage = (value: unknown) =>
  isRecord(value) && historyId(value.id) && typeof value.body === 'string' && ROLES.includes(value.role);

function messageView(row: AssistantMessageRow): AssistantMessage {
  const { attachments, suggested_replies: replies, ...message } = row;
  return {
    ...message,
    attachments: attachmentsView(attachments),
    suggestedReplies: row.role === 'assistant' ? normalizeSuggestedReplies(replies) : [],
  };
}

export function messagePage(raw: unknown): AssistantMessagePage | null {
  if (!isRecord(raw) || !Array.isArray(raw.messages)) return null;
  const removed = Array.isArray(raw.removed_message_ids) ? raw.removed_message_ids : [];
  return {
    messages: raw.messages.filter(isMessage).map(messageView),
    removed: removed.filter(Number.isSafeInteger),
    next: historyCursor(raw.next_before),
  };
}

/** Returns the values to sort by: the time, then own messages before relayed ones, then the number. */
function placeOf({ id, created_at: time = '' }: AssistantMessage): number[] {
  const relayed = typeof id === 'string';
  return [Date.parse(time) || 0, Number(relayed), Number(relayed ? RELAYED.exec(id)?.[1] : id)];
}

function compare(a: AssistantMessage, b: AssistantMessage): number {
  const [one = '', other = ''] = [a.sort_key, b.sort_key];
  if (one !== other && SORT_KEY.test(one) && SORT_KEY.test(other)) return one < other ? -1 : 1;
  const place = placeOf(b);
  return placeOf(a).reduce((result, value, index) => result || value - place[index]!, 0);
}

/**
 * Merges both lists, oldest first. A newer copy of a message replaces the older one. Unchanged messages stay the same
 * object, so that their rows aren't redrawn at every poll.
 */
export function mergeMessages(
  existing: AssistantMessage[],
  incoming: AssistantMessage[],
): AssistantMessage[] {
  const known = new Map(existing.map((message) => [message.id, message]));
  const news = incoming.filter(
    (message) => JSON.stringify(known.get(message.id)) !== JSON.stringify(message),
  );
  if (!news.length) return existing;
  for (const message of news) known.set(message.id, message);
  return [...known.values()].sort(compare);
}

/** Returns the highest id among the seen messages. Relayed messages don't count. */
export function readCursor(ids: unknown): number | null {
  const own = Array.isArray(ids) ? ids.filter((id): id is number => Number.isSafeInteger(id) && id > 0) : [];
  return own.length ? Math.max(...own) : null;
}
