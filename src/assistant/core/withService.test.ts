/** @jest-environment node */

import { pace } from '../../../service/assistant/desks';
import type { Service } from '../../../service/server';
import { startService } from '../../../test/service';
import { settings } from '../../settings';
import { aiEntry } from '../../shell/aiEntry';
import { ask } from '../../shell/ask';
import { member } from '../../shell/member';
import { assistantRuntime as assistant, createAssistantFacade } from '.';

// A real restart would end the test.
jest.mock('../../platform/restart', () => ({ restart: async () => {} }));

let service: Service;
/**
 * Reads the state anew at each call, so that an expectation sees the changes made since the last
 * one.
 */
const state = () => assistant.getState();
const own = () => state().messages.flatMap(({ role, body }) => (role === 'user' ? body : []));

/**
 * Signs in one of the world's members. The token comes directly from the service's world instead
 * of a login step.
 */
async function enter(slug: string) {
  const { world } = service;
  const { id, number } = world.member(slug);
  await member.forget();
  await member.enter({ token: world.signIn(world.member(slug)), id: String(id), number: String(number) });
}

beforeEach(async () => {
  ({ service } = await startService());
  // Port 0 lets the system choose a free port, so the address is known only now. It must be set
  // before the member enters and the assistant loads.
  settings.restApi = await service.http.listen({ port: 0, host: '127.0.0.1' });
  Object.assign(pace(service.world), { step: 5, people: 20 });
  await enter('he-jingchuan');
  await assistant.bootstrap();
  await assistant.refresh();
});
afterEach(() => member.leave());

/** Polls, as the open panel does, until the condition holds. */
async function until(holds: () => unknown) {
  // The condition is checked before the first wait. There is no limit here: if it never holds,
  // Jest's own timeout ends the test.
  while (!holds()) {
    await new Promise((done) => setTimeout(done, 10));
    await assistant.pollTasks();
    await assistant.refresh();
    await assistant.refreshCircle();
  }
}

/**
 * Waits until the sidebar lists a draft among the member's own circles, and returns it.
 */
async function drafted() {
  const draft = () => state().sidebar?.owned.find(({ status }) => status === 'draft');
  await until(draft);
  return draft()!;
}

test('a sentence becomes a circle, invited partners join it and write, and reading clears the counters', async () => {
  await assistant.sendMain('帮我找一位做小程序的技术合伙人');
  const draft = await drafted();
  // updateCircle and invite take no circle id, so the draft must be open first.
  await assistant.selectCircle(draft.id);
  expect(await assistant.updateCircle({ status: 'active' })).toMatchObject({ ok: true });
  await until(() => state().matches.length);
  // The service lets one in four decline, depending on the ids.
  const willing = state().matches.find(({ user }) => (user!.user_id + draft.id) % 4)!.user!.user_id;
  // Only the owner is in the circle before the invitation, so the messages awaited below need a
  // partner who has joined.
  expect(state().circle!.members).toHaveLength(1);
  await assistant.invite(willing);
  await until(() => state().groupMessages.length > 1);
  expect(state().groupMessages[0]).toMatchObject({ user_id: willing });
  await assistant.refreshNotifications();
  // Kept for comparison, since reading must lower the counter and the number before it isn't
  // fixed.
  const { circles } = state().unread;
  await assistant.readGroup(state().groupMessages.at(-1)!.id as number);
  expect(state().unread.circles).toBeLessThan(circles);
  // The assistant has told about the new partner, perhaps after the last load.
  await assistant.refresh();
  await assistant.readMain(state().messages.at(-1)!.id as number);
  expect(state().unread.conversation).toBe(0);
  expect(state().quota!.used).toBeGreaterThan(10);
});

test('a failed task succeeds when it is retried', async () => {
  await assistant.sendMain('fail');
  // Looks the task up at each call. Number-like keys are listed in ascending order, so this is the
  // task with the lowest id.
  const task = () => Object.values(state().tasks)[0]!;
  await until(() => task().status === 'failed');
  await assistant.retryTask(task().id);
  await until(() => task().status === 'completed');
  expect(state().messages.at(-1)!.role).toBe('assistant');
});

const posts = /POST .*conversation\/messages/;

test('repeating a message whose answer was lost doesn’t double it', async () => {
  // The service handles the request and only its answer is lost, which the app sees as status 0.
  service.faults.add({ on: posts, times: 1, loseAnswer: true });
  expect(await assistant.sendMain('你好')).toMatchObject({ ok: false, status: 0 });
  // It is unknown whether the first message has arrived.
  expect(await assistant.sendMain('在吗')).toMatchObject({ error: 'idempotency_conflict' });
  // The same text counts as a repetition of the unconfirmed message, so the service must end up
  // with one copy.
  expect(await assistant.sendMain('你好')).toMatchObject({ ok: true });
  expect(own()).toEqual(['你好']);
  // The earlier message is confirmed by now, so the same text is a new message this time.
  await assistant.sendMain('你好');
  expect(own()).toEqual(['你好', '你好']);
});

test('after a lost answer, another text can be sent once the conversation has been loaded', async () => {
  // Unlike a lost answer, this fault keeps the message from being stored, as the last expectation
  // shows. Loading the conversation settles the doubt and frees the way for another text.
  service.faults.add({ on: posts, times: 1, status: 502 });
  await assistant.sendMain('你好');
  await assistant.refresh();
  expect(await assistant.sendMain('在吗')).toMatchObject({ ok: true });
  expect(own()).toEqual(['在吗']);
});

test('after another sign-in, nothing of the last member is shown, and late answers are ignored', async () => {
  let answer = () => {};
  // Holds the answer back until answer() is called. Within this test the name hides the polling
  // helper.
  const until = new Promise<void>((resolve) => {
    answer = resolve;
  });
  service.faults.add({ on: posts, times: 1, until });
  // The spy still calls the real method. A truthy result means that the request has reached the
  // service and met the fault.
  const { results } = jest.spyOn(service.faults, 'take').mock;
  const sent = assistant.sendMain('只给小AI看');
  // Awaiting the message itself would hang here, because its answer is being held back.
  while (!results.some(({ value }) => value)) await new Promise((done) => setImmediate(done));
  // The member changes while the request is under way, and only then is the answer released.
  await enter('lin-zhixia');
  answer();
  expect(await sent).toMatchObject({ ok: false, stale: true });
  await assistant.bootstrap();
  await assistant.refresh();
  expect(aiEntry.get()).toBe('cafe_host');
  expect(state()).toMatchObject({ messages: [], sidebar: null, tasks: {}, error: null, busy: false });
});

test('the assistant stays open without a network, and closes if the service refuses it', async () => {
  // This fault has no count, so it lasts until the returned function is called.
  const end = service.faults.add({ on: /./, drop: true });
  await assistant.bootstrap();
  await assistant.refreshNotifications();
  expect(aiEntry.get()).toBe('ai_assistant');
  end();
  // The request itself succeeds this time. An answer that switches the entry off closes the
  // assistant; a failed request doesn't.
  service.faults.add({ on: /notifications/, status: 200, body: { entry_enabled: false } });
  await assistant.refreshNotifications();
  expect(aiEntry.get()).toBe('none');
  expect(state().messages).toEqual([]);
});

test('a late answer for the previous circle doesn’t change the open one', async () => {
  const [first, second] = state().sidebar!.owned.concat(state().sidebar!.joined);
  // Deliberately not awaited, so that the two selections overlap.
  const late = assistant.selectCircle(first!.id);
  await assistant.selectCircle(second!.id);
  // The first answer must have arrived before the check, or the test would prove nothing.
  await late;
  expect(state().circle!.id).toBe(second!.id);
});

test('declining an invitation leads back to the main conversation without an error, even if the answer is lost', async () => {
  const { id, circle } = state().sidebar!.invitations[0]!;
  await assistant.selectCircle(circle.id);
  // The decline reaches the service although the app never hears of it, so the circle can no
  // longer be open to the member.
  service.faults.add({ on: /respond/, times: 1, loseAnswer: true });
  await assistant.respondInvitation(id, 'decline');
  await assistant.refreshCircle();
  expect(state()).toMatchObject({ circle: null, error: null });
  await assistant.selectCircle(circle.id);
  // Declining a second time must count as success, since the member can't know that the first
  // attempt worked.
  expect(await assistant.respondInvitation(id, 'decline')).toMatchObject({ ok: true });
  expect(state()).toMatchObject({ circle: null, error: null });
});

test('an error about loading disappears once loading works; an error about the member’s own action stays', async () => {
  const lost = service.faults.add({ on: /sidebar/, drop: true });
  await assistant.refresh();
  expect(state().error).toBe('network_error');
  lost();
  await assistant.refresh();
  expect(state().error).toBeNull();
  // This error comes from sending, so the successful load that follows must leave it in place.
  service.faults.add({ on: posts, times: 1, status: 429, body: { error: 'assistant_rate_limited' } });
  await assistant.sendMain('你好');
  await assistant.refresh();
  expect(state().error).toBe('assistant_rate_limited');
});

test('a double tap sends one request', async () => {
  const request = jest.fn(ask);
  // A facade of its own makes sure that only these two calls are counted.
  const { retryTask } = createAssistantFacade({ request: request as typeof ask });
  // Both calls start before either answer arrives. They carry the same key, retry:5, and whether
  // task 5 exists doesn't matter, as the results aren't checked.
  await Promise.all([retryTask(5), retryTask(5)]);
  expect(request).toHaveBeenCalledTimes(1);
});

test('a circle stores texts of the editor’s full length, also when it is closed', async () => {
  const closed = state().sidebar!.owned.find(({ status }) => status === 'closed')!;
  await assistant.selectCircle(closed.id);
  // Chinese characters take three bytes each in UTF-8, so a limit counted in bytes would refuse
  // these texts.
  const texts = {
    title: '题'.repeat(80),
    description: '文'.repeat(2000),
    owner_introduction: '我'.repeat(2000),
    conditions: ['一'.repeat(60)],
  };
  expect(await assistant.updateCircle(texts)).toMatchObject({ ok: true });
  // The update names no status, so the circle must stay closed.
  expect(state().circle).toMatchObject({ ...texts, status: 'closed' });
});
