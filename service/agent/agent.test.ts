/** @jest-environment node */
import { randomUUID } from 'node:crypto';
import WebSocket from 'ws';
import type { AgentConversation, ExecutionMode } from '../../src/store/records/groupAgent';
import { startService } from '../../test/service';
import { agent } from './agent';

type Frame = Record<string, any>;

/** A member's app as far as the agent is concerned: its socket and its requests. */
async function visit(slug: string, started = startService()) {
  const { service, world } = await started;
  if (!service.http.server.listening) await service.http.listen({ port: 0, host: '127.0.0.1' });
  Object.assign(agent(world).pace, { step: 1, piece: 0 });
  const token = world.signIn(world.member(slug));
  const frames: Frame[] = [];
  let changed = () => {};
  const socket = new WebSocket(`${service.http.listeningOrigin.replace('http', 'ws')}/cable`);
  socket.on('message', (data) => {
    frames.push(JSON.parse(String(data)));
    changed();
  });
  /** The first frame that fits, also one that has come already. */
  async function frame(fits: (frame: Frame) => unknown): Promise<Frame> {
    for (;;) {
      const found = frames.find(fits);
      if (found) return found;
      await new Promise<void>((resolve) => {
        changed = resolve;
      });
    }
  }
  await new Promise((resolve) => socket.on('open', resolve));
  const send = (record: object) => socket.send(JSON.stringify(record));
  send({ type: 'connect', token, session_key: null });
  await frame(({ type }) => type === 'connected');

  async function ask(method: 'GET' | 'POST' | 'PUT' | 'DELETE', url: string, payload?: object) {
    const answer = await service.http.inject({
      method,
      url: `/micro/${url}`,
      payload,
      headers: { authorization: `Bearer ${token}` },
    });
    return { status: answer.statusCode, ...answer.json() };
  }
  const conversation = async (query = 'execution_mode=cafe_host'): Promise<AgentConversation> =>
    (await ask('GET', `group_agent/conversation?surface=android_app&${query}`)).data;

  const events = (run: string) =>
    frames.flatMap(({ body }) => (body?.group_agent?.run_id === run ? [body.group_agent] : []));

  return {
    world,
    frames,
    frame,
    events,
    send,
    ask,
    conversation,
    leave: () => socket.terminate(),
    /** Sends a message; answers the frame that accepts or refuses it. */
    async say(text: string, messageId: string = randomUUID(), mode: ExecutionMode = 'cafe_host') {
      const { episode_id } = await conversation(`execution_mode=${mode}`);
      const venue_context = { timezone: 'Asia/Shanghai', mode_override: 'day' };
      const known = frames.length;
      send({
        action: 'receive',
        type: 'group_agent',
        messageId,
        body: { text, episode_id, space_id: 'community_cafe', venue_context },
        execution_schema_version: 1,
        requested_execution_mode: mode,
      });
      return frame((one) => one.messageId === messageId && frames.indexOf(one) >= known);
    },
    end: (run: string) =>
      frame(({ body }) => body?.group_agent?.run_id === run && /final|error/.test(body.group_agent.event)),
  };
}

test('a message is accepted, its reply comes in pieces without a gap, and the conversation keeps both', async () => {
  const me = await visit('lin-zhixia');
  const accepted = await me.say('谢谢');
  expect(accepted).toMatchObject({ action: 'accepted', host_agent_id: 'community_barista' });
  await me.end(accepted.run_id);
  const events = me.events(accepted.run_id);
  expect(events.map(({ seq }) => seq)).toEqual(events.map((_, index) => index));
  const { reply } = events.at(-1)!.payload;
  const chunks = events.filter(({ event }) => event === 'chunk').map(({ payload }) => payload.text);
  expect(chunks.join('')).toBe(reply);
  expect((await me.conversation()).messages.map(({ role, text }) => [role, text])).toEqual([
    ['user', '谢谢'],
    ['assistant', reply],
  ]);
});
