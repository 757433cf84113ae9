/*
 * Computes the agent state behind the recommendation cards: the member's copy and referral
 * actions, the arrival of a new recommendation, and the comparison of receipts with it. Nothing
 * here is mutated; a changed state is a new object. A receipt first leaves an action pending, and
 * `confirmActions` settles it against the recommendation held in the state, so a new
 * recommendation has to be applied before that call to count.
 */
import type { ProjectionCandidate, RecommendationProjection } from '../store/records/groupAgent';
import { REFERRALS } from './projection';
import type { AdapterResult, CandidateActionState, GroupAgentState } from './types';

type Copy = NonNullable<CandidateActionState['copy']>;
type Referral = NonNullable<CandidateActionState['referral']>;

/**
 * The run ID comes with the two start actions alone. Later actions rely on the entry keeping it,
 * because `confirmed` compares it with the run on show.
 */
export type CardAction = { candidateId: string } & (
  | { type: 'COPY_STARTED'; runId: string; clientMessageId: string }
  | { type: 'COPY_LOCAL_SUCCEEDED' }
  | { type: 'COPY_FAILED' | 'COPY_REPORT_FAILED' | 'REFERRAL_FAILED'; errorCode: string | null }
  | { type: 'COPY_RECEIPT_RECEIVED' | 'REFERRAL_RECEIPT_RECEIVED'; receiptId: string }
  | { type: 'REFERRAL_STARTED'; runId: string }
  | { type: 'ACTION_CONFIRMATION_FAILED'; actionKind: 'copy' | 'referral'; errorCode: string }
);

/**
 * Clears what an earlier attempt left behind. Where a receipt is stored, `receiptId` must come
 * after this spread, or the null here would win.
 */
const OPEN = { receiptId: null, errorCode: null, confirmationError: null };

/** Follows the member's actions on a card. */
export function reduceCards(state: GroupAgentState, action: CardAction): GroupAgentState {
  const { candidateId } = action;
  const entry = state.actionsByCandidate[candidateId];
  const change = (next: CandidateActionState): GroupAgentState => ({
    ...state,
    actionsByCandidate: { ...state.actionsByCandidate, [candidateId]: { ...entry, ...next } },
  });
  // Merges over the earlier copy, so a failure keeps the run and message IDs given at the start.
  // The cast relies on `COPY_STARTED` having filled those fields first.
  const copy = (fields: Partial<Copy>) => change({ copy: { ...entry?.copy, ...fields } as Copy });
  const referral = (fields: Partial<Referral>) =>
    change({ referral: { ...entry?.referral, ...fields } as Referral });
  switch (action.type) {
    case 'COPY_STARTED': {
      const { runId, clientMessageId } = action;
      return copy({ status: 'copying', runId, clientMessageId, localCopied: false, ...OPEN });
    }
    case 'COPY_LOCAL_SUCCEEDED':
      return copy({ status: 'reporting', localCopied: true, errorCode: null });
    case 'COPY_FAILED':
      return copy({ status: 'error', localCopied: false, errorCode: action.errorCode });
    // The text did reach the device and just the report failed, so `localCopied` stays true,
    // unlike after `COPY_FAILED`.
    case 'COPY_REPORT_FAILED':
      return copy({ status: 'local_only', localCopied: true, errorCode: action.errorCode });
    case 'COPY_RECEIPT_RECEIVED':
      return copy({
        status: 'pending_confirmation',
        localCopied: true,
        ...OPEN,
        receiptId: action.receiptId,
      });
    case 'REFERRAL_STARTED':
      return referral({ status: 'submitting', runId: action.runId, ...OPEN });
    case 'REFERRAL_FAILED': {
      // This code gets its own status because `confirmed` later looks for it and turns it into an
      // error that can be retried.
      const status = action.errorCode === 'missing_unionid' ? 'requires_wechat' : 'error';
      return referral({ status, errorCode: action.errorCode });
    }
    case 'REFERRAL_RECEIPT_RECEIVED':
      return referral({ status: 'pending_confirmation', ...OPEN, receiptId: action.receiptId });
    case 'ACTION_CONFIRMATION_FAILED': {
      // The receipt is left in place, so a later recommendation can still confirm the action.
      const pending = { status: 'pending_confirmation', confirmationError: action.errorCode } as const;
      return action.actionKind === 'copy' ? copy(pending) : referral(pending);
    }
  }
}

const isBusyStatus = (status?: string) =>
  status === 'copying' || status === 'reporting' || status === 'submitting';

export const isCardBusy = ({ copy, referral }: CandidateActionState): boolean =>
  isBusyStatus(copy?.status) || isBusyStatus(referral?.status);

/** Shows a new recommendation, unless it is older than the one shown. */
export function applyProjection(
  state: GroupAgentState,
  result: AdapterResult<RecommendationProjection | null> | undefined,
  expectedRunId?: string,
): GroupAgentState {
  if (!result) return state;
  const fault = { actionsDisabled: true, needsReconcile: true };
  // The old cards stay in the state, but their actions are disabled until a valid recommendation
  // is applied.
  if (!result.success)
    return { ...state, ...fault, projectionError: result.safeReason, reconcileReason: 'projection_invalid' };
  const { value: next } = result;
  const { projection: current } = state;
  // A valid answer without a recommendation changes nothing, not even an earlier error or disabled
  // actions.
  if (!next) return state;
  if (expectedRunId && next.run_id !== expectedRunId)
    return { ...state, ...fault, projectionError: 'projection_run_mismatch' };
  // A list that had cards and now comes back empty does not wipe them: the current recommendation
  // is kept, yet the answer still clears the error and enables the actions. This holds for schema
  // version 1 on both sides.
  const isEmptied =
    current?.schema_version === 1 &&
    next.schema_version === 1 &&
    current.candidates.length > 0 &&
    !next.candidates.length;
  if (!isEmptied && current && goesBack(current, next)) return state;
  return {
    ...state,
    projection: isEmptied ? current : next,
    projectionError: null,
    actionsDisabled: false,
  };
}

/**
 * Recommendations of different runs are not compared, so a new run replaces the old one whatever
 * its time. Within a run, an older time or a single candidate that falls back rejects the whole
 * recommendation.
 */
function goesBack(current: RecommendationProjection, next: RecommendationProjection): boolean {
  if (current.run_id !== next.run_id) return false;
  // A missing or unreadable time becomes NaN. Comparisons with NaN are false, so the time then
  // rejects nothing and the candidates' statuses decide alone.
  const [last, time] = [current, next].map(({ server_timestamp: at }) =>
    typeof at === 'string' ? Date.parse(at) : (at ?? Number.NaN),
  ) as [number, number];
  const known = new Map(next.candidates.map((candidate) => [candidate.candidate_id, candidate]));
  return (
    time < last ||
    current.candidates.some((candidate) => {
      // A candidate that the new list no longer holds does not count as a step back.
      const newer = known.get(candidate.candidate_id);
      return newer !== undefined && candidateGoesBack(candidate, newer);
    })
  );
}

/**
 * The order of `REFERRALS` is the order of progress, so moving an entry there changes which
 * updates are accepted. A status outside the list ranks -1, below all listed ones.
 */
const rank = (status: string) => (REFERRALS as readonly string[]).indexOf(status);

function candidateGoesBack(last: ProjectionCandidate, next: ProjectionCandidate): boolean {
  // Without a connection of the same type on both sides there is no common scale, and the referral
  // is not compared either.
  if (!last.connection || !next.connection || last.connection.type !== next.connection.type) return false;
  if (last.admin_referral && next.admin_referral) {
    if (rank(next.admin_referral.status) < rank(last.admin_referral.status)) return true;
  }
  // For a manual copy the one step back is leaving `copied`; other connection types use the
  // referral ranking.
  return last.connection.type === 'same_group_manual'
    ? last.connection.status === 'copied' && next.connection.status !== 'copied'
    : rank(next.connection.status) < rank(last.connection.status);
}

/** Confirms actions whose receipt the service's own recommendation shows. */
export function confirmActions(state: GroupAgentState): GroupAgentState {
  const { projection, actionsByCandidate } = state;
  if (!projection) return state;
  let changed = false;
  const entries = Object.entries(actionsByCandidate).map(([id, entry]) => {
    const candidate = projection.candidates.find(({ candidate_id }) => candidate_id === id);
    const next = confirmed(entry, projection.run_id, candidate);
    // `confirmed` returns the very same entry if nothing changed, so identity is enough here, and
    // an unchanged state keeps its reference.
    changed ||= next !== entry;
    return [id, next] as const;
  });
  return changed ? { ...state, actionsByCandidate: Object.fromEntries(entries) } : state;
}

function confirmed(
  entry: CandidateActionState,
  runId: string,
  candidate?: ProjectionCandidate,
): CandidateActionState {
  // A candidate missing from the recommendation leaves both values undefined, so a receipt of this
  // run then counts as not shown.
  const { connection, admin_referral: shown } = candidate ?? {};
  let { copy, referral } = entry;
  // An action without a receipt or from another run is left as it is, because this recommendation
  // says nothing about it.
  if (copy?.receiptId && copy.runId === runId) {
    const isShown =
      connection?.type === 'same_group_manual' &&
      connection.status === 'copied' &&
      connection.receipt_id === copy.receiptId;
    copy = settled(copy, isShown);
  }
  if (referral?.receiptId && referral.runId === runId) {
    const isShown = shown?.receipt_id === referral.receiptId && shown.status !== 'not_requested';
    // This works in both directions: a confirmed referral returns to pending with
    // `projection_mismatch` if its receipt is no longer shown.
    referral = settled(referral, isShown);
  } else if (referral?.status === 'requires_wechat' && shown?.status === 'not_requested') {
    referral = { ...referral, status: 'error', errorCode: 'retry_after_profile_refresh' };
  }
  const isSame = copy === entry.copy && referral === entry.referral;
  // The conditional spreads avoid adding a `copy` or `referral` key with the value undefined.
  return isSame ? entry : { ...entry, ...(copy && { copy }), ...(referral && { referral }) };
}

function settled<Part extends Copy | Referral>(part: Part, isShown: boolean): Part {
  const status = isShown ? 'confirmed' : 'pending_confirmation';
  const confirmationError = isShown ? null : 'projection_mismatch';
  const isSame = part.status === status && part.confirmationError === confirmationError;
  return isSame ? part : { ...part, status, confirmationError };
}
