/*
 * Turns progress records from live events or from a stored conversation into one checked shape,
 * and derives the short lines shown while a run works. Both readers end in the same payload check
 * and the same conversion; the stored one first rebuilds the live payload from its flat record.
 * The step-back test and the activity line work on converted progress only. Codes, intents and
 * resources are looked up in tables, and an unknown display code gets a generic text instead of a
 * refusal.
 */
import type { AgentIntent, ProgressPayload, ProgressPhase, SearchLog } from '../store/records/groupAgent';
import type { AgentProgress } from './types';
import { type Fields, hasExactly, isOneOf, isRecord, isTextOf, isTime, isWhole } from './values';

/**
 * Both tool phases share a rank because a run with several searches alternates between them:
 * request 1 completed may be followed by request 2 started. isProgressRegression orders them by
 * step and request index instead.
 */
const ORDER: Record<ProgressPhase, number> = {
  started: 0,
  intent_resolving: 1,
  intent_resolved: 2,
  tool_started: 3,
  tool_completed: 3,
  composing: 4,
};
const PHASES = Object.keys(ORDER) as ProgressPhase[];

/**
 * The keys double as the list of intents that isPayload accepts. An intent without a resource
 * gives visibleActivityText no fallback for what is being searched.
 */
const INTENTS: Record<AgentIntent, { name: string; resource?: string }> = {
  people_search: { name: '找人', resource: '公开成员' },
  opportunity_search: { name: '找创业机会', resource: '创业机会' },
  project_partnership_search: { name: '找合作项目', resource: '合作项目' },
  community_search: { name: '找社群', resource: '公开社群' },
  startup_digest: { name: '查阅创业内容', resource: '创业内容' },
  platform_help: { name: '了解平台', resource: '平台帮助' },
  profile_update: { name: '更新资料' },
  conversation: { name: '普通聊天' },
  clarification: { name: '确认需求' },
};

const CODES: Record<string, { text: string; resource?: string }> = {
  starting: { text: '正在准备…' },
  resolving_intent: { text: '正在理解你的需求…' },
  intent_ready: { text: '已理解需求，正在准备…' },
  searching_public_people: { text: '正在查询公开成员…', resource: '公开成员' },
  searching_public_opportunities: { text: '正在查询公开机会…', resource: '公开机会' },
  searching_public_communities: { text: '正在查询公开社群…', resource: '公开社群' },
  searching_startup_content: { text: '正在查询公开内容…', resource: '创业内容' },
  searching_platform_help: { text: '正在查询平台帮助…', resource: '平台帮助' },
  search_step_complete: { text: '已完成一轮查询，正在整理…' },
  composing_reply: { text: '正在整理回复…' },
};

const RESOURCES: Record<string, string> = {
  users: '公开成员',
  ideas: '创业机会',
  projects: '合作项目',
  groups: '公开社群',
  'group-members': '社群成员',
  blog: '博客文章',
  weekly: '博客周报',
  faqs: '平台帮助',
};

/**
 * Looks at own keys only; otherwise a received code such as 'constructor' would find a member
 * inherited from Object.prototype. A null or empty key finds nothing.
 */
const at = <Value>(table: Record<string, Value>, key: string | null | undefined): Value | undefined =>
  key && Object.hasOwn(table, key) ? table[key] : undefined;

/**
 * The keys that live payloads and stored records have in common. Both key lists are built on this
 * one and adaptLatestProgress copies by it, so a key added here becomes required in both.
 */
const FIELDS = [
  'phase',
  'intent',
  'display_code',
  'routing_snapshot_hash',
  'plan_id',
  'plan_step_id',
  'request_index',
  'elapsed_ms',
  'step_result_count',
  'aggregate_result_count',
];
const PAYLOAD = ['progress_schema_version', ...FIELDS];
const STORED = ['schema_version', 'deep_attempt_id', 'deep_attempt_number', 'seq', 'occurred_at', ...FIELDS];

const isNullOr = (value: unknown, valid: (value: unknown) => boolean) => value === null || valid(value);

function isPayload(value: unknown): value is ProgressPayload {
  if (!hasExactly(value, PAYLOAD) || value.progress_schema_version !== 1) return false;
  const { phase, intent, display_code, routing_snapshot_hash: hash, elapsed_ms } = value;
  const { plan_id, plan_step_id, request_index, step_result_count, aggregate_result_count } = value;
  const step = [plan_id, plan_step_id, request_index];
  const counts = [step_result_count, aggregate_result_count];
  const isTool = phase === 'tool_started' || phase === 'tool_completed';
  const isEarly = phase === 'started' || phase === 'intent_resolving';
  // Which fields may be null depends on the phase. Intent and hash are required from
  // intent_resolved on, plan, step and request index exactly in the tool phases, and the counts
  // exactly in tool_completed. The display code is only checked as text, so a new code passes and
  // is shown with the generic line.
  return (
    isOneOf(phase, PHASES) &&
    isNullOr(intent, (name) => isOneOf(name, Object.keys(INTENTS))) &&
    isTextOf(display_code, 64) &&
    isNullOr(hash, (text) => typeof text === 'string' && /^sha256:[0-9a-f]{64}$/.test(text)) &&
    isWhole(elapsed_ms, 0, 600_000) &&
    (isEarly || (intent !== null && hash !== null)) &&
    (isTool
      ? isTextOf(plan_id, 64) && isTextOf(plan_step_id, 64) && isWhole(request_index, 1)
      : step.every((item) => item === null)) &&
    counts.every((count) => (phase === 'tool_completed' ? isWhole(count, 0, 500) : count === null))
  );
}

export const genericProgressText = () => '正在处理…';

/**
 * The count is compared with null rather than tested for truth, so a search without results still
 * reads 已汇总 0 条公开结果.
 */
function statusText({ display_code: code, aggregate_result_count: count }: ProgressPayload): string {
  if (count !== null && code === 'composing_reply') return `已汇总 ${count} 条公开结果，正在整理回复…`;
  if (count !== null && code === 'search_step_complete') return `已汇总 ${count} 条公开结果，继续整理…`;
  return at(CODES, code)?.text ?? genericProgressText();
}

/**
 * Expects input that has passed isPayload and isEnvelope, since the cast hides the unknown types
 * of the envelope. An unknown code becomes null here, while its text has already fallen back to
 * the generic one.
 */
const adapted = (payload: ProgressPayload, { deep_attempt_id, deep_attempt_number, ...envelope }: Fields) =>
  ({
    schemaVersion: 1,
    deepAttemptId: deep_attempt_id,
    deepAttemptNumber: deep_attempt_number,
    seq: envelope.seq,
    phase: payload.phase,
    intent: payload.intent,
    displayCode: at(CODES, payload.display_code) ? payload.display_code : null,
    text: statusText(payload),
    routingSnapshotHash: payload.routing_snapshot_hash,
    planId: payload.plan_id,
    planStepId: payload.plan_step_id,
    requestIndex: payload.request_index,
    elapsedMs: payload.elapsed_ms,
    stepResultCount: payload.step_result_count,
    aggregateResultCount: payload.aggregate_result_count,
    occurredAt: (typeof envelope.occurred_at === 'string' && envelope.occurred_at) || null,
  }) as AgentProgress;

/**
 * Attempt numbers and seq start at 1. A stored record is its own envelope, so both readers use
 * this check.
 */
const isEnvelope = ({ deep_attempt_id, deep_attempt_number, seq }: Fields) =>
  isTextOf(deep_attempt_id, 128) && isWhole(deep_attempt_number, 1) && isWhole(seq, 1);

/** Reads the progress of a live event; null if anything in it is invalid. */
export function adaptLiveProgress(envelope: unknown, payload: unknown): AgentProgress | null {
  // The type checks come first because the hash comparison reads from both values. In the early
  // phases both hashes may be null and then match, but an envelope without the key holds undefined
  // and is refused.
  const fits =
    isRecord(envelope) &&
    isPayload(payload) &&
    isEnvelope(envelope) &&
    envelope.routing_snapshot_hash === payload.routing_snapshot_hash;
  return fits ? adapted(payload, envelope) : null;
}

/** Reads a progress record that is stored in a conversation; null if anything in it is invalid. */
export function adaptLatestProgress(
  record: unknown,
  { lastSeq }: { lastSeq: unknown },
): AgentProgress | null {
  if (!hasExactly(record, STORED) || record.schema_version !== 1 || !isEnvelope(record)) return null;
  // A record can't be ahead of its run: with lastSeq 2, seq 2 passes and seq 3 is refused. A
  // lastSeq that isn't a safe integer refuses the record as well.
  if (!Number.isSafeInteger(lastSeq) || (record.seq as number) > (lastSeq as number)) return null;
  // Stored records name their version key differently. It has been checked above, so the live name
  // is put in here to let isPayload run unchanged.
  const fields = Object.fromEntries(FIELDS.map((key) => [key, record[key]]));
  const payload = { progress_schema_version: 1, ...fields };
  return isTime(record.occurred_at) && isPayload(payload) ? adapted(payload, record) : null;
}

/** Whether the new progress is behind the last one of the same attempt. */
export function isProgressRegression(last?: AgentProgress | null, next?: AgentProgress | null): boolean {
  if (!last || !next || last.deepAttemptNumber !== next.deepAttemptNumber) return false;
  if (ORDER[next.phase] < ORDER[last.phase]) return true;
  // From here on the new phase ranks the same or later. Request indexes are compared only within
  // one plan step, and they are null outside the tool phases.
  const isSameStep = last.planId === next.planId && last.planStepId === next.planStepId;
  if (!isSameStep || last.requestIndex === null || next.requestIndex === null) return false;
  const isRestart = last.phase === 'tool_completed' && next.phase === 'tool_started';
  // After request 1 has completed, started for request 1 is a step back, while started for request
  // 2 is the next search.
  return next.requestIndex < last.requestIndex || (next.requestIndex === last.requestIndex && isRestart);
}

/** A line about what a run has understood or searches for; null if there is nothing to say. */
export function visibleActivityText(
  progress: AgentProgress | null | undefined,
  searchLogs: readonly SearchLog[] = [],
  runId: string | null = null,
): string | null {
  if (!progress) return null;
  const { phase, intent, planStepId, requestIndex, displayCode } = progress;
  if (phase === 'intent_resolved') return `本轮理解为：${at(INTENTS, intent)?.name ?? '处理你的需求'}`;
  if (phase !== 'tool_started' && phase !== 'tool_completed') return null;
  // A log belongs to one request of one step, so its id must be put together from the same three
  // parts in this order.
  const id = `${runId}:${planStepId}:${requestIndex}`;
  const log = searchLogs.find(({ search_id }) => search_id === id);
  // The log names the most specific resource, then the display code, then the intent. For
  // search_step_complete, which has no resource, a people_search without a log still yields 公开成员.
  const what =
    at(RESOURCES, log?.resource) ?? at(CODES, displayCode)?.resource ?? at(INTENTS, intent)?.resource;
  if (!what) return null;
  const query = log ? queryText(log) : '';
  const line = phase === 'tool_started' ? `正在查询${what}` : `已完成${what}查询`;
  return query ? `${line}：${query}` : line;
}

/**
 * A weekly search without keywords is described by what it covers. Otherwise a leading "q =" is
 * cut off, and if nothing remains the caller shows the line without a colon.
 */
const queryText = ({ resource, query }: SearchLog) =>
  resource === 'weekly' && query === '（无关键词）'
    ? 'Kinmora博客 · 近 7 日文章'
    : query.trim().replace(/^q\s*=\s*/i, '');
