/*
 * Turns each operation of the agent into an HTTP request and its answer into a uniform result.
 * Everything but the identity goes through `call`, which waits for the stored sign-in, refuses
 * guests, unwraps the body and derives an error code. Reads take the way through `read`, which may
 * call twice, while writes use `call` directly and are sent once. The function that sends the
 * requests can be replaced, as the tests do.
 */
import { ask } from '../shell/ask';
import { member } from '../shell/member';
import type {
  DrinkSessionRequest,
  ExecutionMode,
  SearchConfirmationRequest,
} from '../store/records/groupAgent';
import type { GroupAgentApiResult } from './types';
import { isRecord } from './values';

/**
 * Applies to each attempt, so a read that is repeated can wait up to twice as long.
 */
const PATIENCE = 12_000;
/**
 * Failures that may pass by themselves. The 0 means that no answer came at all. A status that
 * isn't listed, such as 404 or 500, is final.
 */
const PASSING = [0, 408, 502, 503, 504];

type Method = 'GET' | 'POST' | 'PUT' | 'DELETE';

/**
 * Says which conversation is meant. `getConversation` uses all fields, `startEpisode` only
 * `bucket` and `executionMode`.
 */
export interface ConversationScope {
  bucket?: 'admin';
  executionMode?: ExecutionMode;
  historyScope?: 'legacy';
  spaceId?: string | null;
  visitId?: string | null;
}

/** The requests of the agent and its café. They never throw: each returns a result, also for a failure. */
export function createGroupAgentApi(request = ask) {
  async function call(method: Method, path: string, data?: object): Promise<GroupAgentApiResult> {
    // Before this resolves the token may not have been read yet, and a signed-in member would be
    // refused as a guest.
    await member.ready;
    if (!member.token) return notSignedIn;
    // Nothing is caught here. A lost connection becomes a result only because `request` resolves
    // with status 0 instead of rejecting.
    const { status, body } = await request<object>(method, path, { data, timeout: PATIENCE });
    const content = unwrap(body);
    // Some successful answers have no body.
    if (status >= 200 && status <= 299)
      return { ok: true, status, data: content, errorCode: null, retryable: false };
    const errorCode = errorCodeOf(content, status);
    // For a write this is only a hint to the caller, since nothing here sends it again.
    return { ok: false, status, data: content, errorCode, retryable: PASSING.includes(status) };
  }

  /** Reading is safe to repeat, so it is tried again once after a temporary failure. */
  async function read(path: string) {
    const answer = await call('GET', path);
    return answer.retryable ? call('GET', path) : answer;
  }

  return {
    /** Identifies who is signed in; empty for a guest. */
    async getAccountIdentity() {
      await member.ready;
      // The token serves as the identity while there is no id.
      return member.id || member.token;
    },

    getCapabilities: () => read(`${AGENT}/client_capabilities?${SURFACE}`),
    getConversation: (scope?: ConversationScope) => read(`${AGENT}/conversation?${scopeQuery(scope)}`),
    // The mode travels in the body here, whereas `getConversation` puts it into the query. Without
    // a mode the body is an empty object.
    startEpisode: ({ bucket, executionMode }: ConversationScope = {}) =>
      call(
        'POST',
        `${AGENT}/conversation/episodes?${bucket === 'admin' ? 'bucket=admin&' : ''}${SURFACE}`,
        executionMode ? { execution_schema_version: 1, execution_mode: executionMode } : {},
      ),
    getRun: (runId: string) => read(`${AGENT}/runs/${encode(runId)}?${SURFACE}`),
    setMessageReaction(runId: string, spanId: string, score: number | null) {
      const path = `${AGENT}/runs/${encode(runId)}/reactions/${encode(spanId)}`;
      // Compares with null, so a score of 0 is stored and doesn't remove the reaction.
      return score === null ? call('DELETE', path) : call('PUT', path, { score });
    },

    getChatAccess: () => read('/micro/cafe_host/chat_access'),
    // Isn't repeated after a failure: the server may have started the session although its answer
    // was lost.
    startDrinkSession: (body: DrinkSessionRequest) => call('POST', '/micro/cafe_host/drink_sessions', body),
    confirmPendingSearch: (body: SearchConfirmationRequest) =>
      call('POST', '/micro/cafe_host/search_confirmations', body),

    authorizeArtifact: (artifactId: string, body: object) =>
      call('POST', `${AGENT}/artifacts/${encode(artifactId)}/authorize?${SURFACE}`, body),
    reportInviteCopied: (body: object) => call('POST', `${AGENT}/telemetry?${SURFACE}`, body),
    requestAdminReferral: (body: object) => call('POST', '/users/group_agent_admin_notify', body),

    listReferralSelfTestScenarios: () => read(`${AGENT}/referral_self_test_scenarios`),
    createReferralSelfTest: (scenarioId: string) =>
      call('POST', `${AGENT}/referral_self_tests`, { scenario_id: scenarioId }),
    getReferralSelfTestStatus: (runId: string) => read(`${AGENT}/referral_self_tests/${encode(runId)}`),
    deleteReferralSelfTest: (runId: string) =>
      call('DELETE', `${AGENT}/referral_self_tests/${encode(runId)}`),
  };
}

/**
 * Derived from the function, so a new operation becomes part of the type without a second
 * declaration.
 */
export type GroupAgentApi = ReturnType<typeof createGroupAgentApi>;

const AGENT = '/micro/group_agent';
const SURFACE = 'surface=android_app';
const encode = encodeURIComponent;

/**
 * All refusals return this same object, so callers mustn't change it.
 */
const notSignedIn: GroupAgentApiResult = {
  ok: false,
  status: 401,
  data: null,
  errorCode: 'not_logged_in',
  retryable: false,
};

/**
 * Joins the parts in a fixed order and drops those that are unset. For example, `{ spaceId: 'a b'
 * }` gives `surface=android_app&space_id=a%20b`. A space or visit that is null is left out like an
 * undefined one.
 */
function scopeQuery({ bucket, executionMode, historyScope, spaceId, visitId }: ConversationScope = {}) {
  const parts = [
    bucket === 'admin' && 'bucket=admin',
    SURFACE,
    executionMode && `execution_schema_version=1&execution_mode=${encode(executionMode)}`,
    historyScope === 'legacy' && 'history_scope=legacy&bucket=global',
    spaceId != null && `space_id=${encode(spaceId)}`,
    visitId != null && `visit_id=${encode(visitId)}`,
  ];
  return parts.filter(Boolean).join('&');
}

/** Takes the record out of its `data`. Capabilities and conversations may come without that wrapping. */
function unwrap(body: object | undefined): object | null {
  // With one of these keys at the top, the body is the record itself and a `data` in it is just
  // another field. A missing body becomes null.
  if (!isRecord(body) || 'enabled' in body || 'conversation_id' in body) return body ?? null;
  // Without an object in `data` the whole body is returned, which keeps an `error` or `error_code`
  // beside it readable for `errorCodeOf`.
  return typeof body.data === 'object' && body.data !== null ? body.data : body;
}

function errorCodeOf(content: object | null, status: number): string {
  if (content) {
    const { error, error_code: code } = content as { error?: unknown; error_code?: unknown };
    // Empty values are skipped: `{ error: '', error_code: 'late' }` gives `late`, and `{ error: {
    // code: 'no_cup' } }` gives `no_cup`. A body with neither gives `request_failed`, whatever the
    // status.
    return String((isRecord(error) ? error.code : error) || code || 'request_failed');
  }
  return status ? `http_${status}` : 'network_error';
}

/** The instance that the app uses. */
export const groupAgentApi = createGroupAgentApi();
