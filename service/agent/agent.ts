/*
 * Takes the members' chat messages and venue visits, and has a host answer them piece by piece
 * over the chat socket. A request is first checked against the member's conversation; then a run
 * is registered there, accepted at once and completed in the background with pauses between its
 * steps. The conversation holds the state that later requests depend on: its runs show whether it
 * is busy, its memory feeds the next answer, and its projection holds the recommended people. A
 * run therefore has to be registered before its background work begins, and a waiting greeting has
 * to give way before a message is checked for a busy conversation.
 */
import type { AgentIntent, AgentUserMessage, VenueEnteredEvent } from '../../src/store/records/groupAgent';
import { chats } from '../chat/chats';
import { answerFor } from '../chat/chatVoices';
import { notify } from '../notices';
import type { Call } from '../route';
import type { Member, World } from '../world';
import { Projection, soughtIn } from './cards';
import { type Bucket, type Conversation, conversation } from './conversations';
import { cups } from './cups';
import { entryOf, GREETING_SECONDS } from './entry';
import { holdBack } from './heldSearches';
import { hostAt } from './hosts';
import { report } from './operators';
import { Run, VisitRun } from './runs';
import { SOURCES, searchLog } from './searchLogs';
import { hear } from './talk/hear';
import { learned, SUBJECTS } from './talk/learned';
import type { Answer, Memory, Searched, Talk } from './talk/memory';
import { isUnwanted } from './talk/results';
import { answer, arrive } from './talk/talk';

/** The agent's messages on the chat socket. */
export type AgentRequest = AgentUserMessage | VenueEnteredEvent;

/**
 * Checks the type alone. The other fields are still as the client sent them, which is why the
 * methods below read the body with `?.` and test its values themselves.
 */
export const isForAgent = (frame: { type?: unknown }): frame is AgentRequest =>
  frame.type === 'group_agent' || frame.type === 'group_agent_event';

const LONGEST_MESSAGE = 4000;

class Agent {
  /** Milliseconds between the steps of a reply and between its pieces; tests make them short. */
  readonly pace = { step: 180, piece: 45 };
  /** Each member's messages by their ids, so that a repeated one is recognised. */
  private readonly known = new Map<string, { text: string; run: Run }>();

  constructor(private readonly world: World) {}

  private pause = (ms: number) => new Promise<void>((resolve) => chats(this.world).later(resolve, ms));

  /**
   * Binds the member first, so that a run can send its frames without knowing whom it talks to.
   */
  private deliverTo = (member: Member) => (frame: object) => chats(this.world).tell(member, frame);

  take(call: Call, member: Member, request: AgentRequest) {
    if (request.type === 'group_agent') this.takeMessage(call, member, request);
    else this.takeVisit(member, request);
  }

  /** Returns the conversation that a request belongs to, or the code of a refusal. */
  private admit(member: Member, request: AgentRequest): Conversation | string {
    // The first check that fails decides the code, so the order matters when several things are
    // wrong at once.
    if (entryOf(member) !== 'cafe_host') return 'android_surface_disabled';
    const { requested_execution_mode: mode, execution_schema_version: schema } = request;
    const admin = request.type === 'group_agent' && request.body?.metadata?.admin_mode;
    if (!admin && schema !== 1) return 'schema_invalid';
    if (!admin && mode !== 'cafe_host' && mode !== 'group_agent') return 'execution_mode_forbidden';
    const own = conversation(this.world, member, (admin ? 'admin' : mode) as Bucket);
    // `begin()` and `wake()` give the conversation a new episode id. A request that still carries
    // the previous one is refused here, so it can't add to an episode that the member no longer
    // sees.
    if (!admin && request.body?.episode_id !== own.episodeId) return 'run_binding_conflict';
    return own;
  }

  private takeMessage(call: Call, member: Member, { messageId, body, ...request }: AgentUserMessage) {
    const deliver = this.deliverTo(member);
    const text = String(body?.text ?? '').trim();
    // The member's id is part of the key, so two members may use the same message id without a
    // clash.
    const key = `${member.id} ${messageId}`;
    const known = this.known.get(key);
    // Stands before `admit`, so a message that was sent again is still acknowledged after its
    // episode has changed. It adds no second message and starts no second answer.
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
    // The id is known but its text differs, for the same text has already returned above.
    // Answering would leave two messages under one id.
    if (known) return refuse('idempotency_conflict');
    // Spreading counts code points, so an emoji outside the basic plane counts once, not twice as
    // with `text.length`. Exactly 4000 are accepted, 4001 are refused.
    if (!text || [...text].length > LONGEST_MESSAGE) return refuse('invalid_event');
    // A member who speaks first isn't greeted any more.
    for (const visit of own.visits.values()) visit.skip('superseded_by_user');
    // Greetings are in `own.runs` too, where an unended one counts as busy. Checked before the
    // loop above, a waiting greeting would block the member's first message.
    if (own.busy) return refuse('execution_mode_busy');

    const run = new Run(own, hostAt(this.world.now(), body.venue_context), deliver, messageId);
    own.runs.set(run.id, run);
    // Reached by accepted messages only. One that was refused, for example as busy, can be sent
    // again with the same id.
    this.known.set(key, { text, run });
    own.add(run, { role: 'user', text, client_message_id: messageId });
    run.accept('accepted');
    // Not awaited, so `take` returns as soon as the message is accepted. The catch is needed
    // because nobody else handles the rejection, and it reports the failure through the run.
    this.answer(call, run, own, text).catch((error) => {
      console.error('The agent has failed:', error);
      run.fail('run_failed');
    });
  }

  /**
   * The whole answer, including what a search found, is ready after `think`. The steps after it
   * report that result at a readable pace and store it in the conversation.
   */
  private async answer(call: Call, run: Run, own: Conversation, line: string) {
    const { pace, pause } = this;
    const { member: me, memory } = own;
    run.begin();
    run.progress('intent_resolving', 'resolving_intent');
    await pause(pace.step);

    const talk: Talk = { world: this.world, me, voice: run.host.mode, memory };
    const { intent, answered } = this.think(talk, own, line);
    run.progress('intent_resolved', 'intent_ready', intent);
    await pause(pace.step);
    const { text, spans, replies, searched, control, asks } = answered;
    if (searched) await this.lookUp(call, run, intent, searched);
    // Undefined in the operators' conversation, which therefore never gets a projection.
    const binding = own.binding(run.id);
    if (binding && searched?.wish.kind === 'people' && searched.found.length) {
      own.projection = Projection.of(call, talk, binding, searched.found);
    } else if (binding) {
      // `without` returns undefined if nobody was removed, and the old projection then stays under
      // its old run id. If one of three people was refused, a new one with two cards takes this
      // run's id, and so `finish` sends it below.
      own.projection = own.projection?.without(binding, isUnwanted(talk)) ?? own.projection;
      this.dropRefused(run, own, talk);
    }

    run.progress('composing', 'composing_reply', intent);
    for (const piece of pieces(text)) {
      await pause(pace.piece);
      run.chunk(piece);
    }
    own.topic = topicOf(memory);
    // `add` returns the very object that it stored among the messages. A vote that is later set on
    // `run.reply` thus shows in the conversation as well.
    run.reply = own.add(run, {
      role: 'assistant',
      text,
      host_agent_id: run.host.id,
      suggested_replies: replies,
      reaction_spans: spans,
    });
    run.finish(
      {
        reply: text,
        suggested_replies: replies,
        reaction_spans: spans,
        conversation_topic: own.topic,
        ...(control && { chat_access_control: { code: control } }),
        ...(own.projection?.id === run.id && { recommendation_projection: own.projection.record() }),
      },
      own.bucket === 'cafe_host' ? { chat_access: cups(this.world, me).record() } : {},
    );
    for (const person of asks ?? []) this.askFor(call, me, person);
  }

  /** Returns the meaning of a line, and the answer. */
  private think(talk: Talk, own: Conversation, line: string): { intent: AgentIntent; answered: Answer } {
    if (own.bucket === 'admin') return { intent: 'conversation', answered: report(this.world, line) };
    const heard = hear(talk, line);
    const resumes = heard.intent.id === 'resume';
    // The callback decides on a search before it is carried out: an answer from it replaces the
    // search, undefined lets it go on. Only the cafe host's conversation asks for a cup; in the
    // group mode `control` is false.
    const answered = answer(talk, heard, (search) => {
      const drinks = cups(this.world, own.member);
      const control = own.bucket === 'cafe_host' && drinks.admit(search.intent, resumes);
      return control ? holdBack(talk, control, drinks.nextSource()) : undefined;
    });
    // The intent of a search is preferred, because it is more specific than that of the line.
    return { intent: heard.search?.intent ?? heard.intent.intent, answered };
  }

  /** Reports a search while it is running. */
  private async lookUp(call: Call, run: Run, intent: AgentIntent, searched: Searched) {
    // There is one step with one request, so both log entries share one id, and the step's count
    // equals the total.
    const step = { plan_id: 'plan_1', plan_step_id: 'step_1', request_index: 1 };
    const id = `${run.id}:${step.plan_step_id}:${step.request_index}`;
    const { found, wish } = searched;
    run.log('search_log', searchLog(call, id, run.id, searched, false));
    run.progress('tool_started', SOURCES[wish.kind].display, intent, step);
    await this.pause(this.pace.step * 2);
    run.log('search_result', searchLog(call, id, run.id, searched, true));
    const counts = { step_result_count: found.length, aggregate_result_count: found.length };
    run.progress('tool_completed', 'search_step_complete', intent, { ...step, ...counts });
  }

  /** Removes refused people from earlier searches. Otherwise the app would go on showing their cards. */
  private dropRefused(run: Run, own: Conversation, talk: Talk) {
    const isRefused = isUnwanted(talk);
    // The items of a `users` log carry member ids as strings. The `!` relies on each of them
    // belonging to an existing member.
    const isLeft = ({ id }: { id: string }) => !isRefused(this.world.memberById(Number(id))!);
    for (const log of [...own.logs.values()].filter(({ resource }) => resource === 'users')) {
      const items = log.items.filter(isLeft);
      // Logs that lose nobody aren't reported again. With five items and one refused, the log goes
      // out once more with four.
      if (items.length < log.items.length) run.log('search_result', { ...log, items });
    }
  }

  /** Writes to the person in the member's name. A sample person answers. */
  private askFor(call: Call, me: Member, person: Member) {
    notify(this.world, me, person, '想认识你', { check_user: true, user_id: me.id });
    answerFor(call, person, me);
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
    if (typeof visit_id !== 'string' || !visit_id) return refuse('invalid_event');
    const known = own.visits.get(visit_id);
    if (known) return known.accept('idempotent');

    // Taken before the older greetings are skipped. An unfinished greeting merely gives way to the
    // new one, while an unfinished reply makes the new greeting step back below.
    const busy = own.busy;
    for (const visit of own.visits.values()) visit.skip('superseded_by_visit');
    const now = this.world.now();
    const expiresAt = new Date(now.getTime() + GREETING_SECONDS * 1000);
    const run = new VisitRun(own, hostAt(now, venue_context), deliver, visit_id, expiresAt);
    // Kept in both maps: by visit, to recognise a repeated event, and by run id, to count as busy
    // and be found by the routes.
    own.visits.set(visit_id, run);
    own.runs.set(run.id, run);
    run.accept('accepted');
    // The visit stays registered although it is skipped, so a repeated event for it is
    // acknowledged and starts no late greeting.
    if (busy && !(busy instanceof VisitRun)) return run.skip('conversation_busy');
    this.greet(run, own);
  }

  private async greet(run: VisitRun, own: Conversation) {
    run.prepare();
    // Loaded now, so that the first message doesn't have to wait for it.
    for (const subject of SUBJECTS) learned(subject);
    await this.pause(this.pace.step * 3);
    const talk = { world: this.world, me: own.member, voice: run.host.mode, memory: own.memory };
    const { text, replies } = arrive(talk);
    run.greet(
      text,
      replies.map((reply) => ({ label: reply, reply })),
    );
  }
}

/** The topic that the app shows. It ignores longer ones. */
function topicOf({ wish }: Memory): string | null {
  // With the three characters of the prefix, the result has at most 24.
  const topic = soughtIn(wish);
  return topic && topic.length <= 21 ? `在找：${topic}` : null;
}

/** Cuts a reply into pieces of a few characters, as somebody speaks. */
const pieces = (text: string) => text.match(/[\s\S]{1,5}/gu) ?? [];

const makeAgent = (world: World) => new Agent(world);
/**
 * Callers must come through here, because repeated messages are only recognised by the instance
 * whose `known` holds them.
 */
export const agent = (world: World) => world.table(makeAgent);
