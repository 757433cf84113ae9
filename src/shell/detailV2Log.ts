import { appConstants } from '../appConstants';
import { storage } from '../platform/storage';
import { dayText, twoDigits } from './commonUtils/dayText';

/** A request for one part of a detail page. */
export interface DetailV2LogEntry {
  ts: string;
  ts_ms: number;
  source?: string | null;
  resource?: string | null;
  kind?: string;
  id?: string | null;
  /** Only the path and query. */
  url?: string;
  ok?: boolean;
  /** 0 if no answer came. */
  status?: number;
  latency_ms?: number;
  cacheAge?: string | null;
  cacheStatus?: string | null;
  note?: string | null;
  /** Set if no request was sent. */
  skipped?: boolean;
}

const { DETAIL_V2_LOG_PERSIST_KEY, DETAIL_V2_LOG_RING_SIZE, DETAIL_V2_LOG_PERSIST_SIZE } = appConstants;
const SAVE_AFTER = 400;

let ring: DetailV2LogEntry[] = [];
let saving: ReturnType<typeof setTimeout> | undefined;

export function pushDetailV2Log(entry: Partial<DetailV2LogEntry>): DetailV2LogEntry {
  const now = new Date();
  const stamped = { ts: formatLocalTs(now), ts_ms: now.getTime(), ...entry };
  ring = [...ring, stamped].slice(-DETAIL_V2_LOG_RING_SIZE);
  if (!saving)
    saving = setTimeout(() => {
      saving = undefined;
      const newest = JSON.stringify(ring.slice(-DETAIL_V2_LOG_PERSIST_SIZE));
      storage.set(DETAIL_V2_LOG_PERSIST_KEY, newest).catch(() => {});
    }, SAVE_AFTER);
  return stamped;
}

export const getDetailV2Logs = () => [...ring];

export const getDetailV2LogsJson = (pretty = true) => JSON.stringify(ring, null, pretty ? 2 : undefined);

/** Adds the log that an earlier run of the app has stored. */
export async function hydrateDetailV2Logs(): Promise<DetailV2LogEntry[]> {
  if (!ring.length) {
    try {
      const saved = JSON.parse((await storage.get(DETAIL_V2_LOG_PERSIST_KEY)) ?? 'null');
      // Entries that were added while the storage was being read are newer.
      if (Array.isArray(saved)) ring = [...saved, ...ring].slice(-DETAIL_V2_LOG_RING_SIZE);
    } catch {
      // An unreadable log is ignored.
    }
  }
  return getDetailV2Logs();
}

export function clearDetailV2Logs() {
  ring = [];
  clearTimeout(saving);
  saving = undefined;
  storage.remove(DETAIL_V2_LOG_PERSIST_KEY).catch(() => {});
}

/** Returns the local time with its offset, such as 2024-06-10 14:03:05 GMT+08:00. */
export function formatLocalTs(time: Date | number | string = new Date()): string {
  const date = new Date(time);
  if (Number.isNaN(date.getTime())) return String(time);
  const east = -date.getTimezoneOffset();
  const offset = `${twoDigits(Math.floor(Math.abs(east) / 60))}:${twoDigits(Math.abs(east) % 60)}`;
  const clock = `${twoDigits(date.getHours())}:${twoDigits(date.getMinutes())}:${twoDigits(date.getSeconds())}`;
  return `${dayText(date)} ${clock} GMT${east < 0 ? '-' : '+'}${offset}`;
}
