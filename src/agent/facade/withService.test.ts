/** @jest-environment node */
import 'fake-indexeddb/auto';
import WebSocket from 'ws';
import { agent } from '../../../service/agent/agent';
import { startService } from '../../../test/service';
import { WebSocketManagerModule } from '../../platform/WebSocketManagerModule';
import { settings } from '../../settings';
import { createClientUuid } from '../../shell/clientUuid';
import { member } from '../../shell/member';
import type { AgentConversation } from '../../store/records/groupAgent';
import { groupAgentApi } from '../api';
import type { GroupAgentFacade, GroupAgentState } from '../types';
import { createGroupAgentFacade } from '.';

let facade: GroupAgentFacade;
let service: Awaited<ReturnType<typeof startService>>['service'];
let socket: WebSocket | undefined;

/** Returns the next state for which the condition holds. */
const until = (holds: (state: GroupAgentState) => unknown) =>
  new Promise<GroupAgentState>((resolve) => {
    // The listener may run before `subscribe` has returned its function for unsubscribing. The
    // object and `setImmediate` let the call wait until that function is in place.
    const end: { call?: () => void } = {};
    end.call = facade.subscribe((state) => {
      if (!holds(state)) return;
      setImmediate(() => end.call?.());
      resolve(state);
    });
  });

const lastReply = ({ messages }: GroupAgentState) =>
  messages.findLast(({ role }) => role === 'assistant')?.text;

beforeEach(async () => {
  const started = await startService();
  service = started.service;
  // Port 0 makes the system choose a free port, so the origin can be read only after listening has
  // begun.
  await service.http.listen({ port: 0, host: '127.0.0.1' });
  Object.assign(agent(service.world).pace, { step: 1, piece: 1 });
  const origin = service.http.listeningOrigin;
  settings.restApi = origin;
  // Keeps hold of the newest socket, so that a test can cut the connection. The empty listener is
  // needed because Node throws when an `error` event has no listener.
  globalThis.WebSocket = class extends WebSocket {
    constructor(url: string) {
      super(url);
      socket = this;
      this.on('error', () => {});
    }
  } as never;
  const guest = service.world.member('lin-zhixia');
  const token = service.world.signIn(guest);
  // The member must be signed in before the facade is created and bootstrapped, which works on
  // that account.
  await member.enter({ token, id: String(guest.id), number: String(guest.number) });
  WebSocketManagerModule.socketConnect(`${origin.replace('http', 'ws')}/cable`, token, null);
  facade = createGroupAgentFacade();
  expect(await facade.bootstrap()).toMatchObject({ ok: true });
  // A finished bootstrap doesn't mean that the socket is connected. Without this wait a test could
  // send too early and be refused.
  await until(({ connection }) => connection.transportReady);
});
/** The service has stopped by now. Refusing the app's next connection keeps it from trying again and again. */
afterEach(async () => {
  facade.destroy();
  await new Promise<void>((resolve) => {
    globalThis.WebSocket = class {
      onmessage?: (event: { data: string }) => void;
      constructor() {
        // Waits one turn, so that the app can set `onmessage` on the new socket first. The promise
        // resolves after the refusal has been delivered, which keeps it from reaching into the
        // next test.
        setImmediate(() => {
          this.onmessage?.({ data: '{"type":"error","message":"unauthorized"}' });
          resolve();
        });
      }
      close() {}
    } as never;
  });
});

test('the host greets and answers piece by piece, and the service stores the same reply', async () => {
  facade.enterVenue({ visitId: createClientUuid() });
  const { greeting } = await until((state) => state.greeting.terminal);
  expect(greeting).toMatchObject({ status: 'final', visible: true, text: expect.stringMatching(/./) });
  // The end of the greeting alone doesn't ensure that a message can be sent.
  await until(() => facade.isReady());

  // Collects the different texts seen while the reply grows. More than two means, for example, the
  // empty text, at least one partial text and the full one, so the reply didn't arrive in one go.
  const texts = new Set<string>();
  const end = facade.subscribe(({ runs, activeRun }) =>
    texts.add(runs[activeRun?.runId ?? '']?.streamText ?? ''),
  );
  expect(facade.send('今天过得怎么样？')).toMatchObject({ ok: true });
  const { runs } = await until((state) => Object.values(state.runs).some(({ status }) => status === 'final'));
  end();
  const run = Object.values(runs).at(-1);
  expect(texts.size).toBeGreaterThan(2);
  expect(run?.streamText).toBe(run?.finalText);

  // Fetches the conversation again, so the comparison isn't merely between two values left over
  // from the stream.
  await facade.refresh();
  expect(lastReply(facade.getState())).toBe(run?.finalText);
  expect(facade.isReady()).toBe(true);
});

test('a reply is complete even if the connection was lost in the middle', async () => {
  agent(service.world).pace.piece = 20;
  facade.send('你好，我想和你聊聊我最近的创业想法');
  await until(({ runs }) => Object.values(runs).some(({ streamText }) => streamText));
  // Drops the connection at once without a closing handshake, after the first text has arrived.
  socket?.terminate();
  // The loss must be seen first. Otherwise the next wait could be met by the state from before the
  // cut.
  await until(({ connection }) => !connection.transportReady);
  const state = await until(({ activeRun, connection }) => connection.transportReady && !activeRun);
  await until(() => facade.isReady());
  // Asks the service directly, past the facade's state, for the reply that it has stored.
  const { data } = await groupAgentApi.getConversation({ executionMode: 'cafe_host' });
  const kept = (data as AgentConversation).messages.at(-1)?.text;
  const [run] = Object.values(state.runs);
  expect(run).toMatchObject({ status: 'final', finalText: kept });
  // The recovery must not show the member's message a second time.
  expect(facade.getState().messages.filter(({ role }) => role === 'user')).toHaveLength(1);
});

test('a search waits for a cup, and a cup whose answer is lost is started once', async () => {
  facade.send('帮我找懂制造业销售的人，最好在苏州');
  await until(({ chatAccess }) => chatAccess.snapshot?.pendingSearch);
  await until(() => facade.isReady());
  // The service carries out the request, but the app gets no answer.
  const { faults } = service;
  // Applies to one request only, so the later retry gets through.
  faults.add({ on: /drink_sessions/, times: 1, status: 503 });
  const drink = { appearanceKey: 'dirty', includePendingSearch: true };
  expect(await facade.startChatSession(drink)).toMatchObject({ ok: false, retryable: true });
  await facade.refreshChatAccess('page_focus');
  // While the outcome of the first attempt is open, a fresh start is refused even after a refresh.
  // Only the retry settles it, which is how the cup is started once.
  expect(await facade.startChatSession(drink)).toMatchObject({ errorCode: 'start_in_progress' });
  expect(await facade.retryStartChatSession()).toMatchObject({
    ok: true,
    data: { pendingSearchOutcome: { status: 'claimed' } },
  });
  expect(facade.getState().chatAccess).toMatchObject({
    pendingOperation: null,
    snapshot: { mode: 'active', daily: { complimentaryRemaining: 0 } },
  });
});

test('back from the operators’ conversation, the member sees the greeting of this visit again', async () => {
  facade.enterVenue({ visitId: createClientUuid() });
  const { greeting } = await until((state) => state.greeting.terminal);
  expect(await facade.setAdminMode(true)).toMatchObject({ ok: true });
  expect(facade.getState().greeting.visible).toBe(false);
  expect(await facade.setAdminMode(false)).toMatchObject({ ok: true });
  // Compares the whole greeting, so its text, status and visibility must all have survived the
  // change to admin mode and back.
  expect(facade.getState().greeting).toEqual(greeting);
});
