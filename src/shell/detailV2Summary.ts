/*
 * Turns the log of detail requests into counts, rates and latencies, and these into lines of text.
 * The summary takes a given list or else the stored log, and asks `classifyCdnCache` about each
 * static request that was made. A figure without any data is null rather than 0, which the
 * formatter shows as a dash.
 */
import { type DetailV2LogEntry, getDetailV2Logs } from './detailV2Log';

export interface DetailV2LogSummary {
  total: number;
  ok: number;
  fail: number;
  ok_rate: number | null;
  by_kind: Record<'static' | 'context' | 'legacy' | 'other', number>;
  by_source: Record<'selftest' | 'user' | 'other', number>;
  latency_ms: {
    count: number;
    avg: number | null;
    p50: number | null;
    p95: number | null;
    max: number | null;
  };
  cdn_static: {
    total: number;
    hit: number;
    miss: number;
    unknown: number;
    /**
     * With 3 hits, 1 miss and 4 unknown, this is 3 / 4 = 0.75, while `hit_rate_all` is 3 / 8 =
     * 0.375.
     */
    hit_rate_known: number | null;
    hit_rate_all: number | null;
  };
}

const share = (part: number, whole: number) => (whole ? part / whole : null);

export function summarizeDetailV2Logs(list?: DetailV2LogEntry[]): DetailV2LogSummary {
  const entries = Array.isArray(list) ? list : getDetailV2Logs();
  // Skipped entries count in the total, the kinds and the sources, but not as failures, latencies
  // or CDN verdicts.
  const made = entries.filter((entry) => !entry.skipped);
  const countOf = (key: 'kind' | 'source', value: string) =>
    entries.filter((entry) => entry[key] === value).length;
  const kinds = {
    static: countOf('kind', 'static'),
    context: countOf('kind', 'context'),
    legacy: countOf('kind', 'legacy'),
  };
  const sources = { selftest: countOf('source', 'selftest'), user: countOf('source', 'user') };
  const ok = entries.filter((entry) => entry.ok === true).length;

  const latencies = made
    .map((entry) => entry.latency_ms)
    .filter((latency): latency is number => typeof latency === 'number' && Number.isFinite(latency))
    .sort((a, b) => a - b);
  const count = latencies.length;
  // Takes the value at the nearest rank, without interpolation. Of 4 latencies, p50 is the 2nd and
  // p95 the 4th, since 3.8 is rounded up. An empty list leads to index -1, and so to null.
  const percentile = (p: number) =>
    latencies[Math.min(count, Math.max(1, Math.ceil((p / 100) * count))) - 1] ?? null;

  const verdicts = made.filter((entry) => entry.kind === 'static').map(classifyCdnCache);
  const hit = verdicts.filter((verdict) => verdict === 'hit').length;
  const miss = verdicts.filter((verdict) => verdict === 'miss').length;

  return {
    total: entries.length,
    ok,
    fail: made.filter((entry) => entry.ok !== true).length,
    ok_rate: share(ok, entries.length),
    by_kind: { ...kinds, other: entries.length - kinds.static - kinds.context - kinds.legacy },
    by_source: { ...sources, other: entries.length - sources.selftest - sources.user },
    latency_ms: {
      count,
      avg: count ? Math.round(latencies.reduce((sum, latency) => sum + latency, 0) / count) : null,
      p50: percentile(50),
      p95: percentile(95),
      max: latencies[count - 1] ?? null,
    },
    cdn_static: {
      total: verdicts.length,
      hit,
      miss,
      unknown: verdicts.length - hit - miss,
      hit_rate_known: share(hit, hit + miss),
      hit_rate_all: share(hit, verdicts.length),
    },
  };
}

/**
 * Reads from the headers whether the CDN had the answer in its cache. Some CDNs only send the age of the copy.
 */
export function classifyCdnCache({
  cacheStatus,
  cacheAge,
}: Partial<DetailV2LogEntry>): 'hit' | 'miss' | 'unknown' {
  const status = cacheStatus ?? '';
  // Checked before the hits, so a status with both words, such as "HIT, MISS", is a miss.
  if (/\b(MISS|EXPIRED)\b/i.test(status)) return 'miss';
  // `REFRESH_HIT` needs its own alternative: an underscore belongs to the word, so `\bHIT` doesn't
  // match after it.
  if (/\b(HIT|REFRESH_HIT)\b/i.test(status)) return 'hit';
  const age = Number.parseInt(cacheAge ?? '', 10);
  // An age of 0 counts as a hit only together with some status. Without a readable age, `age` is
  // NaN, both comparisons fail and the verdict is unknown.
  return age > 0 || (age === 0 && status) ? 'hit' : 'unknown';
}

export function formatDetailV2StatsLines(summary?: DetailV2LogSummary | null): string[] {
  if (!summary?.total) return ['暂无日志'];
  const { by_kind: kind, by_source: source, latency_ms: latency, cdn_static: cdn } = summary;
  const ms = (value: number | null) => (value === null ? '—' : `${value}ms`);
  return [
    `条数 ${summary.total} · 成功 ${summary.ok} · 失败 ${summary.fail} · 成功率 ${rate(summary.ok_rate)}`,
    `类型 static ${kind.static} / context ${kind.context} / legacy ${kind.legacy}`,
    `来源 自测 ${source.selftest} / 用户 ${source.user}`,
    `延迟 avg ${ms(latency.avg)} · p50 ${ms(latency.p50)} · p95 ${ms(latency.p95)} · max ${ms(latency.max)}`,
    `CDN static 命中 ${cdn.hit}/${cdn.total}（已知命中率 ${rate(cdn.hit_rate_known)} · 含未知 ${rate(cdn.hit_rate_all)}）`,
    `CDN miss ${cdn.miss} · 无头/未知 ${cdn.unknown}`,
  ];
}

/**
 * Keeps one decimal: 0.9567 becomes 957 / 10, shown as 95.7%.
 */
const rate = (value: number | null) =>
  value === null || Number.isNaN(value) ? '—' : `${Math.round(value * 1000) / 10}%`;
