/** @jest-environment node */
import 'fake-indexeddb/auto';
import WebSocket from 'ws';
import { agent } from '../../../service/agent/agent';
import { startService } from '../../../test/service';
import { storage } from '../../platform/storage';
import { WebSocketManagerModule } from '../../platform/WebSocketManagerModule';
import { settings } from '../../settings';
import { createClientUuid } from '../../shell/clientUuid';
import type { GroupAgentFacade, GroupAgentState } from '../types';
import { createGroupAgentFacade } from '.';

let facade: GroupAgentFacade;
let service: Awaited<ReturnType<typeof startService>>['service'];
let socket: WebSocket | undefined;

/** The first state from now on in which this holds. */
const until = (holds: (state: GroupAgentState) => unknown) =>
  new Promise<GroupAgentState>((resolve) => {
    const end: { call?: () => void } = {};
    end.call = facade.subscribe((state) => {
      if (!holds(state)) return;
      setImmediate(() => end.call?.());
      resolve(state);
    });
  });

const lastReply = ({ messages }: GroupAgentState) => messages.findLast(({ role }) => role === 'assistant')?.text;

beforeEach(async () => {
  const started = await startService();
  service = started.service;
  await service.http.listen({ port: 0, host: '127.0.0.1' });
  Object.assign(agent(service.world).pace, { step: 1, piece: 1 });
  const origin = service.http.listeningOrigin;
  settings.restApi = origin;
  globalThis.WebSocket = class extends WebSocket {
    constructor(url: string) {
      super(url);
      socket = this;
      this.on('error', () => {});
    }
  } as never;
  const token = service.world.signIn(service.world.member('lin-zhixia'));
  await storage.set('user_token', token);
  WebSocketManagerModule.socketConnect(`${origin.replace('http', 'ws')}/cable`, token, null);
  facade = createGroupAgentFacade();
  expect(await facade.bootstrap()).toMatchObject({ ok: true });
  await until(({ connection }) => connection.transportReady);
});
afterEach(() => {
  facade.destroy();
  WebSocketManagerModule.socketConnect('ws://127.0.0.1:1', '', null);
});

test('the host greets, answers piece by piece, and the reply is the one that the service keeps', async () => {
  facade.enterVenue({ visitId: createClientUuid() });
  const { greeting } = await until((state) => state.greeting.terminal);
  expect(greeting).toMatchObject({ status: 'final', visible: true, text: expect.stringMatching(/./) });
  await until(() => facade.isReady());

  const texts = new Set<string>();
  const end = facade.subscribe(({ runs, activeRun }) => texts.add(runs[activeRun?.runId ?? '']?.streamText ?? ''));
  expect(facade.send('今天过得怎么样？')).toMatchObject({ ok: true });
  const { runs } = await until((state) => Object.values(state.runs).some(({ status }) => status === 'final'));
  end();
  const run = Object.values(runs).at(-1);
  expect(texts.size).toBeGreaterThan(2);
  expect(run?.streamText).toBe(run?.finalText);

  await facade.refresh();
  expect(lastReply(facade.getState())).toBe(run?.finalText);
  expect(facade.isReady()).toBe(true);
});
