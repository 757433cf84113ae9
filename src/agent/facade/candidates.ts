/*
 * Carries out what a member can do with a recommended candidate: get an action authorised, copy an
 * invite or ask for an admin referral. The functions share `core`, whose state they read again
 * after waiting, and a fence taken before the service call tells whether the answer still applies.
 * Copying an invite passes through authorisation first, then the clipboard and a report. A new
 * receipt for a copy or referral is stored and followed by a refresh, and the action succeeds once
 * the refreshed state shows it as confirmed. A receipt already held for the same run leads
 * straight to that refresh.
 */
import type { ProjectionCandidate, RecommendationProjection } from '../../store/records/groupAgent';
import { bindsRunOf, sameExecutionSession } from '../executionModes';
import type { CandidateResult, GroupAgentApiResult, GroupAgentFacade } from '../types';
import { isReceipt, isRecord, isWhole } from '../values';
import type { Core } from './core';
import { actionIdFactory, isoNow } from './ids';

export type CandidateActions = Pick<
  GroupAgentFacade,
  'authorizeCandidate' | 'copyInvite' | 'requestAdminReferral'
>;

interface Actionable {
  projection: RecommendationProjection;
  candidate: ProjectionCandidate;
}

/**
 * Gives undefined if the answer has no record as its data, so the checks that follow refuse it
 * instead of throwing.
 */
const fieldOf = ({ data }: GroupAgentApiResult, key: string): unknown =>
  isRecord(data) ? data[key] : undefined;

/**
 * `more` tells the caller what holds despite the refusal, such as a text that is already copied or
 * a confirmation still pending.
 */
const refuse = (errorCode: string | null, more?: Partial<CandidateResult>): CandidateResult => ({
  ok: false,
  errorCode,
  ...more,
});

export function candidateActions(core: Core): CandidateActions {
  /** The candidate on the screen; undefined while its card can't be used. */
  function actionable(candidateId: string): Actionable | undefined {
    const { projection, projectionError, actionsDisabled, activeRun, capability, historyStatus } = core.state;
    // A run in progress or a history that isn't loaded closes the card, even though the candidate
    // is found.
    const isOpen = !actionsDisabled && !projectionError && !activeRun && historyStatus === 'loaded';
    const candidate = projection?.candidates.find(({ candidate_id }) => candidate_id === candidateId);
    return projection && candidate && isOpen && capability.enabled ? { projection, candidate } : undefined;
  }

  /** The binding of the run that recommended the candidate. */
  const bindingOf = ({ run_id }: RecommendationProjection) =>
    core.isLive && core.session ? { ...core.session, run_id } : undefined;

  const authorizeCandidate: CandidateActions['authorizeCandidate'] = async (candidateId, action) => {
    // Comes before everything else; a result from here is returned as the answer.
    const other = await core.operations.refuseOther();
    if (other) return other;
    // Returns before any check of the candidate. `copyInvite` does its own checks after this call.
    if (!core.isLive) return { ok: true, legacy: true };
    const found = actionable(candidateId);
    const artifact = found?.projection.receipt_id;
    if (!found || !isReceipt(artifact, 'artifact') || core.view.busy) return refuse('action_not_available');
    const { projection, candidate } = found;
    const execution_binding = bindingOf(projection);
    // Taken before the request, so that it covers the whole wait.
    const isCurrent = core.fence();
    // The service gets the receipt without its prefix: 'artifact:abc' is sent as 'abc'.
    const answer = await core.api.authorizeArtifact(artifact.slice('artifact:'.length), {
      execution_binding,
      candidate_id: candidateId,
      action,
    });
    // Being in the same conversation isn't enough: the run must be the one that recommended the
    // candidate.
    const isOwn = (value: unknown) => bindsRunOf(value, core.session, projection.run_id);
    const isSame = sameExecutionSession(core.session, execution_binding);
    // The projection is compared by identity. If it was replaced during the wait, the answer is
    // stale even if the candidate looks the same.
    if (!isCurrent() || !isSame || core.state.projection !== projection)
      return refuse('stale_action_response');
    if (!answer.ok) return answer;
    if (!isOwn(fieldOf(answer, 'execution_binding'))) return refuse('run_binding_conflict');
    const allowed = fieldOf(answer, 'candidate');
    const artefact = fieldOf(answer, 'recommendation_projection');
    // Authorisation covers the text that the member saw. For a copy or quick contact, the
    // service's text must equal the shown one; for other actions the candidate and the bindings
    // decide.
    const isFresh =
      isRecord(allowed) &&
      allowed.candidate_id === candidateId &&
      isRecord(artefact) &&
      isOwn(artefact.execution_binding) &&
      (action !== 'invite_copy' || allowed.invite_text === candidate.invite_text) &&
      (action !== 'quick_contact' || allowed.quick_connect_copy === candidate.quick_connect_copy);
    return isFresh ? answer : refuse('stale_artifact');
  };

  const copyInvite: CandidateActions['copyInvite'] = async (candidateId) => {
    const authorised = await authorizeCandidate(candidateId, 'invite_copy');
    if (!authorised.ok) return authorised;
    // Looked up after the wait, because the card may have closed or changed during authorisation.
    const found = actionable(candidateId);
    const { connection, invite_text: text, source_scope: scope } = found?.candidate ?? {};
    const isOffered =
      scope === 'same_group' &&
      connection?.type === 'same_group_manual' &&
      core.state.capability.actions?.inviteCopy;
    if (!found || !isOffered || !text) return refuse('action_not_available');
    // The service already knows of the copy, so neither the clipboard nor a report is needed.
    if (connection.status === 'copied') return { ok: true, confirmed: true, alreadyConfirmed: true };
    if (connection.status !== 'not_sent') return refuse('action_not_available');

    const { run_id: runId } = found.projection;
    const last = core.state.actionsByCandidate[candidateId]?.copy;
    // Checked before the run, so an unfinished copy from another run blocks as well.
    if (last?.status === 'copying' || last?.status === 'reporting') return refuse('action_busy');
    const isSameRun = last?.runId === runId;
    // The report has been received before and just its confirmation is open. Going on would send
    // it a second time.
    if (isSameRun && last.receiptId)
      return confirmByRefresh(candidateId, 'copy', last.receiptId, 'copy_receipt_reconcile');
    // After a failed report for the same run the text has already been copied. The clipboard is
    // skipped and the report goes out under its former ID, so both attempts carry the same one.
    const isCopied = isSameRun && last.localCopied;
    const clientMessageId = (isCopied && last.clientMessageId) || actionIdFactory();

    const isCurrent = core.fence();
    // Read before the waits below, so the report names the conversation in which the member
    // tapped.
    const { conversationId, episodeId } = core.state;
    const binding = bindingOf(found.projection);
    if (!isCopied) {
      core.dispatch({ type: 'COPY_STARTED', candidateId, runId, clientMessageId });
      // Without a copy there is nothing to report, so a clipboard failure ends here.
      if (!(await core.clipboard.set(text))) {
        core.dispatch({ type: 'COPY_FAILED', candidateId, errorCode: 'clipboard_failed' });
        return refuse('clipboard_failed');
      }
    }
    // Also reached when a copy from an earlier attempt is reported again.
    core.dispatch({ type: 'COPY_LOCAL_SUCCEEDED', candidateId });
    const answer = await core.api.reportInviteCopied({
      ...(binding && { execution_binding: binding }),
      event_name: 'invite_copied',
      client_message_id: clientMessageId,
      occurred_at: isoNow(),
      path: 'app://agent-terminal',
      run_id: runId,
      conversation_id: conversationId,
      episode_id: episodeId,
      source: 'android_app',
      payload: { surface: 'android_app', candidate_id: candidateId },
    });

    /** Marks the report as failed, so that another tap sends it again. */
    const fail = (errorCode: string | null) => {
      // A newer attempt has another message ID and must not be marked as failed by this one. The
      // code is returned either way, for the caller's result.
      const waiting = core.state.actionsByCandidate[candidateId]?.copy;
      if (isCurrent() && waiting?.clientMessageId === clientMessageId)
        core.dispatch({ type: 'COPY_REPORT_FAILED', candidateId, errorCode });
      return errorCode;
    };
    // Without a binding the fence alone decides. With one, the session must also still be the
    // same.
    if (!isCurrent() || (binding && !sameExecutionSession(core.session, binding)))
      return refuse(fail('stale_action_response'));
    // The text was copied even though the report failed, and the result says so.
    if (!answer.ok)
      return { ...answer, errorCode: fail(answer.errorCode), localCopied: true, clientMessageId };
    // An answer bound to another run can't vouch for this copy, so its receipt isn't read.
    if (binding && !bindsRunOf(fieldOf(answer, 'execution_binding'), binding, runId))
      return refuse(fail('run_binding_conflict'));
    const receiptId = fieldOf(answer, 'receipt_id');
    if (!isReceipt(receiptId, 'telemetry'))
      return refuse(fail('invalid_telemetry_receipt'), { localCopied: true, clientMessageId });
    // Stored before the refresh. If that fails, the next attempt finds the receipt and goes
    // straight to confirmation.
    core.dispatch({ type: 'COPY_RECEIPT_RECEIVED', candidateId, receiptId });
    return confirmByRefresh(candidateId, 'copy', receiptId, 'invite_copied');
  };

  // Doesn't go through `authorizeCandidate`. It relies on the card being usable and on the
  // referral that the candidate offers.
  const requestAdminReferral: CandidateActions['requestAdminReferral'] = async (
    candidateId,
    options = {},
  ) => {
    const found = actionable(candidateId);
    const { admin_referral: referral, match_highlights, forward_copy, shared_group } = found?.candidate ?? {};
    // Needs an ID made of digits: '123' passes, 'c12' is refused before any request.
    const isOffered = /^\d+$/.test(candidateId) && core.state.capability.actions?.adminReferral;
    if (!found || !referral || !isOffered) return refuse('action_not_available');
    // Any other status means that a request exists, so its receipt is returned and nothing is
    // sent.
    if (referral.status !== 'not_requested')
      return { ok: true, confirmed: true, alreadyConfirmed: true, receiptId: referral.receipt_id };
    const { run_id: runId } = found.projection;
    const last = core.state.actionsByCandidate[candidateId]?.referral;
    if (last?.status === 'submitting') return refuse('action_busy');
    // A receipt from an earlier attempt in the same run needs just the confirmation, not a second
    // request.
    if (last?.runId === runId && last.receiptId)
      return confirmByRefresh(candidateId, 'referral', last.receiptId, 'referral_receipt_reconcile');

    const { applicantWechat } = options;
    // A number, or false if the group has no numeric ID. '42' is sent as event_id 42, while '0'
    // and a missing group leave the field out.
    const event = /^\d+$/.test(shared_group?.group_id ?? '') && Number(shared_group?.group_id);
    const isCurrent = core.fence();
    core.dispatch({ type: 'REFERRAL_STARTED', candidateId, runId });
    // The contact text is trimmed before it is cut, so outer spaces don't use up its 100
    // characters. Anything but text is sent as empty.
    const answer = await core.api.requestAdminReferral({
      candidate_id: candidateId,
      run_id: runId,
      match_highlights: match_highlights ?? [],
      forward_copy: forward_copy ?? '',
      applicant_wechat: typeof applicantWechat === 'string' ? applicantWechat.trim().slice(0, 100) : '',
      ...(isWhole(event, 1) && { event_id: event }),
    });
    // Returns without a dispatch, because the state may by now belong to another visit or
    // conversation.
    if (!isCurrent()) return refuse('stale_action_response');
    const receiptId = fieldOf(answer, 'receipt_id');
    // An accepted answer without a valid receipt counts as a failure too, since there would be
    // nothing to confirm.
    if (!answer.ok || !isReceipt(receiptId, 'referral')) {
      const errorCode = answer.ok ? 'invalid_referral_receipt' : answer.errorCode;
      core.dispatch({ type: 'REFERRAL_FAILED', candidateId, errorCode });
      return answer.ok ? refuse(errorCode) : answer;
    }
    core.dispatch({ type: 'REFERRAL_RECEIPT_RECEIVED', candidateId, receiptId });
    return confirmByRefresh(candidateId, 'referral', receiptId, 'admin_referral_requested');
  };

  /** Reads the conversation: an action is confirmed once the recommendation there shows its receipt. */
  async function confirmByRefresh(
    candidateId: string,
    actionKind: 'copy' | 'referral',
    receiptId: string,
    reason: string,
  ): Promise<CandidateResult> {
    const { ok, errorCode } = await core.operations.refresh(reason, { preserveOnFailure: true });
    // Read after the refresh, because the refresh is what can turn the status into 'confirmed'.
    const isConfirmed = core.state.actionsByCandidate[candidateId]?.[actionKind]?.status === 'confirmed';
    if (ok && isConfirmed) return { ok: true, confirmed: true, receiptId };
    // A refresh that worked but doesn't show the action gives 'projection_mismatch'. A failed one
    // passes on its own code.
    const fault = ok ? 'projection_mismatch' : (errorCode ?? 'refresh_failed');
    // The refresh may have removed the action's entry, and then there is nothing to mark.
    if (core.state.actionsByCandidate[candidateId]?.[actionKind])
      core.dispatch({ type: 'ACTION_CONFIRMATION_FAILED', candidateId, actionKind, errorCode: fault });
    // Pending tells the caller that a receipt exists and just the confirmation is missing.
    return refuse(fault, { pending: true });
  }

  return { authorizeCandidate, copyInvite, requestAdminReferral };
}
