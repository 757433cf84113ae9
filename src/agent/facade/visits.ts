/*
 * Keeps track of the member's visit to a venue and gets the host's greeting for it. Entering
 * records the visit in `core` and tries to announce it; if something isn't ready, the visit stays
 * queued until `flushVenueEntry` is called again. Once announced, a watchdog timer asks the
 * service for the greeting until it ends or the attempts run out. The code also enters the page
 * afresh and starts new episodes, where answers to outdated requests are discarded. Each visit's
 * `active` and `sent` flags decide whether it may still be announced or recovered.
 */
import { createClientUuid, validClientUuid } from '../../shell/clientUuid';
import type { VenueEnteredEvent } from '../../store/records/groupAgent';
import { isCardBusy } from '../cards';
import { normalizeConversation } from '../conversation';
import { emptyGreeting } from '../greeting';
import type { GroupAgentFacade } from '../types';
import { isRecord } from '../values';
import { normalizeVenueIntent, validVisitId } from '../venue';
import { type Core, refusal, type VisitEntry } from './core';
import { historyQueryScope } from './history';
import { visitIdFactory } from './ids';

const FIRST_LOOK = 8000;
const NEXT_LOOK = 3000;
/**
 * If no event arrives and requests take no time, the looks come after 8, 11, 14 seconds and so on,
 * the last one after 8 + 24 × 3 = 80 seconds. Then the greeting is marked unknown.
 */
const MOST_LOOKS = 25;

type Screen = Pick<GroupAgentFacade, 'enterPage' | 'enterVenue' | 'startEpisode'>;

export interface Visits extends Screen {
  leaveVenue: GroupAgentFacade['leaveVenue'];
  recoverVenue: GroupAgentFacade['recoverVenue'];
  /** Tells the host of the visit as soon as everything is ready, unless the member has spoken first. */
  flushVenueEntry(): void;
  /** Asks the service for the greeting after this many milliseconds, if it hasn't come by then. */
  armVenueWatchdog(delay: number): void;
  /** Whether the host has been told of the visit and hasn't greeted yet. */
  greetingInFlight(): boolean;
}

export function visits(core: Core): Visits {
  /** How often the service has been asked for this greeting. */
  let looks = 0;
  // The visit whose request is under way. It stops a second request for the same visit, while a
  // newer visit may still ask.
  let asked: VisitEntry | undefined;

  const isCafe = () => !core.isSupported || core.modes.mode === 'cafe_host';
  const isEntryOpen = () => core.state.capability.venueEntry?.enabled === true;

  const enterVenue: Visits['enterVenue'] = (request = {}) => {
    if (core.destroyed) return refusal('destroyed');
    if (core.state.debug.adminMode) return refusal('unsupported_bucket');
    if (!isCafe()) return refusal('execution_mode_forbidden');
    const intent = normalizeVenueIntent(request);
    if (!intent.ok) return refusal(intent.errorCode);
    const { spaceId, timezone, modeOverride } = intent.value;
    const isSame = (visit: VisitEntry) =>
      visit.spaceId === spaceId && visit.timezone === timezone && visit.modeOverride === modeOverride;

    const { visit: current } = core;
    // Entering again without an ID, or with the current one, is a repeat and changes nothing. The
    // place, time zone and mode must be the same, though: one ID can't stand for two different
    // visits.
    if (current?.active && (!request.visitId || request.visitId === current.visitId)) {
      if (!isSame(current)) return refusal('idempotency_conflict');
      return { ok: true, visitId: current.visitId, unchanged: true };
    }
    // Refuses only if the capability is known. Before that the visit is queued, and
    // `flushVenueEntry` decides when everything is ready.
    if (core.state.capability.loaded && !isEntryOpen()) return refusal('venue_entry_disabled');
    const visitId = request.visitId ?? (core.isSupported ? createClientUuid() : visitIdFactory());
    if (!validVisitId(visitId) || (core.isSupported && !validClientUuid(visitId)))
      return refusal('invalid_event');

    // The ID may belong to a visit that was left earlier. It is taken up again with its old
    // greeting instead of being started twice.
    const known = core.visits.get(visitId);
    if (known && !isSame(known)) return refusal('idempotency_conflict');
    core.timers.venue.clear();
    looks = 0;
    if (known) {
      reenter(known);
      return { ok: true, visitId, unchanged: true };
    }
    const visit: VisitEntry = {
      ...intent.value,
      visitId,
      active: true,
      sent: false,
      greeting: emptyGreeting(),
    };
    // Must be set before the flush below, which reads the visit from `core`.
    core.visit = visit;
    core.visits.set(visitId, visit);
    const { conversationId, episodeId } = core.state;
    core.dispatch({
      type: 'VENUE_STARTED',
      visit: { ...intent.value, visitId, conversationId, episodeId },
      queued: true,
    });
    flushVenueEntry();
    // The flush runs synchronously and sets `sent`, so this tells whether the visit has gone out
    // or is still waiting.
    return { ok: true, visitId, queued: !visit.sent };
  };

  function reenter(visit: VisitEntry) {
    core.visit = visit;
    visit.active = true;
    const { greeting } = visit;
    core.dispatch({ type: 'VENUE_REENTERED', greeting });
    // A visit that was left before it could be announced is announced now. One already announced
    // must not be sent again, so the service is asked for its greeting instead.
    if (!visit.sent) flushVenueEntry();
    else if (!greeting.terminal) void recoverVenue();
  }

  function flushVenueEntry() {
    const { visit, state, modes } = core;
    const isReady =
      !core.destroyed &&
      !state.debug.adminMode &&
      state.bootstrapStatus === 'ready' &&
      state.connection.transportReady &&
      modes.phase === 'ready' &&
      isCafe();
    // Can be called at any time and as often as needed: `sent` prevents a second announcement, and
    // a visit that isn't ready yet stays unsent for the next call.
    if (!visit?.active || visit.sent || !isReady) return;
    if (!isEntryOpen()) core.dispatch({ type: 'VENUE_UNAVAILABLE' });
    else if (!state.greeting.superseded) sendVenueEntered(visit);
  }

  function sendVenueEntered(visit: VisitEntry) {
    const { conversationId, episodeId } = core.state;
    const live = core.isSupported;
    if (live && !validClientUuid(visit.visitId)) return;
    const envelope: VenueEnteredEvent = {
      action: 'receive',
      type: 'group_agent_event',
      body: {
        event_name: 'venue_entered',
        space_id: visit.spaceId,
        visit_id: visit.visitId,
        ...(live ? { episode_id: episodeId } : { conversation_id: conversationId }),
        venue_context: { timezone: visit.timezone, mode_override: visit.modeOverride },
      },
      ...(live && { execution_schema_version: 1, requested_execution_mode: 'cafe_host' }),
    };
    // Set before the socket call and kept even if that throws, so a later flush doesn't announce
    // the visit again. The watchdog then finds out whether the service knows the visit.
    visit.sent = true;
    core.dispatch({ type: 'VENUE_SENT', binding: { conversationId, episodeId } });
    try {
      core.socket.sendMessage(JSON.stringify(envelope));
    } catch {
      core.dispatch({ type: 'VENUE_UNKNOWN' });
    }
    armVenueWatchdog(FIRST_LOOK);
  }

  function armVenueWatchdog(delay: number) {
    // Clearing first leaves at most one timer, so a new delay replaces the old one.
    core.timers.venue.clear();
    if (core.destroyed || !core.visit?.active || core.state.greeting.terminal) return;
    core.timers.venue.set(delay, () => void recoverVenue());
  }

  const recoverVenue: Visits['recoverVenue'] = async ({ manual } = {}) => {
    const { visit } = core;
    // A function rather than a value, because it is checked again after the request, when the
    // member may have left, changed the mode or entered elsewhere.
    const isHere = () => visit === core.visit && visit?.active && !core.state.debug.adminMode && isCafe();
    if (!visit || !isHere() || core.destroyed || asked === visit) return refusal('not_ready');
    if (core.state.greeting.terminal) return { ok: true, terminal: true };
    // A request by hand starts the count anew, so it works even after the automatic looks are used
    // up.
    if (manual) looks = 0;
    if (looks >= MOST_LOOKS) {
      core.dispatch({ type: 'VENUE_UNKNOWN' });
      return refusal('venue_status_unknown');
    }
    core.timers.venue.clear();
    looks += 1;
    asked = visit;
    const isCurrent = core.fence();
    const place = core.isSupported ? {} : { spaceId: visit.spaceId };
    const answer = await core.api.getConversation({
      ...historyQueryScope(core),
      ...place,
      visitId: visit.visitId,
    });
    // During the request a newer visit may have put itself here, and its mark must stay.
    if (asked === visit) asked = undefined;
    if (!isCurrent() || !isHere()) return refusal('stale_visit');

    const history = answer.ok ? normalizeConversation(answer.data) : undefined;
    const found = history?.success ? history.value : undefined;
    // The answer counts only if it is about this visit, conversation and space. Anything else is
    // treated like a greeting that hasn't come, and the next look follows.
    if (
      found?.venueVisit?.visitId === visit.visitId &&
      found.conversationId === core.state.conversationId &&
      found.spaceId === visit.spaceId
    ) {
      core.dispatch({ type: 'VENUE_RECOVERED', visit: found.venueVisit });
      const { greeting, connection } = core.state;
      // The service doesn't know the visit, so the announcement was probably lost. It is sent
      // again under the same visit ID, unless the greeting has been superseded.
      const isLost = greeting.status === 'not_found' && !greeting.superseded;
      if (isLost && connection.transportReady && isEntryOpen()) sendVenueEntered(visit);
    }
    if (!core.state.greeting.terminal) {
      if (looks >= MOST_LOOKS) core.dispatch({ type: 'VENUE_UNKNOWN' });
      else armVenueWatchdog(NEXT_LOOK);
    }
    return answer;
  };

  function leaveVenue() {
    // The entry stays in `core.visits`, so the same ID can be entered again later.
    if (core.visit) core.visit.active = false;
    core.timers.venue.clear();
    core.dispatch({ type: 'VENUE_LEFT' });
  }

  const enterPage: Visits['enterPage'] = async () => {
    if (core.destroyed || !core.isSupported) return { ok: true };
    // Must come before `core.visit` is cleared, since it marks the visit inactive through that
    // field.
    leaveVenue();
    core.visit = undefined;
    core.applyMode({ type: 'ENTER_PAGE' });
    core.operations.showBlank();
    const { preferredMode, modes } = core;
    const isAllowed = modes.capability.allowedModes.includes(preferredMode);
    return core.operations.loadModeHistory('page_enter', isAllowed ? preferredMode : 'cafe_host');
  };

  function greetingInFlight() {
    const { visit } = core;
    const { visitId, status, terminal } = core.state.greeting;
    // A greeting with the status `unknown` isn't terminal and so still counts as under way.
    const isOpen = status !== 'idle' && !terminal;
    return isCafe() && visit?.sent === true && visitId === visit.visitId && isOpen;
  }

  const startEpisode: Visits['startEpisode'] = async () => {
    const other = await core.operations.refuseOther();
    if (other) return other;
    const { state, isLive } = core;
    // `state` is the snapshot from before the request. It is used again below to notice a changed
    // conversation or admin mode.
    if (core.destroyed || !state.capability.enabled || state.activeRun) return refusal('not_ready');
    const isCardOpen = Object.values(state.actionsByCandidate).some(isCardBusy);
    if (core.isSupported && (greetingInFlight() || isCardOpen)) return refusal('execution_mode_busy');
    if (isLive && core.view.busy) return refusal('execution_mode_busy');

    const isCurrent = core.fence();
    const { mode } = core.modes;
    if (isLive) core.applyMode({ type: 'REST_BEGIN', mode });
    // What `REST_BEGIN` left as pending is handed back with `RESTORE` or `SWITCH_FAIL`, which ties
    // the answer to this request. Outside live mode there is none, and that step is skipped.
    const fence = isLive ? core.modes.pending : null;
    core.publish();
    const answer = await core.api.startEpisode(historyQueryScope(core));
    const isSame =
      mode === core.modes.mode &&
      state.debug.adminMode === core.state.debug.adminMode &&
      state.conversationId === core.state.conversationId;
    if (!isCurrent() || !isSame) return refusal('stale_episode_response');

    const data = isRecord(answer.data) ? answer.data : {};
    if (fence) {
      // A new episode begins empty, so the messages, recommendations and active runs are blanked
      // whatever the answer contains.
      const response = { ...data, messages: [], recommendation_projection: null, active_runs: [] };
      if (answer.ok) core.applyMode({ type: 'RESTORE', fence, response });
      else core.applyMode({ type: 'SWITCH_FAIL', fence, errorCode: answer.errorCode });
      core.publish();
      if (!answer.ok) return answer;
      // Even a successful answer can leave an error in the modes when it is restored. The cache is
      // then kept and no new episode is announced.
      if (core.modes.errorCode) return refusal(core.modes.errorCode);
      delete core.modeCache[mode];
    }
    const { conversation_id, episode_id } = data;
    if (answer.ok && typeof conversation_id === 'string' && typeof episode_id === 'string') {
      core.historySequence += 1;
      core.dispatch({ type: 'EPISODE_RECEIVED', data: { conversation_id, episode_id } });
    }
    return answer;
  };

  return {
    enterPage,
    enterVenue,
    leaveVenue,
    recoverVenue,
    startEpisode,
    flushVenueEntry,
    armVenueWatchdog,
    greetingInFlight,
  };
}
