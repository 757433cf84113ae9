/** @jest-environment node */
import { randomUUID } from 'node:crypto';
import WebSocket from 'ws';
import { adaptCapability } from '../../src/agent/capability';
import { adaptChatAccess, adaptStartDrinkSessionSuccess } from '../../src/agent/chatAccessRecord';
import { normalizeConversation } from '../../src/agent/conversation';
import { adaptGroupAgentEvent } from '../../src/agent/events';
import {
  createInitialGroupAgentState,
  type GroupAgentAction,
  groupAgentReducer,
} from '../../src/agent/reducer';
import type { AdapterResult, GroupAgentState } from '../../src/agent/types';
import { assistantSupported } from '../../src/shell/aiEntry';
import type { ExecutionMode } from '../../src/store/records/groupAgent';
import { buildTerminalView } from '../../src/terminal/AgentTerminal/view';
import { startService } from '../../test/service';
import { chats, type Disturb } from '../chat/chats';
import { agent } from './agent';

// All frames pass the app's own checks, which refuse a record for a single wrong key.

// biome-ignore lint/suspicious/noExplicitAny: frames of many shapes
type Frame = Record<string, any>;

/**
 * Unwraps the result of an adapter. A refused record throws with the adapter's reason, so the test
 * shows why the app would reject it.
 */
function valid<Value>(result: AdapterResult<Value>): Value {
  if (!result.success) throw new Error(result.safeReason);
  return result.value;
}

/**
 * The fixed `idempotency_key` makes a second request with this body a repetition of the first, not
 * another cup. A test with a waiting search overrides `pending_search_ref`.
 */
const drink = {
  drink_key: 'coffee',
  idempotency_key: 'ga_android_1',
  replace_active: false,
  pending_search_ref: null,
};
const venue_context = { timezone: 'Asia/Shanghai', mode_override: 'day' };

/** Stands in for a member's app: its socket, its requests, and its state. */
async function guest(slug: string) {
  const { service, world } = await startService();
  // The socket and fetch need a server that really listens. Port 0 lets the system choose a free
  // port, so test files running at the same time don't collide.
  await service.http.listen({ port: 0, host: '127.0.0.1' });
  Object.assign(agent(world).pace, { step: 1, piece: 0 });
  const token = world.signIn(world.member(slug));
  const frames: Frame[] = [];
  let state: GroupAgentState = createInitialGroupAgentState();
  // Does nothing at first, so a frame that comes while nobody is waiting can call it too.
  let arrived = () => {};
  let socket: WebSocket;

  /** Waits for the first frame that fits. It may have arrived already. */
  async function frame(fits: (frame: Frame) => unknown): Promise<Frame> {
    // Looks through the stored frames before waiting, and again after each new one. Nothing is
    // awaited between the search and setting `arrived`, so no frame can slip through. `arrived`
    // holds one waiter: a second call made during the wait would replace the first, which would
    // then never wake, so calls mustn't overlap.
    for (;;) {
      const found = frames.find(fits);
      if (found) return found;
      await new Promise<void>((resolve) => {
        arrived = resolve;
      });
    }
  }

  // Can be called again after `cut`. It replaces the socket but keeps `frames` and `state`, so a
  // test sees what came over both connections, as an app that reconnects does.
  async function connect() {
    socket = new WebSocket(`${service.http.listeningOrigin.replace('http', 'ws')}/cable`);
    socket.on('message', (data) => {
      const message: Frame = JSON.parse(String(data));
      frames.push(message);
      // Just these two types change the app's state. Other frames, such as the one that accepts a
      // message, are only kept in `frames`.
      if (message.type === 'group_agent' || message.type === 'task') {
        const source_channel = message.type === 'task' ? 'task' : 'chat';
        const event = valid(adaptGroupAgentEvent({ source_channel, message }));
        const action = { type: 'AGENT_EVENT', event, createdAt: null } as GroupAgentAction;
        state = groupAgentReducer(state, action);
      }
      arrived();
    });
    await new Promise((resolve) => socket.on('open', resolve));
    socket.send(JSON.stringify({ type: 'connect', token, session_key: null }));
    // Takes the first message after `connect` as the service's answer, so nothing is sent before
    // the service has reacted to the token.
    await new Promise((resolve) => socket.on('message', resolve));
  }

  const headers = { authorization: `Bearer ${token}` };
  async function ask(method: 'GET' | 'POST' | 'PUT' | 'DELETE', url: string, payload?: object) {
    // Calls the service directly, without the network. The answer must be JSON, and its keys are
    // spread after the status code, so a `status` at its top level would hide the code.
    const answer = await service.http.inject({ method, url, payload, headers });
    return { status: answer.statusCode, ...answer.json() };
  }

  /** Reads the conversation as the app does when it opens or comes back. */
  async function load(query = 'execution_mode=cafe_host') {
    const { data } = await ask('GET', `/micro/group_agent/conversation?surface=android_app&${query}`);
    const history = valid(normalizeConversation(data));
    // The history goes through the same reducer as the live frames, so the tests also cover how
    // the two are merged.
    state = groupAgentReducer(state, { type: 'HISTORY_RECEIVED', history, searchLogs: [], reason: 'test' });
    // `raw` keeps the record as it was sent, for tests that have to hand parts of it back
    // unchanged.
    return { ...history, raw: data };
  }

  /** Sends a message in one of the conversations and returns the frame that accepts or refuses it. */
  async function say(
    text: string,
    messageId: string = randomUUID(),
    mode: ExecutionMode | 'admin' = 'cafe_host',
  ) {
    const admin = mode === 'admin';
    // Loading first gives the current episode, which a message outside the admin conversation has
    // to name. It also brings the state up to date before the message is added.
    const { episodeId: episode_id } = await load(admin ? 'bucket=admin' : `execution_mode=${mode}`);
    const message = {
      id: messageId,
      clientMessageId: messageId,
      text,
      role: 'user',
      status: 'sending',
    } as const;
    // The message enters the state before it is sent, as in the app, so the frames that follow
    // find it there.
    state = groupAgentReducer(state, {
      type: 'SEND_STARTED',
      message: { ...message, source: 'local', runId: null, createdAt: null },
    });
    // Counted before sending. When a test repeats a message id, the earlier answer has the same
    // id: with 7 frames stored, only those from index 7 on can be the new answer.
    const known = frames.length;
    const body = admin
      ? { text, metadata: { admin_mode: true } }
      : { text, episode_id, space_id: 'community_cafe', venue_context };
    const bound = { execution_schema_version: 1, requested_execution_mode: mode };
    // An admin message names neither schema version nor mode. Spreading `false` adds no keys.
    const request = { action: 'receive', type: 'group_agent', messageId, body, ...(!admin && bound) };
    socket.send(JSON.stringify(request));
    return frame((one) => one.messageId === messageId && frames.indexOf(one) >= known);
  }

  // An error or a skipped run counts as an end too, so `hear` returns its payload and the test
  // fails on the content instead of waiting until it times out.
  const isEnd = (run: string) => (one: Frame) =>
    one.body?.group_agent?.run_id === run && /final|error|skipped/.test(one.body.group_agent.event);

  async function hear(run: string): Promise<Frame> {
    return (await frame(isEnd(run))).body.group_agent.payload;
  }

  await connect();
  return {
    world,
    faults: service.faults,
    origin: service.http.listeningOrigin,
    headers,
    ask,
    load,
    say,
    hear,
    frame,
    connect,
    // A function, because each action replaces the state. A plain property would keep the state
    // from the moment `guest` returned.
    state: () => state,
    /** Sends a message and waits for the whole reply. */
    talk: async (text: string) => hear((await say(text)).run_id),
    /** Repeats, delays or drops frames on their way to the app. */
    disturb(how?: Disturb) {
      chats(world).disturb = how;
    },
    // Drops the connection without the closing handshake, as when a phone loses its network.
    cut: () => socket.terminate(),
    async enter(visit_id: string = randomUUID()) {
      const { episodeId: episode_id } = await load();
      // As in `say`, only later frames count, so entering twice with one visit id gives the second
      // answer.
      const known = frames.length;
      socket.send(
        JSON.stringify({
          action: 'receive',
          type: 'group_agent_event',
          body: {
            event_name: 'venue_entered',
            space_id: 'community_cafe',
            visit_id,
            episode_id,
            venue_context,
          },
          execution_schema_version: 1,
          requested_execution_mode: 'cafe_host',
        }),
      );
      return frame((one) => one.visit_id === visit_id && frames.indexOf(one) >= known);
    },
  };
}

test.each([
  ['lin-zhixia', 'cafe_host'],
  ['chen-muye', 'cafe_host'],
  ['su-he', 'cafe_host'],
  ['he-jingchuan', 'ai_assistant'],
  ['gao-yuan', 'ai_assistant'],
])('%s can use only %s', async (slug, entry) => {
  const { ask } = await guest(slug);
  const question = '/micro/group_agent/client_capabilities?surface=android_app';
  const { data } = await ask('GET', `${question}&ai_assistant_schema=1`);
  expect(assistantSupported(data)).toBe(entry === 'ai_assistant');
  const inVenue = entry === 'cafe_host';
  // Without `ai_assistant_schema`, the same route answers in the form that adaptCapability reads,
  // and it is enabled only for members of the venue.
  expect(valid(adaptCapability((await ask('GET', question)).data)).enabled).toBe(inVenue);
  // The side a member can't use answers differently: the venue with 404, the assistant with 403.
  expect((await ask('GET', '/micro/cafe_host/chat_access')).status).toBe(inVenue ? 200 : 404);
  expect((await ask('GET', '/micro/ai_assistant/notifications')).status).toBe(inVenue ? 403 : 200);
});

test('a reply arrives in pieces without a gap, and the conversation stores the same text', async () => {
  const me = await guest('lin-zhixia');
  const { reply } = await me.talk('谢谢');
  const [run] = Object.values(me.state().runs);
  // `streamText` is joined from the pieces and `finalText` comes with the end of the run. That
  // both equal the reply shows that no piece was lost, doubled or out of order.
  expect(run).toMatchObject({ status: 'final', hadGap: false, finalText: reply, streamText: reply });
  expect(me.state().activeRun).toBeNull();
  expect((await me.load()).messages.map(({ role, text }) => [role, text])).toEqual([
    ['user', '谢谢'],
    ['assistant', reply],
  ]);
});

test('each visit is greeted once, and a lost greeting can be found by the visit’s id', async () => {
  const me = await guest('chen-muye');
  // An unknown visit is reported as a status, not as an error, so the app can ask before it knows
  // whether its greeting was stored.
  expect((await me.load('execution_mode=cafe_host&visit_id=venue_1')).venueVisit).toMatchObject({
    status: 'not_found',
  });
  const visit = randomUUID();
  const entered = await me.enter(visit);
  const { reply } = await me.hear(entered.run_id);
  // The second entry points to the run of the first instead of starting another.
  expect(await me.enter(visit)).toMatchObject({ action: 'idempotent', run_id: entered.run_id });
  const { venueVisit, messages } = await me.load(`execution_mode=cafe_host&visit_id=${visit}`);
  expect(venueVisit).toMatchObject({ status: 'final', text: reply });
  // toMatchObject also compares the length of an array, so this fails if a second greeting is
  // stored.
  expect(messages).toMatchObject([{ resultKind: 'greeting', text: reply }]);
});

test('a search waits for a cup, continues by itself, and its cards can be used', async () => {
  const me = await guest('lin-zhixia');
  const refused = await me.talk('想找个能跑工厂客户的 最好苏州这边');
  // The refusal is an ordinary reply with a control code, and it carries no cards.
  expect(refused).toMatchObject({ chat_access_control: { code: 'chat_session_required' } });
  expect(refused.recommendation_projection).toBeUndefined();

  const before = valid(adaptChatAccess((await me.ask('GET', '/micro/cafe_host/chat_access')).data));
  expect(before).toMatchObject({ mode: 'ordinary', pendingSearch: { intent: 'people_search' } });
  // Names the waiting search, so the new cup takes it over: it is reported as claimed and is no
  // longer pending. This first cup is the free one, which leaves 0 for the day.
  const started = await me.ask('POST', '/micro/cafe_host/drink_sessions', {
    ...drink,
    pending_search_ref: before.pendingSearch!.ref,
  });
  expect(valid(adaptStartDrinkSessionSuccess(started.data))).toMatchObject({
    chatAccess: { mode: 'active', daily: { complimentaryRemaining: 0 }, pendingSearch: null },
    pendingSearchOutcome: { status: 'claimed', confirmedSearchIntent: 'people_search' },
  });

  // The message doesn't say whom to look for, so the result has to come from the search that was
  // waiting.
  await me.talk('继续刚才的查找');
  const { projection, searchLogs } = me.state();
  expect(projection?.candidates[0]).toMatchObject({ display_name: '顾海峰', source_scope: 'same_group' });
  expect(searchLogs).toMatchObject([{ resource: 'users', candidate_names: ['顾海峰'] }]);

  const [card] = projection!.candidates;
  const { raw } = await me.load();
  const { execution_binding, run_id, receipt_id } = raw.recommendation_projection;
  // The route takes the second part of `receipt_id`, split at the colons: 'a:b' gives 'b'. The
  // binding goes back exactly as it was received.
  const authorised = await me.ask(
    'POST',
    `/micro/group_agent/artifacts/${receipt_id.split(':')[1]}/authorize?surface=android_app`,
    { execution_binding, candidate_id: card!.candidate_id, action: 'invite_copy' },
  );
  expect(authorised.data.candidate).toMatchObject({ invite_text: card!.invite_text });
  const copied = await me.ask('POST', '/micro/group_agent/telemetry?surface=android_app', {
    event_name: 'invite_copied',
    run_id,
    payload: { candidate_id: card!.candidate_id },
  });
  const referred = await me.ask('POST', '/users/group_agent_admin_notify', {
    candidate_id: card!.candidate_id,
    run_id,
    applicant_wechat: '',
  });
  // Loading again shows that the service has stored both receipts with the card, and that they
  // don't exist only in the answers to the two requests.
  await me.load();
  expect(me.state().projection?.candidates[0]).toMatchObject({
    connection: { status: 'copied', receipt_id: copied.data.receipt_id },
    admin_referral: { status: 'requested', receipt_id: referred.data.receipt_id },
  });
});

test('if the only person found is refused, no card is left', async () => {
  const me = await guest('lin-zhixia');
  await me.ask('POST', '/micro/cafe_host/drink_sessions', drink);
  await me.talk('有没有会竹编的');
  expect(buildTerminalView(me.state()).candidates).toMatchObject([{ title: '沈秀兰' }]);
  await me.talk('她不行');
  // Checked twice: here after the live frames, and below after loading, so that the history can't
  // bring the card back.
  expect(buildTerminalView(me.state()).candidates).toEqual([]);
  await me.load();
  expect(buildTerminalView(me.state()).candidates).toEqual([]);
});

test('a cup whose answer is lost has started, and repeating the request doesn’t use up a second one', async () => {
  const me = await guest('lin-zhixia');
  const body = JSON.stringify(drink);
  // Uses fetch instead of `ask`, so the lost answer reaches the test as a failed request, just as
  // in the app.
  const start = () =>
    fetch(`${me.origin}/micro/cafe_host/drink_sessions`, {
      method: 'POST',
      body,
      headers: { ...me.headers, 'content-type': 'application/json' },
    });
  // With `times: 1` only the first request loses its answer, and the repetition gets through.
  me.faults.add({ on: /drink_sessions/, times: 1, loseAnswer: true });
  await expect(start()).rejects.toThrow();
  const { data } = (await (await start()).json()) as Frame;
  // Two requests, but one cup used. The answer to the second describes the cup that the first one
  // started.
  expect(data.chat_access).toMatchObject({
    mode: 'active',
    daily: { complimentary_used: 1, vip_used: 0 },
  });
});

test('a vote on a passage is stored until it is removed', async () => {
  const me = await guest('lin-zhixia');
  await me.ask('POST', '/micro/cafe_host/drink_sessions', drink);
  await me.talk('找个懂冷链的');
  // Returns the status together with the votes from a fresh load, so each line below checks what
  // is stored and not just what was answered.
  const vote = async (method: 'PUT' | 'DELETE', span: string, body?: object) => {
    const [run] = Object.keys(me.state().runs);
    const { status } = await me.ask(method, `/micro/group_agent/runs/${run}/reactions/${span}`, body);
    return [status, (await me.load()).messages.at(-1)!.reactionVotes];
  };
  expect(await vote('PUT', 'span_1', { score: 2 })).toEqual([200, { span_1: 2 }]);
  // A score of 3 is refused with 400 and an unknown passage with 404. In both cases the earlier
  // vote of 2 stays.
  expect(await vote('PUT', 'span_1', { score: 3 })).toEqual([400, { span_1: 2 }]);
  expect(await vote('PUT', 'span_5', { score: 1 })).toEqual([404, { span_1: 2 }]);
  expect(await vote('DELETE', 'span_1')).toEqual([200, {}]);
});

test('a message is answered once, even if it is repeated or an answer is lost', async () => {
  const me = await guest('lin-zhixia');
  const id = randomUUID();
  const accepted = await me.say('谢谢', id);
  await me.hear(accepted.run_id);
  expect(await me.say('谢谢', id)).toMatchObject({ action: 'idempotent', run_id: accepted.run_id });
  // The same id with another text is a conflict: it is neither answered as a new message nor taken
  // for a repetition.
  expect(await me.say('再见', id)).toMatchObject({ action: 'error', error: 'idempotency_conflict' });
  // One question and one reply, although three messages were sent.
  expect((await me.load()).messages).toHaveLength(2);
});

test('after a lost connection, the reply is complete and all its steps are known', async () => {
  const me = await guest('lin-zhixia');
  // Drops the frames that carry pieces and leaves the others alone, so the full text has to come
  // from the end of the run or from the stored conversation.
  me.disturb((frame) => (JSON.stringify(frame).includes('"chunk"') ? { copies: 0 } : undefined));
  // Raised from the 0 that `guest` sets, because the run still has to be active when `load` asks
  // for it after the cut.
  Object.assign(agent(me.world).pace, { piece: 15 });
  const { run_id, messageId } = await me.say('今天累死了');
  me.cut();
  const { activeRuns } = await me.load();
  // `clientMessageId` lets the app match the running reply to the message it sent before the
  // connection was lost.
  expect(activeRuns).toMatchObject([{ runId: run_id, clientMessageId: messageId }]);
  await me.connect();
  // The run goes on without a socket, and its end arrives over the second connection.
  const { reply } = await me.hear(run_id);
  const { messages, activeRuns: left } = await me.load();
  expect([messages.map(({ text }) => text), left]).toEqual([['今天累死了', reply], []]);
  expect((await me.ask('GET', `/micro/group_agent/runs/${run_id}?surface=android_app`)).data).toMatchObject({
    status: 'completed',
    terminal: true,
    message: { text: reply },
  });
});

test('each mode and the operators have separate conversations, and a new episode begins empty', async () => {
  const me = await guest('lin-zhixia');
  const tested = await me.say('今天来过多少人', randomUUID(), 'admin');
  expect((await me.hear(tested.run_id)).reply).toMatch(/\d 位会员进过小馆/);
  expect(me.state().runs[tested.run_id]).toMatchObject({ status: 'final', hadGap: false });
  // The operators' question and its reply stay out of the member's own conversation.
  expect((await me.load()).messages).toEqual([]);
  await me.talk('谢谢');
  expect((await me.load('execution_mode=group_agent')).messages).toEqual([]);
  // An unknown mode is refused and doesn't fall back to one of the known conversations.
  expect((await me.ask('GET', '/micro/group_agent/conversation?execution_mode=other')).status).toBe(403);
  const { data } = await me.ask('POST', '/micro/group_agent/conversation/episodes?surface=android_app', {
    execution_schema_version: 1,
    execution_mode: 'cafe_host',
  });
  expect(await me.load()).toMatchObject({ episodeId: data.episode_id, messages: [] });
  // The operators' report still counts who has talked before.
  const report = await me.say('今天来过多少人', randomUUID(), 'admin');
  // The new episode has emptied the conversation, but the member who said 谢谢 before it is still
  // counted as the 1 who has talked.
  expect((await me.hear(report.run_id)).reply).toMatch(/1 位会员进过小馆，1 位说过话/);
});
