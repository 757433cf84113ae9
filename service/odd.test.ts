/** @jest-environment node */
import { once } from 'node:events';
import WebSocket from 'ws';
import { eventBody, recruitBody } from '../test/bodies';
import { meetups } from './events/meetups';
import { routes } from './features';
import { comments } from './projects/comments';
import { posts } from './projects/posts';
import { needsOf } from './recruit/needs';
import { listingsOf } from './recruit/recruits';
import { catchUp } from './reviews';
import type { Routes } from './route';
import { createService, type Service } from './server';
import type { Schema } from './shapes';
import { allowMore } from './uses';
import type { World } from './world';

/**
 * connect reads this variable too, so it can be called only once beforeEach has run.
 */
let service: Service;
beforeEach(async () => {
  service = await createService();
});
afterEach(() => service.http.close());

/**
 * Both members are numbers instead of functions, so turning this object into a text or a number
 * throws a TypeError, as in a template string. JSON.stringify still writes it like any other
 * record.
 */
const odd = { toString: 1, valueOf: 1 };
/**
 * The long text starts with half a surrogate pair, which encodeURIComponent refuses, and its 400
 * nines alone become Infinity when read as a number. [odd] gets past a check for a list and fails
 * when its entries are joined.
 */
const ODD_VALUES = [null, 1e12, 0.5, '', `\ud800^${'9'.repeat(400)}`, [], [odd], odd];

/** Returns copies of a body in which one part is odd. */
function spoilt(body: unknown): unknown[] {
  if (typeof body !== 'object' || body === null) return ODD_VALUES;
  // Changes one part at a time and keeps its siblings, so a record with two plain fields gives 8
  // values in place of the whole and 8 copies for each field, 24 in all. In a list the odd entry
  // stands alone, without the other entries.
  const parts = Object.entries(body).flatMap(([key, part]) =>
    spoilt(part).map((one) => (Array.isArray(body) ? [one] : { ...body, [key]: one })),
  );
  return [...ODD_VALUES, ...parts];
}

const OWNER = 'lin-zhixia';

/** Records of one member, by the names that paths and forms have for them. */
function records(world: World): Record<string, unknown> {
  const me = world.member(OWNER);
  // A project names its owner by slug, while a need holds the member itself, hence the two kinds
  // of comparison. Without a match, reading the id throws and the test stops here.
  const idea_id = world.projects.find(({ owner, state }) => owner === OWNER && state === 'accepted')!.id;
  const jd_id = needsOf(world).find(({ owner }) => owner === me)!.id;
  return {
    ideas: idea_id,
    idea_id,
    users: me.id,
    events: meetups(world).find(({ open, price }) => open && !price)?.id,
    projects: listingsOf(world, me)[0]?.id,
    moments: posts(world)[0]?.id,
    job_descriptions: jd_id,
    jd_id,
    jids: [jd_id],
    clubs: world.clubs.find(({ hosts }) => hosts.includes(OWNER))?.id,
    comment_id: comments(world).of(idea_id)[0]?.id,
  };
}

/** Returns bodies that a form accepts: with all fields, with only the required ones, and of each kind. */
function bodies({ anyOf, items, properties, ...schema }: Schema, known: Record<string, unknown>): unknown[] {
  // Nested parts take just the first body, the one with all fields, so the number of bodies
  // doesn't multiply with depth.
  const one = (part: Schema) => bodies(part, known)[0];
  if (anyOf) return anyOf.flatMap((kind) => bodies(kind, known));
  if (items) return [[one(items)]];
  if (properties) {
    const all = Object.entries(properties).map(([key, part]) => [key, known[key] ?? one(part)] as const);
    const required = all.filter(([key]) => schema.required?.includes(key));
    return [Object.fromEntries(all), Object.fromEntries(required)];
  }
  // Takes the first allowed value, else one by type; a text with a pattern gets digits. A type
  // outside the table, or none, ends as null.
  return [
    schema.enum?.[0] ??
      { string: schema.pattern ? '12' : '一句话', number: 2, boolean: true }[String(schema.type)] ??
      null,
  ];
}

/** Bodies whose parts must fit together. */
const FITTING: Record<string, object> = {
  'POST /events': eventBody,
  'PUT /events/:id': eventBody,
  'PUT /projects/:id': recruitBody,
  'POST /users/upload_business_asset': {
    asset_type: 'asset',
    form_data: [{ title: '照片', answer: ['http://a/1.png'] }],
  },
};

// One test for all forms, because what one member sends is mostly read by others.
test('after any odd request, every page can still be loaded', async () => {
  const failures = jest.spyOn(console, 'error').mockImplementation();
  const { http, world } = service;
  const known = records(world);
  const [reader, ...members] = world.members.map((member) => world.signIn(member));
  const owner = world.signIn(world.member(OWNER));
  for (const what of ['needs', 'moments'] as const) allowMore(world, world.member(OWNER), what, 1e6);

  async function ask(token: string | undefined, route: string, body?: unknown) {
    const [method, path = ''] = route.split(' ');
    // For 'PUT /events/:id' the segment after the first slash is events, so :id becomes
    // known.events, or 1 if that is missing. Other parameters become 1.
    const { statusCode } = await http.inject({
      method: method as 'GET',
      url: path.replace(':id', String(known[path.split('/')[1]!] ?? 1)).replace(/:\w+/g, '1'),
      headers: { authorization: `Bearer ${token}`, 'content-type': 'application/json' },
      payload: JSON.stringify(body),
    });
    return statusCode < 300;
  }
  async function read(feature: Routes) {
    for (const route of Object.keys(feature)) if (route.startsWith('GET')) await ask(reader, route);
  }

  const accepted = new Set<string>();
  for (const feature of routes) {
    for (const [route, { body: form }] of Object.entries(feature)) {
      const sound = FITTING[route] ? [FITTING[route]] : form ? bodies(form, known) : [];
      for (const body of sound.flatMap(spoilt)) {
        // Members can do some things only once, or only with the records of others.
        const other = members[accepted.size % members.length];
        // The second member is asked only after the owner was refused. The choice moves on with
        // the count of accepted requests, so it stays the same until one more succeeds.
        if (!((await ask(owner, route, body)) || (await ask(other, route, body)))) continue;
        accepted.add(`${route} ${JSON.stringify(body)}`);
        catchUp(world, world.now().getTime() + 3_600_000);
        await read(feature);
        // The list holds the latest accepted request and then the logged errors, so a length of 1
        // means no error, and a failure prints a request along with the errors.
        expect([[...accepted].at(-1), ...failures.mock.calls]).toHaveLength(1);
      }
    }
  }
  // Inside the loop only the pages of the same feature were read; this finds damage to the pages
  // of others.
  for (const feature of routes) await read(feature);
  expect(failures.mock.calls).toEqual([]);
  // Otherwise the forms above don't fit the service any more.
  expect(accepted.size).toBeGreaterThan(200);
}, 60_000);

test.each([
  ['a text instead of a list', { images: 'abc' }, 400, '请求格式不正确'],
  ['no text', { text: undefined }, 400, '请求格式不正确'],
  ['a text without an end', { text: '长'.repeat(10_001) }, 413, '内容太长，请写短一些'],
])('a moment with %s is refused with a reason', async (_, part, status, error) => {
  const { http, world } = service;
  const headers = { authorization: `Bearer ${world.signIn(world.member(OWNER))}` };
  const momentable = { type: 'User', id: world.member('he-jingchuan').id };
  // The odd part is spread last to replace the good value. A text that is undefined drops out of
  // the JSON, so the service gets no such field.
  const payload = { momentable, images: null, text: '聊得很好', ...part };
  const answer = await http.inject({ method: 'POST', url: '/moments', headers, payload });
  expect([answer.statusCode, answer.json()]).toEqual([status, { error }]);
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
  // Listens before anything is sent, so the answer can't be missed. Only the receipt for message b
  // counts: it follows the odd frame on the same socket, so its arrival shows that the connection
  // outlived that frame.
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
  // connect resolves on open, so the handshake itself succeeds here and the service closes the
  // socket afterwards. Without a close the test runs into its time limit.
  const socket = await connect('https://elsewhere.example');
  await once(socket, 'close');
});

async function connect(origin?: string) {
  const address = await service.http.listen({ port: 0, host: '127.0.0.1' });
  const socket = new WebSocket(`${address.replace('http', 'ws')}/cable`, { origin });
  await once(socket, 'open');
  return socket;
}
