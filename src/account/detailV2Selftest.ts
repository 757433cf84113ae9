/*
 * Checks whether the detail services answer by loading sample records one after another and
 * collecting a row for each request. For each resource it fetches the public part, then the
 * member's own part if there is a token, and on request the whole record. `outcome` turns a
 * response into the common fields of a row, and `judge` derives the verdict from the finished
 * rows.
 */
import { settings } from '../settings';
import {
  buildLegacyUrl,
  type DetailV2Response,
  fetchDetailContext,
  fetchDetailLegacy,
  fetchDetailStatic,
} from '../shell/detailV2Loader';
import { formatLocalTs } from '../shell/detailV2Log';
import { member } from '../shell/member';

type Resource = keyof typeof settings.selfTestSamples;

/** The result of one request. */
export interface SelftestRow {
  resource: Resource;
  id: string;
  kind: 'static' | 'context' | 'legacy';
  ok: boolean;
  /** 0 if no answer came, null if no request was sent. */
  status: number | null;
  latency_ms: number;
  cacheAge?: string | null;
  cacheStatus?: string | null;
  note: string | null;
  /**
   * Set on a context row for which no request was sent because there is no token.
   */
  skipped?: boolean;
}

export interface SelftestResult {
  at: string;
  includeLegacy: boolean;
  hasToken: boolean;
  verdict: 'green' | 'yellow' | 'red';
  rows: SelftestRow[];
}

/**
 * Passed along with each request to tell the loader where it comes from.
 */
const source = 'selftest';

/** Loads one public record of each kind in the way of the fast detail pages, and rates the result. */
export async function runDetailV2Selftest({ includeLegacy = false } = {}): Promise<SelftestResult> {
  const hasToken = member.token !== '';
  const rows: SelftestRow[] = [];
  for (const resource of ['ideas', 'users', 'projects'] as const) {
    const id = settings.selfTestSamples[resource];
    const sample = { resource, id };
    const open = await fetchDetailStatic(resource, id, { source });
    rows.push({
      ...sample,
      kind: 'static',
      ...outcome(open),
      cacheAge: open.header('Age') ?? null,
      cacheStatus: open.header('X-Cache') ?? open.header('Via') ?? null,
    });

    // Without a token the row is still added, with `ok` true, so guests aren't rated worse for a
    // request that was never sent.
    const own = { ...sample, kind: 'context', cacheAge: null, cacheStatus: null } as const;
    rows.push(
      hasToken
        ? { ...own, ...outcome(await fetchDetailContext(resource, id, { source })) }
        : { ...own, ok: true, status: null, latency_ms: 0, note: 'no_token_skip', skipped: true },
    );

    if (includeLegacy) {
      const whole = await fetchDetailLegacy(buildLegacyUrl(resource, id), { source });
      // Replaces the note from `outcome`, because it comes after the spread. The row still shows a
      // failure through `ok` and `status`.
      const note = `legacy_may_count_view; base=${settings.restApi}`;
      rows.push({ ...sample, kind: 'legacy', ...outcome(whole), note });
    }
  }
  return { at: formatLocalTs(), includeLegacy, hasToken, verdict: judge(rows), rows };
}

const outcome = ({ ok, status, latency_ms, error }: DetailV2Response) => ({
  ok,
  status,
  latency_ms,
  note: error ?? null,
});

function judge(rows: SelftestRow[]): SelftestResult['verdict'] {
  // Legacy rows are in neither test, so whole records never affect the verdict.
  const open = rows.filter((row) => row.kind === 'static');
  // A 401 also proves that the service can be reached.
  const reached = rows.every((row) => row.kind !== 'context' || row.ok || row.status === 401);
  if (reached && open.every((row) => row.ok)) return 'green';
  // With one of three public records missing the result is yellow, with all three missing red. A
  // failing context service alone also gives yellow.
  return open.some((row) => row.ok) ? 'yellow' : 'red';
}
