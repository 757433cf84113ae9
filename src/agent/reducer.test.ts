/*
 * Replays lists of actions from the empty state and checks the state that the reducer arrives at.
 * Raw frames pass through adaptGroupAgentEvent and conversations through normalizeConversation
 * first, so the cases cover the parsing as well as the state changes. Many cases start with a
 * loaded conversation, a sent message `m1` and its acceptance, in that order, because an
 * acceptance counts only for the message being waited for and a chunk only for a known run. Where
 * toBe compares two states, the reducer must hand back the very same object, which is its sign
 * that an action had no effect.
 */
import {
  binding,
  CONVERSATION,
  candidate,
  chatFrame,
  conversation,
  message,
  OTHER_RUN,
  projection,
  RUN,
  taskFrame,
  VISIT,
  venueFrame,
} from '../../test/agent';
import type { AgentConversation } from '../store/records/groupAgent';
import { normalizeConversation } from './conversation';
import { adaptGroupAgentEvent } from './events';
import { createInitialGroupAgentState, type GroupAgentAction, groupAgentReducer } from './reducer';
import { restoreRuns } from './runs';
import type { GroupAgentMessage, GroupAgentState } from './types';

/**
 * Throws when a frame can't be adapted, so a broken fixture stops its own test instead of passing
 * a failed result on to the reducer.
 */
const event = (frame: object): GroupAgentAction => {
  const adapted = adaptGroupAgentEvent(frame);
  if (!adapted.success) throw new Error(adapted.safeReason);
  return { type: 'AGENT_EVENT', event: adapted.value, createdAt: null } as GroupAgentAction;
};
/**
 * `fields` overrides parts of the fixture conversation. Called without any, it gives an answer
 * that doesn't contain `m1`, which the test of the lost answer relies on.
 */
const history = (fields: Partial<AgentConversation> = {}): GroupAgentAction => {
  const normalised = normalizeConversation(conversation(fields));
  if (!normalised.success) throw new Error(normalised.safeReason);
  return { type: 'HISTORY_RECEIVED', history: normalised.value, searchLogs: [] };
};
/**
 * The message as the app holds it before the service answers. It has no run yet, so
 * `clientMessageId` is what acceptances, refusals and the loaded conversation are matched by.
 */
const own: GroupAgentMessage = {
  id: 'm1',
  clientMessageId: 'm1',
  role: 'user',
  text: '你好',
  createdAt: null,
  runId: null,
  status: 'sending',
  source: 'local',
};
const sent: GroupAgentAction = { type: 'SEND_STARTED', message: own };
/**
 * The same message as the service returns it: the id differs from the local one, but the client id
 * is equal, so the two have to be recognised as one message.
 */
const kept = message({ role: 'user', client_message_id: 'm1', message_id: 'kept', text: '你好' });

const play = (...actions: GroupAgentAction[]): GroupAgentState =>
  actions.reduce(groupAgentReducer, createInitialGroupAgentState());
const chunk = (seq: number, text: string) => event(taskFrame('chunk', seq, { text }));
/**
 * Without a payload the event carries no reply, and the reducer falls back to the streamed text.
 */
const end = (seq: number, payload = {}) => event(taskFrame('final', seq, payload));
/**
 * The order matters: the history sets the conversation and episode that events are compared with,
 * the sending sets `activeRun`, and the chat frame then turns it into the run RUN.
 */
const accepted = [history(), sent, event(chatFrame())];

describe('the events of a run', () => {
  test('are applied once and in order; after a gap, the text waits for the final event', () => {
    // A new run starts at lastSeq -1, so 0 and 1 follow without a gap. The repeated 1 has the
    // fingerprint already stored and the repeated 0 lies below lastSeq, so neither adds its text
    // again.
    const state = play(...accepted, chunk(0, 'ab'), chunk(1, 'cd'), chunk(1, 'cd'), chunk(0, 'ab'));
    expect(state.runs[RUN]).toMatchObject({ lastSeq: 1, streamText: 'abcd', hadGap: false });
    expect(state.needsReconcile).toBe(false);

    // Number 3 after 1 means that 2 is missing. lastSeq moves on to 3, but `gh` isn't appended,
    // because `abcdgh` would hide the hole; the final reply then supplies the whole text.
    const holed = groupAgentReducer(state, chunk(3, 'gh'));
    expect(holed).toMatchObject({ needsReconcile: true, reconcileReason: 'seq_gap' });
    expect(holed.runs[RUN]).toMatchObject({ lastSeq: 3, hadGap: true, streamText: 'abcd' });
    expect(groupAgentReducer(holed, end(4, { reply: 'abcdefgh' }))).toMatchObject({
      activeRun: null,
      runs: { [RUN]: { status: 'final', finalText: 'abcdefgh' } },
    });
  });

  test('a final event without a text keeps the pieces', () => {
    const { runs, activeRun } = play(...accepted, chunk(0, 'ab'), chunk(1, 'cd'), end(2));
    expect(runs[RUN]).toMatchObject({ finalText: 'abcd', terminal: true });
    expect(activeRun).toBeNull();
  });

  // In the first row both events have number 0 but different texts, so their fingerprints differ.
  // In the second, end 1 comes after end 0 has already closed the run.
  test.each<[string, GroupAgentAction[], string]>([
    ['two events with one number', [chunk(0, 'ab'), chunk(0, 'xy')], 'same_seq_conflict'],
    ['two ends', [end(0), end(1)], 'terminal_conflict'],
    [
      'another conversation',
      [event(chatFrame({ conversation_id: 'x', execution_binding: undefined }))],
      'conversation_mismatch',
    ],
  ])('%s disable the cards', (_, actions, reason) => {
    // The mismatch row leaves out the acceptance, so that its own chat frame is the first answer
    // to `m1`.
    const start = reason === 'conversation_mismatch' ? accepted.slice(0, 2) : accepted;
    expect(play(...start, ...actions)).toMatchObject({ actionsDisabled: true, reconcileReason: reason });
  });

  test('the end of an unknown run makes the conversation reload; its other events and late pieces do nothing', () => {
    // With a history alone, `runs` is empty. A chunk for such a run is dropped, while an end asks
    // for a reload but creates no entry for the run.
    const start = play(history());
    expect(groupAgentReducer(start, chunk(0, 'ab'))).toBe(start);
    expect(groupAgentReducer(start, end(1))).toMatchObject({
      reconcileReason: 'unknown_terminal_run',
      runs: {},
    });
    // The chunk has a newer number than the end, 1 after 0, but a closed run takes no more text.
    const ended = play(...accepted, end(0));
    expect(groupAgentReducer(ended, chunk(1, 'ab'))).toBe(ended);
  });

  test('events of another place are ignored', () => {
    // A difference in space, memory scope or episode is enough to drop an event, and this happens
    // before its number is looked at, so lastSeq stays as it was.
    const place = { space_id: 'community_cafe', memory_scope_id: 'elsewhere' };
    const start = play(...accepted);
    expect(groupAgentReducer(start, event(taskFrame('chunk', 0, { text: 'ab' }, place)))).toBe(start);
  });
});

describe('a message', () => {
  test('that is refused counts as unsent, and the next one starts without its error', () => {
    // The refusal has no run id and is matched by the client id. The message stays in the list but
    // changes from `sending` to `unconfirmed`.
    const refused = play(
      history(),
      sent,
      event(
        chatFrame({
          action: 'error',
          run_id: undefined,
          execution_binding: binding(),
          error: 'rate_limited',
        }),
      ),
    );
    expect(refused).toMatchObject({
      activeRun: null,
      banner: 'rate_limited',
      messages: [{ status: 'unconfirmed' }],
    });
    expect(groupAgentReducer(refused, sent).banner).toBeNull();
  });

  test('of another window isn’t answered here; when the agent is turned off, that applies to all windows', () => {
    // The app waits for `m1`, so an acceptance of `m2` isn't its own. The error about the surface
    // is applied although it names `m2` too, because it concerns the agent as a whole.
    const start = play(history(), sent);
    expect(groupAgentReducer(start, event(chatFrame({ messageId: 'm2' })))).toBe(start);
    const off = chatFrame({ action: 'error', messageId: 'm2', error: 'android_surface_disabled' });
    expect(groupAgentReducer(start, event(off)).capability.enabled).toBe(false);
  });

  test('whose answer was lost is looked up in the conversation', () => {
    // The timeout doesn't decide what became of the message; it marks the run as `unknown` until a
    // conversation arrives. The cases below start from this same state with three different
    // outcomes: not listed, listed, and listed with an answer.
    const lost = play(history(), sent, { type: 'ACCEPT_TIMEOUT' });
    expect(lost.activeRun?.status).toBe('unknown');
    expect(groupAgentReducer(lost, history())).toMatchObject({
      activeRun: null,
      needsReconcile: false,
      messages: [{ clientMessageId: 'm1', status: 'unconfirmed' }],
    });

    const found = groupAgentReducer(lost, history({ messages: [kept] }));
    expect(found).toMatchObject({
      activeRun: { runId: RUN, status: 'accepted' },
      messages: [{ id: 'kept' }],
    });
    // The answer is found by its run id, which it shares with the user's message. Taking it from
    // the conversation clears the run's fingerprint, so the late end with number 9 is ignored
    // instead of counting as a second, contradictory end.
    const answered = groupAgentReducer(found, history({ messages: [kept, message({ text: '好' })] }));
    expect(answered).toMatchObject({
      activeRun: null,
      runs: { [RUN]: { status: 'final', finalText: '好' } },
    });
    // The conversation already includes the last event, which arrives late.
    expect(groupAgentReducer(answered, end(9, { reply: '好' }))).toBe(answered);
  });
});

test('a run that began elsewhere is followed, and a run that is already followed keeps its pieces', () => {
  // The service reports number 4 for both runs, although only number 0 of RUN has arrived here.
  const active = (run: string) => ({
    execution_binding: binding(run),
    status: 'running' as const,
    last_seq: 4,
    client_message_id: 'm1',
  });
  const normalised = normalizeConversation(conversation({ active_runs: [active(RUN), active(OTHER_RUN)] }));
  const activeRuns = normalised.success ? normalised.value.activeRuns : [];
  // RUN keeps its local number 0 and text `ab`. OTHER_RUN is new here, so it starts at 4 and is
  // marked as having a gap, since its earlier pieces were never received.
  const state = restoreRuns(play(...accepted, chunk(0, 'ab')), activeRuns);
  expect(state).toMatchObject({
    activeRun: { runId: RUN, status: 'running' },
    runs: { [RUN]: { streamText: 'ab', lastSeq: 0 }, [OTHER_RUN]: { lastSeq: 4, hadGap: true } },
  });
  // A run that has ended here stays untouched even if an older list still calls it running; toBe
  // checks that its object isn't rebuilt.
  const ended = play(...accepted, end(0));
  expect(restoreRuns(ended, activeRuns).runs[RUN]).toBe(ended.runs[RUN]);
});

describe('the greeting', () => {
  const visit = { visitId: VISIT, conversationId: CONVERSATION, episodeId: binding().episode_id };
  const entered: GroupAgentAction = { type: 'VENUE_STARTED', visit, queued: true };
  // `fields` is spread last, so a case can replace the event, its number, its payload or its
  // visit.
  const greeted = (fields = {}) =>
    event(
      venueFrame('task', {
        event: 'final',
        seq: 1,
        payload: { result_kind: 'greeting', reply: '晚上好' },
        ...fields,
      }),
    );

  test('is shown once, and not after the member has written', () => {
    const state = play(history(), entered, greeted());
    expect(state).toMatchObject({
      greeting: { status: 'final', terminal: true, visible: true, text: '晚上好' },
      messages: [{ resultKind: 'greeting', visitId: VISIT }],
    });
    // The higher number makes no difference once the greeting is final, so no second message
    // appears.
    expect(groupAgentReducer(state, greeted({ seq: 2 }))).toBe(state);
    // Sending comes before the greeting here. The greeting still reaches its final status, but
    // stays hidden and adds no message.
    expect(play(history(), entered, sent, greeted())).toMatchObject({
      greeting: { status: 'final', visible: false, text: '' },
      messages: [{ role: 'user' }],
    });
  });

  test('of another visit or an older event changes nothing', () => {
    // The progress event already uses number 1, so the final event with the same number isn't
    // applied. Number 2 would be newer, but belongs to another visit.
    const state = play(
      history(),
      entered,
      greeted({ event: 'progress', payload: { phase: 'preparing_greeting' } }),
    );
    expect(state.greeting.status).toBe('pending');
    expect(groupAgentReducer(state, greeted())).toBe(state);
    expect(groupAgentReducer(state, greeted({ seq: 2, visit_id: 'venue_other' }))).toBe(state);
  });

  // A refusal with the binding of another run leaves the greeting open as `unknown`, and one with
  // its own binding ends it. `venue_entry_disabled` ends it whichever run is named.
  test.each([
    ['rate_limited', binding(OTHER_RUN), { status: 'unknown', terminal: false }],
    ['rate_limited', binding(), { status: 'failed', terminal: true }],
    ['venue_entry_disabled', binding(OTHER_RUN), { status: 'failed', terminal: true }],
  ])('that is refused with %s', (error, execution_binding, greeting) => {
    const run_id = execution_binding.run_id;
    const refused = event(venueFrame('chat', { action: 'error', error, run_id, execution_binding }));
    expect(play(history(), entered, refused).greeting).toMatchObject(greeting);
  });
});

test('a copied invitation is confirmed once the recommendation shows its receipt', () => {
  // Passing null gives the recommendation as it stood before the invitation was copied, without a
  // receipt.
  const shown = (receipt_id: string | null) =>
    history({
      recommendation_projection: projection([
        candidate({
          connection: {
            type: 'same_group_manual',
            status: receipt_id ? 'copied' : 'not_sent',
            receipt_id,
          },
        }),
      ]),
    });
  // The receipt is known locally but not yet shown by the recommendation, so the copy waits for
  // confirmation.
  const copied = play(
    shown(null),
    { type: 'COPY_STARTED', candidateId: '7', runId: RUN, clientMessageId: 'ic_android_1' },
    { type: 'COPY_RECEIPT_RECEIVED', candidateId: '7', receiptId: 'telemetry:1' },
  );
  const copyOf = (state: GroupAgentState) => state.actionsByCandidate['7']?.copy;
  // A different receipt doesn't confirm the copy; it stays pending and records the mismatch. The
  // matching case below starts from `copied` again, not from this result.
  expect(copyOf(groupAgentReducer(copied, shown('telemetry:2')))).toMatchObject({
    status: 'pending_confirmation',
    confirmationError: 'projection_mismatch',
  });
  expect(copyOf(groupAgentReducer(copied, shown('telemetry:1')))?.status).toBe('confirmed');
});

test('a vote is stored with the reply and can be removed', () => {
  // The span covers the first character, from 0 up to but not including 1. Its id is the key under
  // which the vote is stored.
  const span = { id: 'span_1', start: 0, end: 1, quote: '好' };
  const start = play(history({ messages: [message({ text: '好', reaction_spans: [span] })] }));
  const vote = (score: number | null): GroupAgentAction => ({
    type: 'REACTION_SAVED',
    runId: RUN,
    spanId: 'span_1',
    score,
  });
  // Removing the vote takes its key out and leaves an empty object, not a null score.
  const voted = groupAgentReducer(start, vote(-2));
  expect(voted.messages[0]?.reactionVotes).toEqual({ span_1: -2 });
  expect(groupAgentReducer(voted, vote(null)).messages[0]?.reactionVotes).toEqual({});
});

test('an error about loading disappears once the conversation has loaded', () => {
  // The failure sets `historyStatus` to `error`, and that is what allows the next history to clear
  // the banner.
  const failed = play({ type: 'HISTORY_FAILED', errorCode: 'network_error' });
  expect(failed.banner).toBe('network_error');
  expect(groupAgentReducer(failed, history()).banner).toBeNull();
});
