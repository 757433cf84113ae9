import type { AgentUserMessage, VenueEnteredEvent } from '../../src/store/records/groupAgent';
import { chats } from '../chat/chats';
import type { Call } from '../route';
import type { Member, World } from '../world';
import { type Bucket, type Conversation, conversation } from './conversations';
import { entryOf, GREETING_SECONDS } from './entry';
import { type Host, hostAt } from './hosts';
import { Run, VisitRun } from './runs';
import { arrive, hear, speak } from './talk/talk';

/** What the chat socket brings for the agent. */
export type AgentRequest = AgentUserMessage | VenueEnteredEvent;

export const isForAgent = (frame: { type?: unknown }): frame is AgentRequest =>
  frame.type === 'group_agent' || frame.type === 'group_agent_event';

const LONGEST_MESSAGE = 4000;

class Agent {
  /** Milliseconds between the steps of a reply and between its pieces; tests make them short. */
  readonly pace = { step: 180, piece: 45 };
  /** Each member's messages by their own ids: a repeat is none. */
  private readonly known = new Map<string, { text: string; run: Run }>();

  constructor(private readonly world: World) {}

  private pause = (ms: number) => new Promise<void>((resolve) => chats(this.world).later(resolve, ms));

  private deliverTo = (member: Member) => (frame: object) => chats(this.world).tell(member, frame);

  take(call: Call, member: Member, request: AgentRequest) {
    if (request.type === 'group_agent') this.takeMessage(call, member, request);
    else this.takeVisit(member, request);
  }

  /** The conversation that a request names, or why it is refused. */
  private admit(member: Member, request: AgentRequest): Conversation | string {
    if (entryOf(member) !== 'cafe_host') return 'android_surface_disabled';
    const { requested_execution_mode: mode, execution_schema_version: schema } = request;
    const admin = request.type === 'group_agent' && request.body?.metadata?.admin_mode;
    if (!admin && schema !== 1) return 'schema_invalid';
    if (!admin && mode !== 'cafe_host' && mode !== 'group_agent') return 'execution_mode_forbidden';
    const own = conversation(this.world, member, (admin ? 'admin' : mode) as Bucket);
    if (!admin && request.body?.episode_id !== own.episodeId) return 'run_binding_conflict';
    return own;
  }

  private takeMessage(call: Call, member: Member, { messageId, body, ...request }: AgentUserMessage) {
    const deliver = this.deliverTo(member);
    const text = String(body?.text ?? '').trim();
    const key = `${member.id} ${messageId}`;
    const known = this.known.get(key);
    if (known?.text === text) return known.run.accept('idempotent');

    const own = this.admit(member, { messageId, body, ...request });
    const refuse = (error: string) =>
      deliver({
        type: 'group_agent',
        action: 'error',
        messageId,
        error,
        execution_binding: typeof own === 'string' ? undefined : own.binding(null),
      });
    if (typeof own === 'string') return refuse(own);
    if (known) return refuse('idempotency_conflict');
    if (!text || [...text].length > LONGEST_MESSAGE) return refuse('invalid_event');
    // Whoever speaks first needs no greeting.
    for (const visit of own.visits.values()) visit.skip('superseded_by_user');
    if (own.busy) return refuse('execution_mode_busy');

    const run = new Run(own, hostAt(this.world.now(), body.venue_context), deliver, messageId);
    own.runs.set(run.id, run);
    this.known.set(key, { text, run });
    own.add(run, { role: 'user', text, client_message_id: messageId });
    run.accept('accepted');
    this.answer(call, run, own, text).catch((error) => {
      console.error('The agent has failed:', error);
      run.fail('run_failed');
    });
  }

  private async answer(call: Call, run: Run, own: Conversation, text: string) {
    const { pace, pause } = this;
    run.begin();
    run.progress('intent_resolving', 'resolving_intent');
    await pause(pace.step);
    const heard = hear(own.memory, text);
    run.progress('intent_resolved', 'intent_ready', heard.intent.intent);
    await pause(pace.step);
    run.progress('composing', 'composing_reply', heard.intent.intent);
    const { text: reply, replies } = speak(own.memory, heard, run.host.mode);
    for (const piece of pieces(reply)) {
      await pause(pace.piece);
      run.chunk(piece);
    }
    run.reply = own.add(run, {
      role: 'assistant',
      text: reply,
      host_agent_id: run.host.id,
      suggested_replies: replies,
    });
    run.finish({ reply, suggested_replies: replies, conversation_topic: own.topic });
  }

  private takeVisit(member: Member, request: VenueEnteredEvent) {
    const { visit_id, venue_context } = request.body ?? {};
    const deliver = this.deliverTo(member);
    const own = this.admit(member, request);
    const refuse = (error: string) =>
      deliver({
        type: 'group_agent',
        action: 'error',
        input_kind: 'venue_event',
        event_name: 'venue_entered',
        visit_id: visit_id ?? null,
        error,
        execution_binding: typeof own === 'string' ? undefined : own.binding(null),
      });
    if (typeof own === 'string') return refuse(own);
    if (!visit_id) return refuse('invalid_event');
    const known = own.visits.get(visit_id);
    if (known) return known.accept('idempotent');

    const busy = own.busy;
    for (const visit of own.visits.values()) visit.skip('superseded_by_visit');
    const now = this.world.now();
    const expiresAt = new Date(now.getTime() + GREETING_SECONDS * 1000);
    const run = new VisitRun(own, hostAt(now, venue_context), deliver, visit_id, expiresAt);
    own.visits.set(visit_id, run);
    own.runs.set(run.id, run);
    run.accept('accepted');
    if (busy && !(busy instanceof VisitRun)) return run.skip('conversation_busy');
    this.greet(run, run.host, own);
  }

  private async greet(run: VisitRun, host: Host, own: Conversation) {
    run.prepare();
    await this.pause(this.pace.step * 3);
    const { text, replies } = arrive(own.memory, host.mode);
    run.greet(
      text,
      replies.map((reply) => ({ label: reply, reply })),
    );
  }
}

/** A few characters at a time, as somebody speaks. */
const pieces = (text: string) => text.match(/[\s\S]{1,5}/gu) ?? [];

const makeAgent = (world: World) => new Agent(world);
export const agent = (world: World) => world.table(makeAgent);
