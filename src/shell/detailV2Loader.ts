import { settings } from '../settings';
import type { Failure } from '../store/failure';
import type { DetailV2Request } from '../store/request';
import { type Answer, ask } from './ask';
import { isDetailV2Enabled } from './detailV2Gate';
import { type DetailV2LogEntry, pushDetailV2Log } from './detailV2Log';
import { member } from './member';
import { withoutNulls } from './withoutNulls';

export const DETAIL_V2_MODE = { LEGACY: 'legacy', V2: 'v2' } as const;

type Resource = DetailV2Request['resource'];
type Json = Record<string, unknown>;

export interface DetailV2Response {
  ok: boolean;
  /** 0 if no answer came. */
  status: number;
  body?: unknown;
  header: Answer<Json>['header'];
  latency_ms: number;
  error?: Failure;
}

export interface DetailV2LoadResult {
  mode: (typeof DETAIL_V2_MODE)[keyof typeof DETAIL_V2_MODE];
  reason: string;
  staticStatus?: number;
  staticData?: Json;
  contextData?: Json;
  contextStatus?: number;
  merged?: Json;
}

interface ReadOptions {
  /** What sends the request: a detail page ("user") or the diagnostics ("selftest"). */
  source?: string;
}

export async function getCurrentUserIds(): Promise<{ id?: string; number?: string }> {
  await member.ready;
  return { id: member.id || undefined, number: member.number || undefined };
}

/** Requests the public part from the CDN, without a token. */
export const fetchDetailStatic = (
  resource: Resource,
  id: number | string,
  { source = 'user' }: ReadOptions = {},
) =>
  timedGet(`${settings.cdnApi}/v2/${resource}/${encodeURIComponent(id)}/static`, false, {
    source,
    resource,
    kind: 'static',
    id: String(id),
  });

/** Requests the part for the viewer, such as whether they follow the member. */
export const fetchDetailContext = (
  resource: Resource,
  id: number | string,
  { source = 'user' }: ReadOptions = {},
) =>
  timedGet(`${settings.restApi}/v2/${resource}/${encodeURIComponent(id)}/context`, true, {
    source,
    resource,
    kind: 'context',
    id: String(id),
  });

export function buildLegacyUrl(
  resource: Resource,
  id: number | string,
  { isNumber, pid }: { isNumber?: boolean; pid?: string } = {},
): string {
  const query = [
    ...(resource === 'users' && isNumber ? ['number=true'] : []),
    ...(pid ? [`pid=${encodeURIComponent(pid)}`] : []),
  ];
  return `/${resource}/${id}${query.length ? `?${query.join('&')}` : ''}`;
}

/** Requests the whole record at once, for comparison. The token is only sent to the service. */
export function fetchDetailLegacy(path: string, { source = 'selftest' }: ReadOptions = {}) {
  const url = path.startsWith('http') ? path : settings.restApi + path;
  return timedGet(url, true, source ? { source, resource: null, kind: 'legacy', id: null } : undefined);
}

async function timedGet(
  url: string,
  withToken: boolean,
  log?: Pick<DetailV2LogEntry, 'source' | 'resource' | 'kind' | 'id'>,
): Promise<DetailV2Response> {
  const start = Date.now();
  const { ok, status, body, failure, header } = await ask('GET', url, { asGuest: !withToken });
  const latency_ms = Date.now() - start;
  withoutNulls(body);
  if (log) {
    pushDetailV2Log({
      ...log,
      url: url.replace(/^https?:\/\/[^/]+/, ''),
      ok,
      status,
      latency_ms,
      cacheAge: header('Age') ?? null,
      cacheStatus: header('X-Cache') ?? header('Via') ?? null,
      note: status ? null : (failure ?? null),
    });
  }
  return { ok, status, body, header, latency_ms, error: status ? undefined : failure };
}

const isRecord = (value: unknown): value is Json =>
  typeof value === 'object' && value !== null && !Array.isArray(value);

/** Returns the record of an answer, which may be inside `data`. */
export const unwrapData = (body: unknown): unknown =>
  isRecord(body) && Object.hasOwn(body, 'data') ? body.data : body;

/** Returns the answer's record, or nothing if it contains a web page, a list or no content. */
function recordOf(body: unknown): Json | undefined {
  const data = unwrapData(body);
  return isRecord(data) ? data : undefined;
}

/**
 * Merges the viewer's part into the public one. Fields that are missing in the viewer's part stay unchanged.
 */
export function deepMergeDetail(base: unknown, overlay: unknown): unknown {
  if (overlay === undefined || overlay === null) return base;
  if (!isRecord(base) || !isRecord(overlay)) return overlay;
  const merged: Json = { ...base };
  for (const [key, value] of Object.entries(overlay)) {
    if (value === undefined || value === null) continue;
    merged[key] = isRecord(value) && isRecord(merged[key]) ? deepMergeDetail(merged[key], value) : value;
  }
  return merged;
}

function ownerOf(resource: Resource, record: Json): string | undefined {
  const owner =
    resource === 'ideas'
      ? (record.publisher as Json | undefined)?.id
      : resource === 'projects'
        ? record.user_id
        : record.id;
  return owner === undefined || owner === null ? undefined : String(owner);
}

interface LoadRequest extends Pick<DetailV2Request, 'resource' | 'id' | 'isSelf' | 'forceLegacy'> {
  /** Called with the public part as soon as it has arrived. */
  onStatic?: (record: Json) => void;
}

/** Loads a detail page in two parts, or returns why it has to be loaded as a whole. */
export async function loadDetailV2(request: LoadRequest): Promise<DetailV2LoadResult> {
  const { resource, id, isSelf, forceLegacy, onStatic } = request;
  const legacy = (reason: string, more?: Partial<DetailV2LoadResult>): DetailV2LoadResult => ({
    mode: DETAIL_V2_MODE.LEGACY,
    reason,
    ...more,
  });

  if (forceLegacy) return legacy('force_legacy');
  if (!(await isDetailV2Enabled())) return legacy('gate_off');
  const viewer = await getCurrentUserIds();
  if (isSelf === true) return legacy('is_self_hint');
  if (resource === 'users' && String(id) === viewer.id) return legacy('viewing_self_user');
  if (resource === 'users' && String(id) === viewer.number) return legacy('viewing_self_number');

  const { ok, status: staticStatus, body } = await fetchDetailStatic(resource, id);
  const staticData = ok ? recordOf(body) : undefined;
  if (!staticData) return legacy(`static_${staticStatus}`, { staticStatus });
  const owner = ownerOf(resource, staticData);
  if (owner !== undefined && owner === viewer.id) return legacy('owner_after_static', { staticData });
  try {
    onStatic?.(staticData);
  } catch (error) {
    console.warn('The public part of a detail page cannot be shown:', error);
  }

  let contextStatus: number | undefined;
  let contextData: Json | undefined;
  if (member.token) {
    const context = await fetchDetailContext(resource, id);
    contextStatus = context.status;
    if (context.ok) contextData = recordOf(context.body);
  }
  const merged = deepMergeDetail(staticData, contextData ?? {}) as Json;
  return {
    mode: DETAIL_V2_MODE.V2,
    reason: 'ok',
    staticStatus,
    staticData,
    contextData,
    contextStatus,
    merged,
  };
}
