import type { WebSocket } from '@fastify/websocket';
import { chatIdOf, type KMMessage, type MessageBody } from '../../src/store/records/message';
import { relations } from '../relations';
import type { Member, World } from '../world';

export type Frame = Record<string, unknown>;

/** The fields of a message that the service stores and passes on. */
export type Sent = Pick<
  KMMessage,
  'messageId' | 'senderId' | 'from' | 'to' | 'timestamp' | 'text' | 'ext' | 'body'
> & {
  serverMessageId: string;
  isRead?: boolean;
};

interface Undelivered {
  frame: Frame;
  sentAt: number;
}

/** Lets a test drop, repeat or delay a frame. */
export type Disturb = (frame: Frame) => { copies?: number; after?: number } | undefined;

class Chats {
  /** All open connections of each member. */
  private readonly connections = new Map<Member, Set<WebSocket>>();
  /** Messages that no device of the receiver has confirmed yet, by the service's id. */
  private readonly undelivered = new Map<Member, Map<string, Undelivered>>();
  /**
   * The service's id of each message by its sender and the sender's own id, so that a repeated message gets the
   * same answer.
   */
  private readonly known = new Map<string, string>();
  /** Times in milliseconds at which a member last wrote to another. The key consists of both chat ids. */
  private readonly lastWords = new Map<string, number>();
  private readonly sessions = new Map<string, Member>();
  private readonly timers = new Set<NodeJS.Timeout>();
  /** Intervals in milliseconds. Tests shorten them. */
  readonly pace = { ping: 15_000, again: 10_000, reply: 1_500 };
  disturb?: Disturb;

  constructor(private readonly world: World) {}

  chatId = (member: Member) => chatIdOf(member.number);
  memberOf = (chatId: unknown) => this.world.memberByNumber(String(chatId).replace(/^kinmora/, ''));
  /**
   * Whether somebody is signed in as this member. The sample person then doesn't answer automatically, even if
   * that member is offline.
   */
  isPlayed = (member: Member) => [...this.world.tokens.values()].includes(member);

  later(work: () => void, ms: number) {
    const timer = setTimeout(() => {
      this.timers.delete(timer);
      work();
    }, ms);
    this.timers.add(timer);
  }

  close() {
    for (const timer of this.timers) clearTimeout(timer);
    this.timers.clear();
  }

  send(socket: WebSocket, frame: Frame) {
    const { copies = 1, after = 0 } = this.disturb?.(frame) ?? {};
    const write = () => socket.readyState === socket.OPEN && socket.send(JSON.stringify(frame));
    for (let copy = 0; copy < copies; copy++) after ? this.later(write, after) : write();
  }

  /** Sends a frame to the member's connected devices. Unlike messages, it isn't repeated later. */
  tell(member: Member, frame: object) {
    for (const socket of this.connections.get(member) ?? []) this.send(socket, { ...frame });
  }

  /** Resumes a known session, or starts a new one without a key. */
  openSession(member: Member, key: unknown): { key?: string; refused?: boolean } {
    if (typeof key === 'string' && key) return { refused: this.sessions.get(key) !== member };
    const fresh = this.world.signIn(member);
    // Removed from the tokens, because a session key must not sign anybody in.
    this.world.tokens.delete(fresh);
    this.sessions.set(fresh, member);
    return { key: fresh };
  }

  join(member: Member, socket: WebSocket) {
    const sockets = this.connections.get(member) ?? new Set();
    this.connections.set(member, sockets.add(socket));
    for (const { frame } of this.waitingFor(member).values()) this.send(socket, frame);
  }

  leave(member: Member, socket: WebSocket) {
    this.connections.get(member)?.delete(socket);
  }

  private waitingFor(member: Member) {
    const waiting = this.undelivered.get(member) ?? new Map<string, Undelivered>();
    this.undelivered.set(member, waiting);
    return waiting;
  }

  /** Whether a message to this member is still unconfirmed. */
  isWaiting = (member: Member) => this.waitingFor(member).size > 0;

  /**
   * Repeats messages that no device has confirmed for a while. All connections get them, since some may be
   * dead.
   */
  sendAgain(member: Member) {
    const now = Date.now();
    for (const waiting of this.waitingFor(member).values()) {
      if (now - waiting.sentAt < this.pace.again) continue;
      waiting.sentAt = now;
      for (const socket of this.connections.get(member) ?? []) this.send(socket, waiting.frame);
    }
  }

  /** One device's confirmation is enough. */
  acknowledge(member: Member, serverMessageId: unknown) {
    this.waitingFor(member).delete(String(serverMessageId));
  }

  /** Stores a message and sends it to the receiver and to the sender's other devices. */
  take(
    sender: Member,
    message: Partial<KMMessage>,
    from?: WebSocket,
  ): { serverMessageId: string; isNew: boolean } {
    const receiver = this.memberOf(message.to ?? message.conversationId);
    const name = `${sender.id}:${message.messageId}`;
    const held = this.known.get(name);
    if (held) return { serverMessageId: held, isNew: false };
    const serverMessageId = `m${this.world.newId()}`;
    this.known.set(name, serverMessageId);
    const sent = travelling(message, serverMessageId, this.chatId(sender));
    this.note(sent);
    for (const socket of this.connections.get(sender) ?? []) {
      if (socket !== from) this.send(socket, newMessage(sent, sent.to));
    }
    if (receiver && !relations(this.world).blocks.has(receiver, sender)) this.deliver(receiver, sent);
    return { serverMessageId, isNew: true };
  }

  private note({ senderId, to, timestamp }: Sent) {
    const key = `${senderId} ${to}`;
    this.lastWords.set(key, Math.max(timestamp, this.lastWords.get(key) ?? 0));
  }

  /** When one member last wrote to another, in milliseconds. 0 if never. */
  wroteAt = (from: Member, to: Member) => this.lastWords.get(`${this.chatId(from)} ${this.chatId(to)}`) ?? 0;

  deliver(receiver: Member, sent: Sent) {
    this.note(sent);
    const frame = newMessage(sent, sent.senderId === this.chatId(receiver) ? sent.to : sent.senderId);
    this.waitingFor(receiver).set(sent.serverMessageId, { frame, sentAt: Date.now() });
    for (const socket of this.connections.get(receiver) ?? []) this.send(socket, frame);
  }
}

const newMessage = (sent: Sent, conversationId: string): Frame => ({
  type: 'chat',
  action: 'new_message',
  ...sent,
  conversationId,
});

/**
 * Returns the message as others may see it. The sender is known from the connection, and file paths on the
 * sender's device are removed.
 */
export function travelling(message: Partial<KMMessage>, serverMessageId: string, senderId: string): Sent {
  const {
    imageLocalPath: _,
    localPath: __,
    downloadStatus: ___,
    ...body
  } = (message.body ?? {}) as MessageBody;
  const receiver = String(message.to ?? message.conversationId);
  return {
    messageId: String(message.messageId),
    serverMessageId,
    senderId,
    from: senderId,
    to: receiver,
    timestamp: Number(message.timestamp) || Date.now(),
    text: String(message.text ?? ''),
    ext: { ...message.ext, senderId },
    body,
  };
}

export const chats = (world: World) => world.table(makeChats);
function makeChats(world: World) {
  return new Chats(world);
}
