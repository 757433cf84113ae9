/*
 * Gathers search records from an event or a conversation, cleans and shortens their texts, and
 * merges them into one list keyed by search_id. Raw records go from adaptSearchLogs through
 * adaptLog, which shapes each one or drops it, and then into mergeSearchLogs. That merge also
 * takes lists that are already adapted, so it can join new searches to known ones.
 */
import type { SearchLog, SearchLogItem } from '../store/records/groupAgent';
import { sanitizeDisplayText } from './displayText';
import { type Fields, isAbsent, isRecord, isWhole } from './values';

const MOST = 100;

/** Removes credentials, since members paste all kinds of text into a search. */
const logText = (value: unknown, most = 500): string =>
  sanitizeDisplayText(value)
    .replace(/\bBearer\s+[a-z0-9._-]+/gi, 'Bearer [redacted]')
    .replace(/\beyJ[\w-]{8,}\.[\w-]{8,}\.[\w-]{8,}\b/g, '[redacted]')
    .slice(0, most);

/**
 * Anything but an array counts as empty, and entries that aren't records are dropped, so callers
 * can pass unchecked fields.
 */
const records = (value: unknown): Fields[] => (Array.isArray(value) ? value : []).filter(isRecord);

/**
 * The cut comes before blank texts are removed, so blank entries use up places: with a limit of 9,
 * a tenth text is lost even if the first is blank.
 */
const texts = (value: unknown, items: number, length: number): string[] =>
  Array.isArray(value)
    ? value
        .slice(0, items)
        .map((item) => logText(item, length))
        .filter(Boolean)
    : [];

function adaptItem(item: Fields): SearchLogItem {
  const status = item.review_status;
  return {
    id: logText(item.id, 64),
    url: logText(item.url, 512),
    name: logText(item.name, 80),
    city: logText(item.city, 64),
    industry: logText(item.industry, 64),
    role: logText(item.role, 64),
    summary: logText(item.summary, 200),
    review_status:
      status === 'eligible' || status === 'filtered' || status === 'not_applicable' ? status : 'unknown',
    review_reasons: texts(item.review_reasons, 9, 32),
  };
}

function adaptLog(raw: Fields): SearchLog | undefined {
  const id = logText(raw.search_id, 160);
  const query = logText(raw.query, 1000);
  if (!id && !query) return;
  const timestamp = logText(raw.timestamp, 80);
  const names = texts(raw.candidate_names, 20, 100);
  // A missing count becomes NaN here, and candidate_count then falls back to the number of names
  // kept. So does -1, while 12.7 becomes 12.
  const candidates = Number(raw.candidate_count);
  const page = Number(raw.page);
  // Number(null) is 0, which would read as a search without results. NaN fails isWhole below, so
  // an absent count stays null.
  const results = isAbsent(raw.result_count) ? Number.NaN : Number(raw.result_count);
  return {
    search_id: id || `search_${timestamp || 'unknown'}`,
    run_id: logText(raw.run_id, 160) || null,
    timestamp: timestamp || null,
    query,
    rank_query: logText(raw.rank_query, 1000) || null,
    match_status: logText(raw.match_status, 80) || 'unknown',
    match_reason: logText(raw.match_reason, 300),
    candidate_count:
      Number.isFinite(candidates) && candidates >= 0
        ? Math.min(Math.trunc(candidates), 10_000)
        : names.length,
    candidate_names: names,
    resource: logText(raw.resource, 32) || null,
    page: isWhole(page, 1) ? page : null,
    result_count: isWhole(results, 0) ? Math.min(results, 500) : null,
    items: (Array.isArray(raw.items) ? raw.items.slice(0, 20) : []).filter(isRecord).map(adaptItem),
    truncated: raw.truncated === true,
  };
}

/** Updates known searches in their place, adds new ones at the end and keeps the last hundred. */
export function mergeSearchLogs(known: SearchLog[], incoming: SearchLog[] = []): SearchLog[] {
  // Hands back the same array, so an empty update creates no new list.
  if (!incoming.length) return known;
  const logs = new Map(known.map((log) => [log.search_id, log]));
  // A Map keeps the position of a key that is set again, which holds an updated search in its
  // place. Fields of the incoming log win, null ones too.
  for (const log of incoming) logs.set(log.search_id, { ...logs.get(log.search_id), ...log });
  return [...logs.values()].slice(-MOST);
}

/** Collects the searches of an event or a conversation. They can be in several fields. */
export function adaptSearchLogs(value: unknown): SearchLog[] {
  if (!isRecord(value)) return [];
  const invite = isRecord(value.last_invite) ? value.last_invite : undefined;
  // The order decides which copy wins: when two sources hold the same search_id, the fields of the
  // later source replace those of the earlier.
  const sources = [
    value,
    value.payload,
    invite,
    value.recommendation_projection,
    invite?.recommendation_projection,
  ];
  const raw = sources
    .filter(isRecord)
    .flatMap((source) => [
      ...records([source.search_log, source.search_result]),
      ...records(source.search_logs),
    ]);
  // Merging into an empty list joins duplicates and applies the limit of a hundred.
  return mergeSearchLogs(
    [],
    raw.flatMap((log) => adaptLog(log) ?? []),
  );
}
