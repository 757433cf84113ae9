/** @jest-environment node */
import { once } from 'node:events';
import WebSocket from 'ws';
import { routes } from './features';
import { createService, type Service } from './server';

let service: Service;
beforeEach(async () => {
  service = await createService();
});
afterEach(() => service.http.close());

const odd = { toString: 1, valueOf: 1 };
const bodies = [
  [],
  5,
  { id: odd, ids: 5, name: odd, title: 5, photos: 5, images: 'x', tags: {}, data: [odd], user: null },
];

// One test for all routes, because the data that one route stores is mostly read by others.
test('after requests with any content, every page can still be loaded', async () => {
  jest.spyOn(console, 'error').mockImplementation();
  const { http, world } = service;
  const headers = { authorization: `Bearer ${world.signIn(world.member('lin-zhixia'))}` };
  const all = routes.flatMap((feature) => Object.keys(feature)).map((route) => route.split(' '));
  const ask = (method = '', path = '', payload?: object | number) => {
    const url = path.replace(/:\w+/g, '1');
    return http.inject({
      method: method as 'GET',
      url,
      headers: { ...headers, 'content-type': 'application/json' },
      payload: payload === undefined ? undefined : JSON.stringify(payload),
    });
  };
  const read = async () => {
    const broken: string[] = [];
    for (const [method, path] of all) {
      if (method === 'GET' && (await ask(method, path)).statusCode >= 500) broken.push(`${path}`);
    }
    return broken;
  };
  expect(await read()).toEqual([]);
  for (const [method, path] of all) {
    if (method !== 'GET') for (const body of bodies) await ask(method, path, body);
  }
  expect(await read()).toEqual([]);
});

test.each([
  ['no JSON', '{'],
  ['nothing', 'null'],
  ['a token that is a record', { type: 'connect', token: odd }],
  ['a receiver that is a record', { messageId: 'a', to: odd }],
  ['a text and ids that are records', { messageId: odd, conversationId: odd, text: odd, ext: 5, body: 7 }],
  ['a receipt for a record', { type: 'ack', serverMessageId: odd }],
  ['an odd message to the agent', { type: 'group_agent', messageId: odd, body: { text: odd } }],
  ['an odd visit', { type: 'group_agent_event', body: odd }],
])('a chat message with %s doesn’t stop the connection', async (_, frame) => {
  const { world } = service;
  const socket = await connect();
  const delivered = new Promise<void>((resolve) =>
    socket.on('message', (data) => /message_delivered.*"b"/.test(String(data)) && resolve()),
  );
  const token = world.signIn(world.member('lin-zhixia'));
  const last = { type: 'chat', messageId: 'b', to: 'kinmora660002', text: '你好' };
  for (const one of [{ type: 'connect', token }, frame, last])
    socket.send(typeof one === 'string' ? one : JSON.stringify(one));
  await delivered;
  socket.terminate();
});

test('a page of another host gets no connection', async () => {
  const socket = await connect('https://elsewhere.example');
  await once(socket, 'close');
});

async function connect(origin?: string) {
  const address = await service.http.listen({ port: 0, host: '127.0.0.1' });
  const socket = new WebSocket(`${address.replace('http', 'ws')}/cable`, { origin });
  await once(socket, 'open');
  return socket;
}
