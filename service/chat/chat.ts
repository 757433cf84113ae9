import type { KMMessage } from '../../src/store/records/message';
import { agent, isForAgent } from '../agent/agent';
import { type Call, originOf } from '../route';
import type { Service } from '../server';
import { face } from '../show';
import type { Member } from '../world';
import { chats, type Frame } from './chats';
import { answerFor, bringHistory } from './chatVoices';

/** The development server's pages have another port but the same host, so only hosts are compared. */
function isForeign(origin: string | undefined, hostname: string) {
  if (!origin) return false;
  return !URL.canParse(origin) || new URL(origin).hostname !== hostname;
}

/** The chat socket: members talk to each other, and to the sample people. */
export function chat({ http, world }: Service) {
  const all = chats(world);
  http.addHook('onClose', async () => all.close());

  http.get('/cable', { websocket: true }, (socket, request) => {
    // Refuses pages of other hosts, which could otherwise use the chat from the member's browser.
    if (isForeign(request.headers.origin, request.hostname)) return socket.close();
    const call = { world, url: (path: string) => `${originOf(request)}${path}` } as Call;
    let me: Member | undefined;
    let alive = true;

    const ping = setInterval(() => {
      if (!alive) return socket.terminate();
      alive = false;
      socket.send(JSON.stringify({ type: 'ping' }));
      if (me) all.sendAgain(me);
    }, all.pace.ping);
    socket.on('close', () => {
      clearInterval(ping);
      if (me) all.leave(me, socket);
    });

    function connect({ token, session_key }: Frame) {
      const member = world.tokens.get(String(token));
      const session = member && all.openSession(member, session_key);
      if (!member || !session || session.refused) {
        const message = member ? 'session rejected' : 'unauthorized';
        socket.send(JSON.stringify({ type: 'error', message }));
        return socket.close();
      }
      me = member;
      if (session.key) {
        socket.send(JSON.stringify({ type: 'chat', action: 'session_created', session_key: session.key }));
        bringHistory(call, member);
      }
      socket.send(JSON.stringify({ type: 'connected' }));
      all.join(member, socket);
    }

    function take(sender: Member, message: Partial<KMMessage>) {
      sender.activeAt = world.now();
      // A sender could claim another name and picture, so the message gets those of the account.
      const signed = { ...message.ext, senderNickName: sender.name, senderAvatar: face(call, sender) };
      const { serverMessageId, isNew } = all.take(sender, { ...message, ext: signed }, socket);
      const answer = { senderMessageId: message.messageId, serverMessageId };
      all.send(socket, { type: 'chat', action: 'message_delivered', ...answer });
      const contact = all.memberOf(message.to ?? message.conversationId);
      if (isNew && contact) answerFor(call, contact, sender);
    }

    function receive(frame: Frame) {
      // A test can drop incoming frames.
      if (all.disturb?.(frame)?.copies === 0) return;
      if (frame?.type === 'connect') connect(frame);
      else if (!me) socket.close();
      else if (isForAgent(frame)) agent(world).take(call, me, frame);
      else if (frame?.type === 'ack') all.acknowledge(me, frame.serverMessageId);
      else if (frame?.messageId && (frame.to || frame.conversationId)) take(me, frame);
    }

    socket.on('message', (data) => {
      alive = true;
      try {
        receive(JSON.parse(String(data)));
      } catch {
        // An invalid frame is only reported to its sender.
        socket.send(JSON.stringify({ type: 'error', message: 'invalid frame' }));
      }
    });
  });
}
