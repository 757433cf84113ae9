/*
 * Sends the member's messages over the socket and takes in what the service sends back. An
 * outgoing message is checked, shown as sending, put into an envelope and handed to the socket,
 * while a timer waits for a run ID. Incoming payloads pass one by one through an account check,
 * are adapted, and in live mode must match the session on the screen before they reach the venue
 * or run handler. Where an event is lost or refers to an unknown run, the code asks for a
 * reconcile or polls open runs. All of this shares the state, modes, timers and operations of
 * `core`, so the order of dispatches and reads matters.
 */
import { createClientUuid, validClientUuid } from '../../shell/clientUuid';
import type { AgentUserMessage, RunStatusRecord } from '../../store/records/groupAgent';
import { adaptGroupAgentEvent } from '../events';
import { bindsRunOf, isShownSession, type ModeRun } from '../executionModes';
import { isReadyToSend } from '../reducer';
import { endRun, isEnded } from '../runs';
import type {
  ChatEvent,
  GroupAgentEvent,
  GroupAgentFacade,
  TaskEvent,
  VenueEvent,
  VenueIntent,
} from '../types';
import { countCharacters, isWhole } from '../values';
import { normalizeVenueIntent } from '../venue';
import { type Core, refusal } from './core';
import { idFactory, isoNow } from './ids';

const ACCEPT_TIMEOUT = 10_000;
const POLL = 3000;
const GREETING_POLL = 3000;
const LONGEST_MESSAGE = 4000;

/** The names of the events in `executionModes`, where they differ. */
const BOUND_KINDS: Record<string, string> = {
  final: 'task_final',
  skipped: 'task_final',
  progress: 'task_progress',
  chunk: 'task_chunk',
};

export interface Sending extends Pick<GroupAgentFacade, 'send'> {
  onAgentMessage(payload: unknown): void;
  /** Asks about runs every few seconds, since the event that ends one can get lost. */
  scheduleRunPoll(): void;
}

export function sending(core: Core): Sending {
  // Makes its checks before the first dispatch, so a refusal up to that point leaves the state as
  // it was. An `ok` result means that the socket took the message without throwing, not that the
  // service has accepted it.
  const send: Sending['send'] = (value, options = {}) => {
    const { state, isLive: live } = core;
    const { adminMode } = state.debug;
    // A value that isn't a string becomes empty text and ends as `blank_message`. Trimming comes
    // before counting, so spaces around the text don't use up the limit.
    const text = typeof value === 'string' ? value.trim() : '';
    if (core.destroyed || !isReadyToSend(state)) return refusal('not_ready');
    if (live && !core.view.canSend) return refusal('execution_mode_busy');
    if (!text) return refusal('blank_message');
    if (countCharacters(text) > LONGEST_MESSAGE) return refusal('message_too_long');
    if (adminMode && options.spaceId !== undefined) return refusal('unsupported_bucket');
    const { spaceId = state.spaceId, timezone, modeOverride } = options;
    const intent = normalizeVenueIntent({ spaceId, timezone, modeOverride });
    // In admin mode an invalid place doesn't matter, because `place` below stays undefined there
    // and the envelope carries no venue.
    if (!adminMode && !intent.ok) return refusal(intent.errorCode);
    const clientMessageId = options.clientMessageId ?? (live ? createClientUuid() : idFactory());
    if (live && !validClientUuid(clientMessageId)) return refusal('invalid_client_message_id');

    // Comes before the socket call, so that `SEND_FAILED` or the timer's action finds the message
    // already started.
    core.dispatch({
      type: 'SEND_STARTED',
      message: {
        id: clientMessageId,
        clientMessageId,
        role: 'user',
        text,
        createdAt: isoNow(),
        runId: null,
        status: 'sending',
        source: 'local',
      },
    });
    const place = intent.ok && !adminMode ? intent.value : undefined;
    const envelope = envelopeOf(clientMessageId, text, place, options.clientVersion);
    try {
      core.socket.sendMessage(JSON.stringify(envelope));
    } catch {
      core.dispatch({ type: 'SEND_FAILED', errorCode: 'native_send_failed' });
      return { ...refusal('native_send_failed'), clientMessageId };
    }
    core.timers.accept.set(ACCEPT_TIMEOUT, () => {
      // The conversation may have shown meanwhile that the message has arrived.
      const { activeRun } = core.state;
      // Another message may be active by now, or this one may have its run. Without this check the
      // late timer would report a timeout for the wrong message.
      if (activeRun?.clientMessageId !== clientMessageId || activeRun.runId) return;
      core.dispatch({ type: 'ACCEPT_TIMEOUT' });
      core.operations.scheduleReconcile('accept_timeout');
    });
    return { ok: true, clientMessageId };
  };

  function envelopeOf(
    messageId: string,
    text: string,
    place: VenueIntent | undefined,
    clientVersion?: string,
  ): AgentUserMessage {
    const { state, isLive } = core;
    // Without a place this is undefined, and spreading undefined below adds no fields.
    const where = place && {
      space_id: place.spaceId,
      venue_context: { timezone: place.timezone, mode_override: place.modeOverride },
    };
    if (isLive)
      return {
        action: 'receive',
        type: 'group_agent',
        messageId,
        body: { text, episode_id: state.episodeId, ...where },
        execution_schema_version: 1,
        requested_execution_mode: core.modes.mode,
      };
    const metadata = {
      ...(clientVersion && { client_version: clientVersion }),
      ...(state.debug.adminMode && { admin_mode: true as const }),
    };
    const body = { text, conversation_id: state.conversationId, metadata };
    const isVenue = state.capability.venueEntry?.supported;
    return {
      action: 'receive',
      type: 'group_agent',
      messageId,
      body: isVenue ? { ...body, ...where } : body,
    };
  }

  let last: Promise<void> = Promise.resolve();

  /** Handles messages in their order: each waits for the check who is signed in, and must not be overtaken there. */
  function onAgentMessage(payload: unknown) {
    // Appends to one promise chain, so a payload starts its account check after the one before it
    // is through. The `catch` at the end turns a failure into a resolved promise; without it one
    // bad payload would block the rest.
    last = last
      .then(async () => {
        const isOther = await core.operations.hasOtherAccount();
        if (core.destroyed) return;
        // With another account signed in, the payload is dropped. The bootstrap isn't awaited, so
        // the queue goes on meanwhile.
        if (isOther) void core.operations.bootstrap();
        else handle(payload);
      })
      .catch(console.error);
  }

  function handle(payload: unknown) {
    const adapted = adaptGroupAgentEvent(payload);
    if (!adapted.success) return;
    const event = adapted.value;
    if ('chatAccessRaw' in event) core.operations.applyChatAccessRecord(event.chatAccessRaw);
    // Live mode needs an event that `follow` accepts. Outside live mode it is the reverse: an
    // event that carries a binding is ignored.
    if (core.isLive ? !follow(event) : event.executionBinding) return;
    if (event.inputKind === 'venue_event') handleVenueEvent(event);
    else handleRunEvent(event);
  }

  /** Applies a bound event to its mode's record. Returns whether it belongs to the conversation on the screen. */
  function follow(event: GroupAgentEvent | VenueEvent): boolean {
    const { executionBinding: binding } = event;
    // Comes before the check for a binding below, which would drop a rejection that has none. It
    // returns false because `handleRejection` does the dispatching itself.
    if (event.admissionRejected) {
      if (isShownSession(core.modes, binding, true)) handleRejection(event);
      return false;
    }
    if (!binding || !isShownSession(core.modes, binding)) return false;
    if (event.source === 'chat') {
      const isOwn = event.inputKind === 'venue_event' || isAwaited(event);
      // A venue event counts as own here, and its visit ID is compared later. A run event must
      // answer the message now waiting. An own error registers no acknowledgement but still
      // returns true, so the handlers see it.
      if (isOwn && event.kind !== 'error') {
        const acknowledged = { execution_binding: binding, input_kind: event.inputKind };
        core.applyMode({ type: 'REGISTER_ACK', event: acknowledged });
        scheduleRunPoll();
      }
      return isOwn;
    }
    // A task event can't be applied to a run that the current mode doesn't know. Reconciling takes
    // its place, and the event goes no further.
    if (!core.modes.partitions[core.modes.mode].runs[binding.run_id ?? '']) {
      core.operations.scheduleReconcile('unknown_bound_run');
      return false;
    }
    const { kind, seq } = event;
    const progress = 'progress' in event ? event.progress : null;
    // For example, `skipped` is recorded as `task_final`, while `error` isn't in the table and
    // keeps its name.
    const bound = { kind: BOUND_KINDS[kind] ?? kind, seq, execution_binding: binding, progress };
    core.applyMode({ type: 'BOUND_EVENT', event: bound });
    return true;
  }

  const isAwaited = ({ clientMessageId }: ChatEvent) =>
    core.state.activeRun !== null && core.state.activeRun.clientMessageId === clientMessageId;

  /** The service has refused a message or a visit before it had a run. */
  function handleRejection(event: GroupAgentEvent | VenueEvent) {
    const { visit } = core;
    const { greeting, activeRun } = core.state;
    // The greeting is still open to a refusal if the visit was sent and has neither a run nor an
    // end.
    const isGreetingOpen = visit?.sent && !greeting.runId && !greeting.terminal;
    const failGreeting = (news: VenueEvent) => {
      core.timers.venue.clear();
      core.dispatch({ type: 'AGENT_EVENT', event: news, createdAt: isoNow() });
    };
    if (event.inputKind === 'venue_event') {
      if (isGreetingOpen && event.visitId === visit.visitId) failGreeting(event);
      return;
    }
    // Once the message has a run, a refusal no longer concerns it, and a refusal of some other
    // message must not stop its timer.
    if (event.source !== 'chat' || activeRun?.runId || !isAwaited(event)) return;
    core.timers.accept.clear();
    core.dispatch({ type: 'AGENT_EVENT', event });
    if (!isGreetingOpen) return;
    const { visitId } = visit;
    const errorCode = event.errorCode ?? 'internal_error';
    // A refused message takes a greeting that is still waiting down with it. The event is built
    // here with the ID of the current visit, so the greeting's reducer treats it like a refusal of
    // the visit.
    failGreeting({
      inputKind: 'venue_event',
      source: 'chat',
      kind: 'error',
      visitId,
      errorCode,
      admissionRejected: true,
    });
  }

  function handleVenueEvent(event: VenueEvent) {
    core.dispatch({ type: 'AGENT_EVENT', event, createdAt: isoNow() });
    if (core.visit && event.visitId === core.visit.visitId) {
      // Reads the greeting after the dispatch above, which may just have ended it. If it is still
      // open, a chat event starts the shorter wait for the result.
      if (core.state.greeting.terminal) core.timers.venue.clear();
      else if (event.source === 'chat') core.operations.armVenueWatchdog(GREETING_POLL);
    } else if (event.source === 'task' && event.kind !== 'progress') {
      core.operations.scheduleReconcile('other_visit_terminal');
    }
  }

  function handleRunEvent(event: ChatEvent | TaskEvent) {
    // Both values are taken before the dispatch, since the event itself may change the active run
    // or add the run to `runs`.
    const isAnswer = event.source === 'chat' && isAwaited(event);
    const isUnknown = event.source === 'task' && !core.state.runs[event.runId];
    core.dispatch({ type: 'AGENT_EVENT', event });
    if (isAnswer) core.timers.accept.clear();
    const isEnd = event.kind === 'final' || event.kind === 'error';
    if (isEnd && isUnknown) core.operations.scheduleReconcile('unknown_terminal_run');
    else if ((isEnd || event.source === 'chat') && core.state.needsReconcile)
      core.operations.scheduleReconcile(core.state.reconcileReason ?? 'terminal_reconcile');
  }

  function scheduleRunPoll() {
    const { poll } = core.timers;
    // A timer that is already set is left alone, so repeated calls don't postpone the poll. When
    // the view is no longer busy, the cycle stops here.
    if (poll.isSet() || core.destroyed || !core.isSupported || !core.view.busy) return;
    poll.set(POLL, async () => {
      const { session } = core;
      const open = Object.values(core.modes.partitions[core.modes.mode].runs).filter(
        ({ terminal }) => !terminal,
      );
      // Asks one run after the other. If the session changed or a bootstrap took place, the
      // remaining runs are out of date, and this cycle doesn't set the timer again.
      for (const run of open) if (!(await pollRun(run, session))) return;
      scheduleRunPoll();
    });
  }

  /** Ends the run if the service says that it has ended. Returns whether to continue with the other runs. */
  async function pollRun({ binding, seq }: ModeRun, session: Core['session']): Promise<boolean> {
    // Taken before the request, so that the answer can be dropped if things have moved on in the
    // meantime.
    const isCurrent = core.fence();
    const answer = await core.api.getRun(binding.run_id);
    if (!isCurrent() || !bindsRunOf(binding, core.session)) return false;
    if (answer.status === 403) {
      await core.operations.bootstrap();
      return false;
    }
    const record = answer.data as RunStatusRecord | null;
    const isOwn = (value: unknown) => bindsRunOf(value, session, binding.run_id);
    // The record must name this run, be bound to this session, carry a whole `last_seq` from 0 up,
    // and have ended. A message may be missing, but one that is there must be bound to the run
    // too. Otherwise the run stays open and is asked for again.
    const hasEnded =
      answer.ok &&
      record?.run_id === binding.run_id &&
      isOwn(record.execution_binding) &&
      isWhole(record.last_seq, 0) &&
      isEnded(record) &&
      (!record.message || isOwn(record.message.execution_binding));
    if (!hasEnded) return true;
    const kind = record.status === 'completed' ? 'task_final' : 'error';
    // The number must exceed the one the run had when polled. With `seq` 7 and `last_seq` 4 it
    // becomes 8; with `last_seq` 12 it stays 12.
    const event = { kind, seq: Math.max(record.last_seq, seq + 1), execution_binding: binding };
    core.applyMode({ type: 'BOUND_EVENT', event });
    // Its last event may have arrived during the request.
    if (!core.state.runs[binding.run_id]?.terminal) core.replace(endRun(core.state, record));
    await core.operations.loadModeHistory('run_terminal_recovery');
    return true;
  }

  return { send, onAgentMessage, scheduleRunPoll };
}
