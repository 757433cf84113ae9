/*
 * Runs the whole facade against a replaced service, socket and clipboard, with a fake clock. Each
 * test gets a new facade and a new set of service answers from `beforeEach`, changes some of those
 * answers, and then acts through the public methods or through frames on the `events` bus. What
 * the facade sends over the socket is collected in `sent`; the rest is checked through
 * `getState()` and the calls of the mocks. Time passes only when a test advances it, so the delays
 * in the tests are also statements about the timers of the facade.
 */
import {
  binding,
  candidate,
  chatAccess,
  chatFrame,
  conversation,
  cupAccess,
  message,
  projection,
  RUN,
  taskFrame,
  VISIT,
  venueFrame,
} from '../../../test/agent';
import { events } from '../../platform/events';
import type { GroupAgentApi } from '../api';
import type { GroupAgentApiResult, GroupAgentFacade } from '../types';
import { createGroupAgentFacade } from '.';

/**
 * Both modes are allowed here and the venue is enabled. Tests that need a mode to be refused do it
 * through the answer for the conversation, not by changing this record.
 */
const CAPABILITIES = {
  surface: 'android_app',
  enabled: true,
  conversation_scope: 'global',
  projection_schema_version: 1,
  grounding_protocol_version: 'ga-grounding-v1',
  streaming: true,
  actions: { view_profile: true, invite_copy: true, admin_referral: true },
  venue_entry: {
    enabled: true,
    contract_version: 'venue-entry-v1',
    default_space_id: 'community_cafe',
    request_schema_version: 2,
    queue_schema_version: 2,
    greeting_ttl_seconds: 60,
  },
  execution_modes: {
    supported: true,
    contract_version: 1,
    request_schema_version: 3,
    queue_schema_version: 3,
    binding_schema_version: 1,
    default_mode: 'cafe_host',
    allowed_modes: ['cafe_host', 'group_agent'],
  },
};

const good = (data: unknown): GroupAgentApiResult => ({
  ok: true,
  status: 200,
  data,
  errorCode: null,
  retryable: false,
});
/**
 * Only 503 is marked as retryable. The status that a test picks therefore also decides whether the
 * facade may treat the answer as lost: 503 leaves a drink order open, while 404, 409 and 500 are
 * final answers to a request.
 */
const bad = (status: number, data: unknown = null): GroupAgentApiResult => ({
  ok: false,
  status,
  data,
  errorCode: `http_${status}`,
  retryable: status === 503,
});

/** What the service answers now; each answer can be replaced or held back. */
let service: Record<keyof GroupAgentApi, jest.Mock>;
/**
 * The parsed socket messages in the order in which they were sent, both chat messages and venue
 * events.
 */
let sent: { messageId: string; type: string; body: { text?: string; visit_id?: string } }[];
let facade: GroupAgentFacade;

/**
 * Reports the same state for the socket and both of its channels, so these tests don't cover a
 * connection that is only partly up.
 */
const socket = (state: string) =>
  events.emit('DidReceiveWebSocketState', { socket: state, chat_channel: state, task_channel: state });
/**
 * Advancing by 0 ms lets waiting promises and timers that are already due run, without moving the
 * clock towards any later timeout.
 */
const settle = () => jest.advanceTimersByTimeAsync(0);
/**
 * All frames are emitted before the first wait. They thus arrive as one burst, and the facade has
 * to keep their order by itself.
 */
const receive = async (...frames: { source_channel: string; message: object }[]) => {
  for (const frame of frames) events.emit('DidReceiveGroupAgentMessage', frame as never);
  await settle();
};

beforeEach(() => {
  // The clock is fixed because records in the tests carry absolute times. A greeting that expires
  // at 09:11:00, for example, still has 60 seconds left at the start.
  jest.useFakeTimers({ now: Date.parse('2026-03-01T09:10:00Z') });
  sent = [];
  service = {
    getAccountIdentity: jest.fn(async () => '1001'),
    getCapabilities: jest.fn(async () => good(CAPABILITIES)),
    getConversation: jest.fn(async () => good(conversation())),
    getChatAccess: jest.fn(async () => good(chatAccess())),
    getRun: jest.fn(async () => bad(404)),
  } as never;
  facade = createGroupAgentFacade({
    api: new Proxy(service, {
      // A method without a prepared answer gets a mock that answers 404, and the mock is stored so
      // that its calls can be counted. The lookup happens at each access, so a test can still put
      // its own mock into `service` after the facade has been created.
      get: (all, name: keyof GroupAgentApi) => {
        all[name] ??= jest.fn(async () => bad(404));
        return all[name];
      },
    }) as never,
    socket: {
      sendMessage: (text) => void sent.push(JSON.parse(text)),
      // Connects at once, within the call, so a test needs no separate step to bring the socket
      // up.
      ensureConnection: () => socket('connected'),
    },
    clipboard: { set: async () => true },
  });
});
afterEach(() => {
  facade.destroy();
  jest.useRealTimers();
});

/**
 * Brings the facade to the point where one message is sent but not yet acknowledged. The returned
 * id ties later frames and conversation records to that message.
 */
const talk = async () => {
  await facade.bootstrap();
  return facade.send(' 你好 ').clientMessageId!;
};

test('a message is sent with its place and mode, and no second one can be sent meanwhile', async () => {
  await facade.bootstrap();
  // Both refusals must leave `sent` empty, as the exact comparison below allows one entry only.
  expect([facade.send('  '), facade.send('😀'.repeat(4001))]).toMatchObject([
    { errorCode: 'blank_message' },
    { errorCode: 'message_too_long' },
  ]);
  // One such emoji takes two UTF-16 units, so this text has a `length` of 8000 and still passes,
  // while 4001 of them are refused. The limit counts code points, not units.
  const { clientMessageId } = facade.send('😀'.repeat(4000), { timezone: 'Asia/Shanghai' });
  expect(sent).toEqual([
    {
      action: 'receive',
      type: 'group_agent',
      messageId: clientMessageId,
      body: {
        text: '😀'.repeat(4000),
        episode_id: 'episode_1',
        space_id: 'community_cafe',
        venue_context: { timezone: 'Asia/Shanghai', mode_override: 'auto' },
      },
      execution_schema_version: 1,
      requested_execution_mode: 'cafe_host',
    },
  ]);
  expect(facade.send('又一条')).toMatchObject({ ok: false, errorCode: 'not_ready' });
});

test('a lost acknowledgement is replaced by the conversation', async () => {
  const messageId = await talk();
  service.getConversation.mockResolvedValue(
    good(
      conversation({
        messages: [
          message({ role: 'user', text: '你好', client_message_id: messageId }),
          message({ message_id: 'reply', text: '欢迎' }),
        ],
      }),
    ),
  );
  // Without an acknowledgement the run becomes `unknown` after 10 seconds, and the conversation is
  // read within the next 500 ms. The record with the same `client_message_id` then takes the place
  // of the local message, so the list holds two entries and not three.
  await jest.advanceTimersByTimeAsync(10_000);
  expect(facade.getState().activeRun?.status).toBe('unknown');
  await jest.advanceTimersByTimeAsync(500);
  expect(facade.getState()).toMatchObject({
    activeRun: null,
    messages: [{ role: 'user' }, { text: '欢迎' }],
  });
  expect(facade.isReady()).toBe(true);
});

test('frames are handled in order, even if the check of the account takes longer for the first one', async () => {
  const messageId = await talk();
  // Only the next check is slow; it is set after `talk()` so that nothing before the frames can
  // use it up. The checks for the later frames finish first, and frames handled as soon as their
  // own check is done would come out in the wrong order.
  service.getAccountIdentity.mockImplementationOnce(
    () => new Promise((resolve) => setTimeout(resolve, 50, '1001')),
  );
  const pieces = Array.from({ length: 400 }, (_, seq) => taskFrame('chunk', seq, { text: `${seq} ` }));
  await receive(chatFrame({ messageId }), ...pieces);
  await jest.advanceTimersByTimeAsync(50);
  expect(facade.getState().runs[RUN]?.streamText).toBe(pieces.map((_, seq) => `${seq} `).join(''));
});

test('after a missing piece, the final event brings the whole reply, and the conversation is read again', async () => {
  const messageId = await talk();
  // Piece 1 is missing between 0 and 2. The gap alone doesn't cause a read: the single call
  // counted below is the one from `bootstrap`.
  await receive(
    chatFrame({ messageId }),
    taskFrame('chunk', 0, { text: '一' }),
    taskFrame('chunk', 2, { text: '三' }),
  );
  expect(service.getConversation).toHaveBeenCalledTimes(1);
  await receive(taskFrame('final', 3, { reply: '一二三' }));
  expect(facade.getState().runs[RUN]?.finalText).toBe('一二三');
  await jest.advanceTimersByTimeAsync(500);
  expect(service.getConversation).toHaveBeenCalledTimes(2);
  expect(facade.getState().needsReconcile).toBe(false);
});

describe('the text field opens again by itself', () => {
  const answered = (messageId: string) =>
    good(
      conversation({
        messages: [
          message({ role: 'user', text: '你好', client_message_id: messageId }),
          message({ message_id: 'reply', text: '一二三' }),
        ],
      }),
    );

  // In the first case pieces 0 and 1 are missing but the final event arrives; in the second
  // nothing arrives at all. The frames are listed without a message id, because that is known only
  // after `talk()`, and the loop below adds it.
  test.each<[string, object[]]>([
    [
      'a piece of the reply',
      [chatFrame(), taskFrame('chunk', 2), taskFrame('final', 3, { reply: '一二三' })],
    ],
    ['the acknowledgement', []],
  ])('when %s got lost and the conversation cannot be read for a while', async (_lost, frames) => {
    const messageId = await talk();
    service.getConversation.mockClear().mockResolvedValue(bad(503));
    for (const frame of frames as { source_channel: string; message: object }[])
      await receive({ ...frame, message: { ...frame.message, messageId } });
    await jest.advanceTimersByTimeAsync(60_000);
    expect(facade.getState().needsReconcile).toBe(true);
    // Fewer than 12 reads in 60 seconds means that the facade keeps trying while the service is
    // down, but not every few seconds without end.
    expect(service.getConversation.mock.calls.length).toBeLessThan(12);
    service.getConversation.mockResolvedValue(answered(messageId));
    await jest.advanceTimersByTimeAsync(10_000);
    expect(facade.getState()).toMatchObject({ needsReconcile: false, activeRun: null });
    expect(facade.isReady()).toBe(true);
    // `mockClear` forgets the calls and keeps the answer. The last minute shows that the repeated
    // reads stop once the conversation has been brought up to date.
    service.getConversation.mockClear();
    await jest.advanceTimersByTimeAsync(60_000);
    expect(service.getConversation).not.toHaveBeenCalled();
  });

  test('when the end of a run got lost and the service cannot say at first how it ended', async () => {
    const messageId = await talk();
    await receive(chatFrame({ messageId }));
    // A 503 says nothing about the run, so the field has to stay closed after the refresh. A 404
    // would end the run instead, as a later test shows. The next lookup must follow by itself
    // within a second.
    service.getRun.mockResolvedValue(bad(503));
    await facade.refresh();
    expect(facade.isReady()).toBe(false);
    const record = { run_id: RUN, execution_binding: binding(RUN), last_seq: 7, terminal: true };
    service.getRun.mockResolvedValue(good({ ...record, status: 'completed' }));
    await jest.advanceTimersByTimeAsync(1000);
    expect(facade.isReady()).toBe(true);
  });
});

test('a message that is in the conversation counts as sent', async () => {
  const messageId = await talk();
  const messages = [message({ role: 'user', text: '你好', client_message_id: messageId }), message()];
  service.getConversation.mockResolvedValue(good(conversation({ messages })));
  await facade.refresh();
  service.getConversation.mockClear();
  // 11 seconds is just past the 10 seconds after which a missing acknowledgement leads to a read.
  // Finding the message in the conversation must therefore have stopped that wait.
  await jest.advanceTimersByTimeAsync(11_000);
  expect(service.getConversation).not.toHaveBeenCalled();
});

// No frame follows the acknowledgement, so the end of the run can only come from `getRun`, within
// 3 seconds. Its `timed_out` is shown as the status `error`, with the original word kept as
// `terminalReason`.
test('a run without a final event is looked up', async () => {
  const messageId = await talk();
  await receive(chatFrame({ messageId }));
  const record = { run_id: RUN, execution_binding: binding(RUN), last_seq: 7, terminal: true };
  service.getRun.mockResolvedValue(good({ ...record, status: 'timed_out' }));
  await jest.advanceTimersByTimeAsync(3000);
  expect(facade.getState()).toMatchObject({
    activeRun: null,
    runs: { [RUN]: { status: 'error', terminalReason: 'timed_out' } },
  });
  expect(facade.isReady()).toBe(true);
});

test('a run that the service doesn’t know any more is ended', async () => {
  const messageId = await talk();
  await receive(chatFrame({ messageId }));
  // `getRun` answers 404 by default, which is what makes the run unknown here.
  await facade.refresh();
  expect(facade.getState()).toMatchObject({ activeRun: null, runs: { [RUN]: { status: 'error' } } });
  expect(facade.isReady()).toBe(true);
});

test('a drink whose answer was lost is retried with the identical order, also after a refresh', async () => {
  await facade.bootstrap();
  service.startDrinkSession = jest.fn(async () => bad(503));
  const order = { appearanceKey: 'dirty' };
  expect(await facade.startChatSession(order)).toMatchObject({ ok: false, retryable: true });
  // Reading the cups must not clear the open order. If it did, the next call would create a second
  // order with a new key instead of being refused.
  await facade.refreshChatAccess();
  expect(await facade.startChatSession(order)).toMatchObject({ errorCode: 'start_in_progress' });

  const none = { status: 'none', search_confirmation_id: null, confirmed_search_intent: null, code: null };
  service.startDrinkSession.mockResolvedValue(
    good({ chat_access: cupAccess(), pending_search_outcome: none }),
  );
  expect(await facade.retryStartChatSession()).toMatchObject({ ok: true });
  const [first, second] = service.startDrinkSession.mock.calls;
  // The comparison covers the whole request including the idempotency key, so a retry that built a
  // new order would fail here.
  expect(second).toEqual(first);
  expect(first?.[0]).toMatchObject({ drink_key: 'coffee', replace_active: false, pending_search_ref: null });
  // The retry has started a cup, so another drink now needs the member's consent to replace it,
  // and there is no order left to retry.
  expect(await facade.startChatSession(order)).toMatchObject({ action: 'confirm_replace' });
  expect(await facade.retryStartChatSession()).toMatchObject({ errorCode: 'no_retryable_start' });
});

test('two orders at the same moment start one cup', async () => {
  await facade.bootstrap();
  service.startDrinkSession = jest.fn(async () => bad(503));
  const order = { appearanceKey: 'dirty' };
  // Both calls start before either has sent anything. The first records its order without a
  // further wait after its checks, so the second finds it and is refused.
  const answers = await Promise.all([facade.startChatSession(order), facade.startChatSession(order)]);
  expect(service.startDrinkSession).toHaveBeenCalledTimes(1);
  expect(answers).toContainEqual({ ok: false, errorCode: 'start_in_progress' });
});

test('a contradictory record of the cups is requested again only once', async () => {
  await facade.bootstrap();
  const daily = { ...chatAccess().daily, date: '2026-03-02' };
  // The service repeats the same conflicting record when it is asked. A facade that reacted to the
  // conflict in its own read as well would ask again and again during the 10 seconds.
  service.getChatAccess.mockClear().mockResolvedValue(good(chatAccess({ daily })));
  const messageId = facade.send('你好').clientMessageId;
  await receive(chatFrame({ messageId, chat_access: chatAccess({ daily }) }));
  await jest.advanceTimersByTimeAsync(10_000);
  expect(service.getChatAccess).toHaveBeenCalledTimes(1);
});

test('a refused drink isn’t retried, and the reason is kept', async () => {
  await facade.bootstrap();
  const error = { code: 'membership_required', retryable: false, action: 'open_membership' };
  // The refusal brings its own cups with revision 9, and the check below expects exactly these, so
  // no separate read is needed to show them.
  service.startDrinkSession = jest.fn(async () =>
    bad(409, { error, chat_access: chatAccess({ revision: 9 }) }),
  );
  expect(await facade.startChatSession({ appearanceKey: 'dirty' })).toMatchObject({
    errorCode: 'membership_required',
    action: 'open_membership',
  });
  expect(facade.getState().chatAccess).toMatchObject({ pendingOperation: null, snapshot: { revision: 9 } });
});

test('after another sign-in, the last member’s data are gone and late answers are ignored', async () => {
  await talk();
  let late = (_: GroupAgentApiResult) => {};
  // Only this one read is held back; later ones get the usual answer. The promise calls its
  // executor at once, so `late` is already the real `resolve` when it is used below.
  service.getChatAccess.mockReturnValueOnce(
    new Promise((resolve) => {
      late = resolve;
    }),
  );
  const read = facade.refreshChatAccess();
  service.getAccountIdentity.mockResolvedValue('1002');
  const other = { ...binding(), user_id: '1002', conversation_id: 'ga_mode_cafe_1002' };
  service.getConversation.mockResolvedValue(
    good(conversation({ conversation_id: other.conversation_id, execution_binding: other })),
  );
  // The frame makes the facade check the account, which is now 1002. Its text must not show up
  // anywhere, and the older read is released only after the change, when its fence no longer
  // holds.
  await receive(taskFrame('chunk', 0, { text: '秘密' }));
  late(good(cupAccess()));
  expect(await read).toMatchObject({ errorCode: 'stale_chat_access_response' });
  expect(facade.getState()).toMatchObject({
    conversationId: 'ga_mode_cafe_1002',
    messages: [],
    runs: {},
    activeRun: null,
    chatAccess: { snapshot: { revision: 8 } },
  });
});

// The actions are functions because the table is built before `beforeEach` has created a facade.
test.each<[string, () => Promise<{ errorCode?: string | null }>, keyof GroupAgentApi]>([
  ['new talk', () => facade.startEpisode(), 'startEpisode'],
  ['drink', () => facade.startChatSession({ appearanceKey: 'latte' }), 'startDrinkSession'],
  ['card', () => facade.authorizeCandidate('person_1', 'view_profile'), 'authorizeArtifact'],
])('a %s that the last member has requested isn’t carried out for the next one', async (_, ask, request) => {
  await facade.bootstrap();
  const asked = jest.fn(async () => good({}));
  service[request] = asked;
  // The account changes without any event, so each action has to find out by its own check before
  // it sends the request. The second call of `getCapabilities` shows that the facade starts again
  // for the new member.
  service.getAccountIdentity.mockResolvedValue('1002');
  expect(await ask()).toMatchObject({ ok: false, errorCode: 'account_changed' });
  await settle();
  expect(asked).not.toHaveBeenCalled();
  expect(service.getCapabilities).toHaveBeenCalledTimes(2);
});

test('a conversation that can’t be loaded is reported and can be retried', async () => {
  service.getConversation.mockResolvedValueOnce(bad(500));
  await facade.bootstrap();
  expect(facade.getState()).toMatchObject({ historyStatus: 'error', banner: 'http_500' });
  expect(await facade.refresh('user_retry')).toMatchObject({ ok: true });
  // With a conversation already on the screen, a failed read is kept quiet: status and banner stay
  // as they were. Only the failed first load is shown as an error.
  service.getConversation.mockResolvedValueOnce(bad(500));
  await facade.refresh();
  expect(facade.getState()).toMatchObject({ historyStatus: 'loaded', banner: null });
});

describe('the greeting', () => {
  const visitOf = (index: number) => sent[index]?.body.visit_id;

  test('doesn’t keep the member from writing first', async () => {
    await facade.bootstrap();
    const { visitId: visit_id } = facade.enterVenue({ visitId: VISIT });
    const accepted = { action: 'accepted', effective_mode: 'day', expires_at: '2026-03-01T09:11:00Z' };
    await receive(venueFrame('chat', { visit_id, ...accepted }));
    expect(facade.getState().greeting.status).toBe('pending');
    const { execution_binding } = venueFrame('chat', {}).message as { execution_binding: object };
    const run = { execution_binding, status: 'running', input_kind: 'venue_event' } as never;
    // The active run comes from the venue event and not from a message. It leaves the text field
    // open but still blocks a change of mode, since the greeting is bound to the present one.
    service.getConversation.mockResolvedValue(good(conversation({ active_runs: [run] })));
    await facade.refresh();
    expect(facade.isReady()).toBe(true);
    expect(await facade.setExecutionMode('group_agent')).toMatchObject({ errorCode: 'execution_mode_busy' });
    expect(facade.send('先来杯咖啡')).toMatchObject({ ok: true });
    expect(facade.isReady()).toBe(false);
  });

  test('is requested until the service has none, and again when the member asks for it', async () => {
    // Before the start an entry is only queued. Leaving drops it, which is why `sent` later holds
    // just the second visit.
    expect(facade.enterVenue()).toMatchObject({ ok: true, queued: true });
    expect(sent).toEqual([]);
    facade.leaveVenue();
    await facade.bootstrap();
    const visitId = '0a1b2c3d-0000-4000-8000-0000000000aa';
    expect(facade.enterVenue({ visitId })).toMatchObject({ ok: true, queued: false });
    // The same visit with the same wishes changes nothing, whereas the same id with another
    // `modeOverride` is a conflict. Neither sends a second event.
    expect(facade.enterVenue({ visitId })).toMatchObject({ unchanged: true });
    expect(facade.enterVenue({ visitId, modeOverride: 'day' })).toMatchObject({
      errorCode: 'idempotency_conflict',
    });
    expect(sent).toMatchObject([{ type: 'group_agent_event', body: { visit_id: visitId } }]);
    service.getConversation.mockClear();
    // The first read comes after 8 seconds and 24 more follow at intervals of 3 seconds, which
    // makes 25 reads in 80 seconds. After that the greeting counts as `unknown`, and only a manual
    // request reads again.
    await jest.advanceTimersByTimeAsync(8000 + 24 * 3000);
    expect(service.getConversation).toHaveBeenCalledTimes(25);
    await jest.advanceTimersByTimeAsync(60_000);
    expect(service.getConversation).toHaveBeenCalledTimes(25);
    expect(facade.getState().greeting.status).toBe('unknown');
    await facade.recoverVenue({ manual: true });
    expect(service.getConversation).toHaveBeenCalledTimes(26);
  });

  test('is requested again, for the same visit, if the service doesn’t know the visit', async () => {
    await facade.bootstrap();
    const { visitId } = facade.enterVenue();
    // `not_found` means that the event never reached the service. It is sent once more with the
    // same id, so that it remains one visit.
    const venue_visit = { visit_id: visitId!, state: 'not_found', run_id: null, greeting: null } as const;
    service.getConversation.mockResolvedValue(good(conversation({ venue_visit })));
    await jest.advanceTimersByTimeAsync(8000);
    expect([visitOf(0), visitOf(1)]).toEqual([visitId, visitId]);
  });
});

describe('an invitation', () => {
  // Without a receipt the card is still `not_sent`; with one it is `copied`, as the service shows
  // it after it has accepted the report.
  const shown = (receipt_id: string | null = null) => {
    const status = receipt_id ? 'copied' : 'not_sent';
    const connection = { type: 'same_group_manual', status, receipt_id } as const;
    return good(conversation({ recommendation_projection: projection([candidate({ connection })]) }));
  };
  const authorised = good({
    execution_binding: binding(RUN),
    candidate: candidate(),
    recommendation_projection: projection(),
  });
  const copyOf = () => facade.getState().actionsByCandidate['7']?.copy;

  // Runs after the outer `beforeEach`, so `service` and `facade` already exist, and the card is in
  // the conversation before each test begins.
  beforeEach(async () => {
    service.getConversation.mockResolvedValue(shown());
    service.authorizeArtifact = jest.fn(async () => authorised);
    await facade.bootstrap();
  });

  test('that was copied is reported until the service confirms it, always with the same id', async () => {
    // The clipboard has the text although the report fails, hence `ok: false` together with
    // `localCopied: true`. The state `local_only` allows the next attempt.
    const report = jest.fn(async () => bad(503));
    service.reportInviteCopied = report;
    expect(await facade.copyInvite('7')).toMatchObject({ ok: false, localCopied: true });
    expect(copyOf()?.status).toBe('local_only');
    // A report that is bound to another run leaves the card free for the next try.
    report.mockResolvedValueOnce(good({ execution_binding: binding(), receipt_id: 'telemetry:1' }));
    expect(await facade.copyInvite('7')).toMatchObject({ errorCode: 'run_binding_conflict' });
    expect(copyOf()?.status).toBe('local_only');

    report.mockResolvedValueOnce(good({ execution_binding: binding(RUN), receipt_id: 'telemetry:1' }));
    service.getConversation.mockResolvedValue(shown('telemetry:1'));
    expect(await facade.copyInvite('7')).toMatchObject({
      ok: true,
      confirmed: true,
      receiptId: 'telemetry:1',
    });
    const ids = (report.mock.calls as unknown as [{ client_message_id: string }][]).map(
      ([body]) => body.client_message_id,
    );
    // There were three reports, and a set of size 1 means that they all carried the same id. A new
    // id for each try could make one copy count several times.
    expect(new Set(ids).size).toBe(1);
  });

  test('whose text has changed in the meantime isn’t copied', async () => {
    // The authorisation succeeds, but its text differs from the one on the card. Nothing may be
    // copied then, and no copy state may remain.
    const data = { ...(authorised.data as object), candidate: candidate({ invite_text: '别的' }) };
    service.authorizeArtifact.mockResolvedValue(good(data));
    expect(await facade.copyInvite('7')).toMatchObject({ errorCode: 'stale_artifact' });
    expect(copyOf()).toBeUndefined();
  });
});

test.each([
  ['read again', () => facade.refresh()],
  ['left', () => facade.setExecutionMode('cafe_host')],
])('a mode that is no longer allowed is replaced by the café when it is %s', async (_when, act) => {
  await facade.bootstrap();
  const group = {
    ...binding(),
    execution_mode: 'group_agent' as const,
    conversation_id: 'ga_mode_group_1001',
  };
  const groupTalk = conversation({
    conversation_id: group.conversation_id,
    execution_binding: group,
    memory_scope_id: 'community_cafe_mode_group',
  });
  service.getConversation.mockResolvedValueOnce(good(groupTalk));
  expect(await facade.setExecutionMode('group_agent')).toMatchObject({ ok: true });
  expect(facade.getState()).toMatchObject({
    executionMode: 'group_agent',
    executionModeNotice: '原群智能体暂无对话，发送消息开始聊天。',
  });
  // Just one read is answered with 403; the next gets the usual conversation of the café. The
  // caller still receives the 403, although a loaded conversation is on the screen again.
  service.getConversation.mockResolvedValueOnce(bad(403));
  expect(await act()).toMatchObject({ status: 403 });
  expect(facade.getState()).toMatchObject({
    executionMode: 'cafe_host',
    historyStatus: 'loaded',
    conversationId: binding().conversation_id,
  });
  // The refusal is remembered: the mode stays closed even though the service would now answer a
  // read normally.
  expect(await facade.setExecutionMode('group_agent')).toMatchObject({
    errorCode: 'execution_mode_forbidden',
  });
});

test('the operators’ conversation is separate; if it fails, the member’s own one is shown again', async () => {
  service.getConversation.mockResolvedValue(good(conversation({ messages: [message()] })));
  await facade.bootstrap();
  // The failed switch must undo itself completely, including `switching`, and bring back the
  // member's own message instead of an empty screen.
  service.getConversation.mockResolvedValueOnce(bad(500));
  await facade.setAdminMode(true);
  expect(facade.getState()).toMatchObject({
    debug: { adminMode: false, switching: false },
    banner: 'http_500',
    messages: [{ text: '欢迎回来' }],
  });
  const admin = { conversation_id: 'admin', episode_id: 'a', messages: [] };
  service.getConversation.mockResolvedValueOnce(good(admin));
  expect(await facade.setAdminMode(true)).toMatchObject({ ok: true });
  expect(facade.getState()).toMatchObject({ conversationId: 'admin', messages: [] });
  // The cups belong to the member, so they aren't read while the operators' conversation is shown.
  expect(await facade.refreshChatAccess()).toMatchObject({ errorCode: 'not_available' });
  expect(await facade.setAdminMode(false)).toMatchObject({ ok: true });
  expect(facade.getState().messages).toHaveLength(1);
});

test('after its end, late answers change nothing', async () => {
  const heard = jest.fn();
  facade.subscribe(heard);
  const starting = facade.bootstrap();
  await settle();
  facade.destroy();
  // Subscribing calls the listener at once, and the start may have called it too. Those calls are
  // cleared, so that only calls after `destroy` count.
  heard.mockClear();
  await starting;
  socket('connected');
  expect(heard).not.toHaveBeenCalled();
  expect(facade.send('你好')).toMatchObject({ ok: false });
});
