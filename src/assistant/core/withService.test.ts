/** @jest-environment node */

import { pace } from '../../../service/assistant/desks';
import type { Service } from '../../../service/server';
import { startService } from '../../../test/service';
import { settings } from '../../settings';
import { aiEntry } from '../../shell/aiEntry';
import { member } from '../../shell/member';
import { assistantRuntime as assistant } from '.';

// A real start would end the test.
jest.mock('../../platform/restart', () => ({ restart: async () => {} }));

let service: Service;
const state = () => assistant.getState();
const own = () => state().messages.flatMap(({ role, body }) => (role === 'user' ? body : []));

async function enter(slug: string) {
  const { world } = service;
  const { id, number } = world.member(slug);
  await member.forget();
  await member.enter({ token: world.signIn(world.member(slug)), id: String(id), number: String(number) });
}

beforeEach(async () => {
  ({ service } = await startService());
  settings.restApi = await service.http.listen({ port: 0, host: '127.0.0.1' });
  Object.assign(pace(service.world), { step: 5, people: 20 });
  await enter('he-jingchuan');
  await assistant.bootstrap();
  await assistant.refresh();
});
afterEach(() => member.leave());

/** Polls as the open panel does, until this holds. */
async function until(holds: () => unknown) {
  while (!holds()) {
    await new Promise((done) => setTimeout(done, 10));
    await assistant.pollTasks();
    await assistant.refresh();
    await assistant.refreshCircle();
  }
}

test('a sentence becomes a circle that partners join and write in, and the counters clear', async () => {
  await assistant.sendMain('帮我找一位做小程序的技术合伙人');
  const draft = () => state().sidebar?.owned.find(({ status }) => status === 'draft');
  await until(draft);
  await assistant.selectCircle(draft()!.id);
  expect(await assistant.updateCircle({ status: 'active' })).toMatchObject({ ok: true });
  await until(() => state().groupMessages.length > 1);
  expect(state().matches[0]).toMatchObject({ user: { user_id: state().groupMessages[0]!.user_id } });
  await assistant.refreshNotifications();
  const { circles } = state().unread;
  await assistant.readGroup(state().groupMessages.at(-1)!.id as number);
  expect(state().unread.circles).toBeLessThan(circles);
  await assistant.readMain(state().messages.at(-1)!.id as number);
  expect(state().unread.conversation).toBe(0);
  expect(state().quota!.used).toBeGreaterThan(10);
});

test('work that has failed is done at another try', async () => {
  await assistant.sendMain('fail');
  const task = () => Object.values(state().tasks)[0]!;
  await until(() => task().status === 'failed');
  await assistant.retryTask(task().id);
  await until(() => task().status === 'completed');
  expect(state().messages.at(-1)!.role).toBe('assistant');
});

const posts = /POST .*conversation\/messages/;

test('a message whose answer is lost is repeated without doubling', async () => {
  service.faults.add({ on: posts, times: 1, loseAnswer: true });
  expect(await assistant.sendMain('你好')).toMatchObject({ ok: false, status: 0 });
  // Nobody knows yet whether it has arrived.
  expect(await assistant.sendMain('在吗')).toMatchObject({ error: 'idempotency_conflict' });
  expect(await assistant.sendMain('你好')).toMatchObject({ ok: true });
  expect(own()).toEqual(['你好']);
  await assistant.sendMain('你好');
  expect(own()).toEqual(['你好', '你好']);
});

test('a lost answer does not close the conversation: once it is loaded, other words may follow', async () => {
  service.faults.add({ on: posts, times: 1, status: 502 });
  await assistant.sendMain('你好');
  await assistant.refresh();
  expect(await assistant.sendMain('在吗')).toMatchObject({ ok: true });
  expect(own()).toEqual(['在吗']);
});

test('who leaves takes everything along, also what is still on its way', async () => {
  let answer = () => {};
  const until = new Promise<void>((resolve) => {
    answer = resolve;
  });
  service.faults.add({ on: posts, times: 1, until });
  const sent = assistant.sendMain('只给小AI看');
  await new Promise((done) => setTimeout(done, 50));
  await enter('lin-zhixia');
  answer();
  expect(await sent).toMatchObject({ ok: false, stale: true });
  await assistant.bootstrap();
  await assistant.refresh();
  expect(aiEntry.get()).toBe('cafe_host');
  expect(state()).toMatchObject({ messages: [], sidebar: null, tasks: {}, error: null, busy: false });
});

test('a moment without network leaves the assistant open; a service that refuses closes it', async () => {
  const end = service.faults.add({ on: /./, drop: true });
  await assistant.bootstrap();
  await assistant.refreshNotifications();
  expect(aiEntry.get()).toBe('ai_assistant');
  end();
  service.faults.add({ on: /notifications/, status: 200, body: { entry_enabled: false } });
  await assistant.refreshNotifications();
  expect(aiEntry.get()).toBe('none');
  expect(state().messages).toEqual([]);
});

test('the answer for a circle that was left behind changes nothing of the next one', async () => {
  const [first, second] = state().sidebar!.owned.concat(state().sidebar!.joined);
  const late = assistant.selectCircle(first!.id);
  await assistant.selectCircle(second!.id);
  await late;
  expect(state().circle!.id).toBe(second!.id);
});
