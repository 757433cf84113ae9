/*
 * Reports the agent's work on a message or a visit to the app as frames, and keeps what is needed
 * to describe that work later. Most methods go through tell, which numbers an event, remembers it
 * and delivers it, until `ended` is set. Search logs, detailed progress and greetings are also
 * stored in the conversation. VisitRun narrows this to a greeting that is either given or skipped,
 * and adds the visit to its events.
 */
import { createHash, randomUUID } from 'node:crypto';
import type {
  ActiveRunRecord,
  AgentChatFrame,
  AgentIntent,
  AgentTaskEvent,
  AgentTaskFrame,
  ConversationMessage,
  ProgressPhase,
  RunStatusRecord,
  SearchLog,
  StoredProgress,
  SuggestedReply,
  VenueVisitRecord,
} from '../../src/store/records/groupAgent';
import type { Conversation } from './conversations';
import type { Host } from './hosts';

type Ending = 'completed' | 'errored' | 'timed_out';

/** The place of a search in the plan of its run. */
interface Step {
  plan_id: string;
  plan_step_id: string;
  request_index: number;
  step_result_count?: number;
  aggregate_result_count?: number;
}

/** The agent's work on one message or visit. It reports its progress in numbered events. */
export class Run {
  readonly id = randomUUID();
  /**
   * Once this is set, tell sends nothing more.
   */
  ended?: Ending;
  errorCode?: string;
  reply?: ConversationMessage;
  /**
   * The number of the last event. It starts at -1 so that the first event gets 0.
   */
  protected lastSeq = -1;
  /**
   * The last detailed progress, for activeRecord. The plain event 0 doesn't set it.
   */
  private latest?: StoredProgress;
  private lastEvent?: AgentTaskFrame;
  private readonly startedAt = Date.now();
  /** Included in every frame of the run. */
  protected readonly names;

  constructor(
    protected readonly conversation: Conversation,
    readonly host: Host,
    private readonly deliver: (frame: object) => void,
    readonly clientMessageId?: string,
  ) {
    // Fields are initialised before this body runs, so the id is ready. Without a binding, frames
    // carry just the ids of the run and the conversation.
    const binding = conversation.binding(this.id);
    this.names = {
      run_id: this.id,
      conversation_id: conversation.id,
      ...(binding && {
        episode_id: conversation.episodeId,
        space_id: 'community_cafe',
        memory_scope_id: conversation.memoryScope,
        host_agent_id: host.id,
        effective_mode: host.mode,
        execution_binding: binding,
      }),
    };
  }

  accept(action: 'accepted' | 'idempotent') {
    this.answer({ action, messageId: this.clientMessageId });
    // A repeated message can mean that the app has missed the end.
    if (action === 'idempotent' && this.ended && this.lastEvent) this.deliver(this.lastEvent);
  }

  /**
   * Answers the app's request itself. Such frames have no number and are delivered even after the
   * run has ended.
   */
  protected answer(frame: Pick<AgentChatFrame, 'action'> & Partial<AgentChatFrame>) {
    this.deliver({ type: 'group_agent', ...this.names, ...frame } satisfies AgentChatFrame);
  }

  /**
   * `more` is spread last and so can override the names of the run.
   */
  protected tell(event: AgentTaskEvent['event'], payload: object, more: Partial<AgentTaskEvent> = {}) {
    if (this.ended) return;
    this.lastSeq += 1;
    this.lastEvent = {
      type: 'task',
      action: 'task_update',
      body: { group_agent: { ...this.names, event, seq: this.lastSeq, payload, ...more } },
    };
    this.deliver(this.lastEvent);
  }

  /** Sends event 0. Detailed progress must begin at 1. */
  begin() {
    this.tell('progress', {});
  }

  progress(phase: ProgressPhase, display_code: string, intent: AgentIntent | null = null, step?: Step) {
    // The app takes details only from a run that is bound to a mode.
    if (!this.names.execution_binding) return this.tell('progress', {});
    // The hash covers the run's id and the intent, so it stays the same for one intent within a
    // run and differs between runs. Without an intent it is null. The elapsed time stops at
    // 600,000 milliseconds, which is ten minutes.
    const fields = {
      phase,
      intent,
      display_code,
      routing_snapshot_hash:
        intent && `sha256:${createHash('sha256').update(`${this.id} ${intent}`).digest('hex')}`,
      plan_id: step?.plan_id ?? null,
      plan_step_id: step?.plan_step_id ?? null,
      request_index: step?.request_index ?? null,
      elapsed_ms: Math.min(Date.now() - this.startedAt, 600_000),
      step_result_count: step?.step_result_count ?? null,
      aggregate_result_count: step?.aggregate_result_count ?? null,
    };
    const attempt = { deep_attempt_id: `attempt_${this.id}`, deep_attempt_number: 1 };
    const occurred_at = new Date().toISOString();
    // This must come before `latest` is set, because it raises the lastSeq that is stored there.
    this.tell(
      'progress',
      { progress_schema_version: 1, ...fields },
      { ...attempt, occurred_at, routing_snapshot_hash: fields.routing_snapshot_hash },
    );
    this.latest = { schema_version: 1, ...attempt, seq: this.lastSeq, occurred_at, ...fields };
    // Only these phases are kept in the conversation; others live on in `latest` until the next
    // progress.
    if (phase === 'intent_resolved' || phase === 'tool_started' || phase === 'tool_completed') {
      this.conversation.progress.push({ ...this.latest, run_id: this.id });
    }
  }

  log(event: 'search_log' | 'search_result', log: SearchLog) {
    // A later log with the same search_id replaces the earlier one, so a search is held once.
    this.conversation.logs.set(log.search_id, log);
    this.tell(event, { [event]: log });
  }

  chunk(text: string) {
    this.tell('chunk', { text });
  }

  /**
   * The event goes out before `ended` is set; the other way round, tell would drop it.
   */
  finish(payload: object, more?: Partial<AgentTaskEvent>) {
    this.tell('final', payload, more);
    this.ended = 'completed';
  }

  fail(errorCode: string) {
    this.tell('error', { error_code: errorCode, terminal_reason: 'failed' });
    this.ended = 'errored';
    this.errorCode = errorCode;
  }

  /**
   * Undefined for a run that has ended or has no binding.
   */
  activeRecord(): ActiveRunRecord | undefined {
    const execution_binding = this.conversation.binding(this.id);
    if (this.ended || !execution_binding) return undefined;
    return {
      execution_binding,
      status: 'running',
      last_seq: this.lastSeq,
      latest_progress: this.latest ?? null,
      input_kind: this instanceof VisitRun ? 'venue_event' : 'user_message',
      client_message_id: this.clientMessageId ?? null,
    };
  }

  /**
   * Call this only for a run with a binding, as the record needs one. Before the first event,
   * last_seq is given as 0 and not as -1.
   */
  statusRecord(): RunStatusRecord {
    const execution_binding = this.names.execution_binding!;
    return {
      run_id: this.id,
      execution_binding,
      status: this.ended ?? 'running',
      terminal: this.ended !== undefined,
      last_seq: Math.max(this.lastSeq, 0),
      error_code: this.errorCode ?? null,
      message: this.reply ? { text: this.reply.text, execution_binding } : null,
    };
  }
}

/** The greeting of one visit. */
export class VisitRun extends Run {
  /** Why the host didn't greet. */
  private skipped?: string;

  constructor(
    conversation: Conversation,
    host: Host,
    deliver: (frame: object) => void,
    private readonly visitId: string,
    private readonly expiresAt: Date,
  ) {
    // The base constructor runs before visitId is set, so it must not send events, which would
    // read the visit.
    super(conversation, host, deliver);
  }

  private get visit() {
    return {
      input_kind: 'venue_event',
      event_name: 'venue_entered',
      visit_id: this.visitId,
    } as const;
  }

  /**
   * Puts the visit into each event. It takes no third argument, so extra fields from the base
   * methods are not passed on.
   */
  protected override tell(event: AgentTaskEvent['event'], payload: object) {
    super.tell(event, payload, this.visit);
  }

  override accept(action: 'accepted' | 'idempotent') {
    this.answer({ action, ...this.visit, expires_at: this.expiresAt.toISOString() });
  }

  prepare() {
    this.tell('progress', { phase: 'preparing_greeting' });
  }

  greet(reply: string, suggested_replies: SuggestedReply[]) {
    // tell would drop the event of an ended run, but the greeting would still be added to the
    // conversation.
    if (this.ended) return;
    this.reply = this.conversation.add(this, {
      role: 'assistant',
      text: reply,
      result_kind: 'greeting',
      visit_id: this.visitId,
      host_agent_id: this.host.id,
      suggested_replies,
    });
    this.finish({ result_kind: 'greeting', reply, suggested_replies });
  }

  skip(reason_code: string) {
    if (this.ended) return;
    this.skipped = reason_code;
    this.tell('skipped', { result_kind: 'greeting', reason_code });
    // A skipped greeting also counts as completed; visitRecord tells the two apart by `skipped`.
    this.ended = 'completed';
  }

  visitRecord(): VenueVisitRecord {
    return {
      visit_id: this.visitId,
      state: this.skipped ? 'skipped' : this.reply ? 'final' : 'pending',
      run_id: this.id,
      episode_id: this.conversation.episodeId,
      host_agent_id: this.host.id,
      effective_mode: this.host.mode,
      expires_at: this.expiresAt.toISOString(),
      last_seq: Math.max(this.lastSeq, 0),
      result_kind: 'greeting',
      reason_code: this.skipped ?? null,
      assistant_message_id: this.reply?.message_id ?? null,
      greeting: this.reply ?? null,
      execution_binding: this.conversation.binding(this.id),
    };
  }
}
