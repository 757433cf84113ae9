import { randomUUID } from 'node:crypto';
import type {
  AgentConversation,
  ChatAccessRecord,
  ConversationMessage,
  ExecutionBinding,
  ExecutionMode,
  SearchLog,
  StoredProgress,
  VenueVisitRecord,
} from '../../src/store/records/groupAgent';
import { getOrMake, type Member, type World } from '../world';
import type { Projection } from './cards';
import type { Run, VisitRun } from './runs';
import { Memory } from './talk/memory';

/** Each mode has its own conversation, and the operators have another one for tests. */
export type Bucket = ExecutionMode | 'admin';

const NAMES = { cafe_host: 'cafe', group_agent: 'group' };

/** After this much silence the host greets again. */
const SILENCE = 4 * 3_600_000;

/** What a member and the agent say to each other in one mode. */
export class Conversation {
  episodeId = '';
  messages: ConversationMessage[] = [];
  /** The runs of this episode, by id. */
  runs = new Map<string, Run>();
  /** The greetings of this episode, by visit. */
  visits = new Map<string, VisitRun>();
  progress: (StoredProgress & { run_id: string })[] = [];
  logs = new Map<string, SearchLog>();
  topic: string | null = null;
  projection?: Projection;
  /** What was said and searched in earlier episodes, for the operators' report. */
  readonly earlier = { messages: [] as ConversationMessage[], logs: [] as SearchLog[] };
  /** Kept beyond the episode, so that the host remembers the member. */
  readonly memory = new Memory();
  private spokenAt = 0;

  constructor(
    private readonly world: World,
    readonly member: Member,
    readonly bucket: Bucket,
  ) {
    this.begin();
  }

  get id() {
    return this.bucket === 'admin'
      ? `ga_admin_${this.member.id}`
      : `ga_mode_${NAMES[this.bucket]}_${this.member.id}`;
  }

  get memoryScope() {
    return this.bucket === 'admin' ? 'community_cafe_host' : `community_cafe_mode_${NAMES[this.bucket]}`;
  }

  /** Returns undefined for the operators' conversation, which isn't bound to a mode. */
  binding(runId: string | null): ExecutionBinding | undefined {
    if (this.bucket === 'admin') return undefined;
    return {
      schema_version: 1,
      user_id: String(this.member.id),
      execution_mode: this.bucket,
      conversation_id: this.id,
      episode_id: this.episodeId,
      run_id: runId,
    };
  }

  /** Begins a new episode without messages. */
  begin() {
    this.earlier.messages.push(...this.messages);
    this.earlier.logs.push(...this.logs.values());
    this.episodeId = `ep_${randomUUID()}`;
    this.messages = [];
    this.runs = new Map();
    this.visits = new Map();
    this.progress = [];
    this.logs = new Map();
    this.topic = null;
    this.projection = undefined;
    this.spokenAt = this.world.now().getTime();
  }

  /** The run that hasn't ended yet. */
  get busy() {
    return [...this.runs.values()].find((run) => !run.ended);
  }

  /** Begins a new episode after a long silence, so that the member is greeted again. */
  wake() {
    const silent = this.world.now().getTime() - this.spokenAt > SILENCE;
    if (silent && this.messages.length && !this.busy) this.begin();
  }

  add(run: Run, message: Pick<ConversationMessage, 'role' | 'text'> & Partial<ConversationMessage>) {
    const now = this.world.now();
    this.spokenAt = now.getTime();
    const kept: ConversationMessage = {
      message_id: `gm_${randomUUID()}`,
      created_at: now.toISOString(),
      run_id: run.id,
      conversation_id: this.id,
      episode_id: this.episodeId,
      space_id: 'community_cafe',
      memory_scope_id: this.memoryScope,
      execution_binding: this.binding(run.id),
      ...message,
    };
    this.messages.push(kept);
    return kept;
  }

  record(visitId?: string, chatAccess?: ChatAccessRecord): AgentConversation {
    return {
      conversation_id: this.id,
      episode_id: this.episodeId,
      execution_binding: this.binding(null),
      space_id: 'community_cafe',
      memory_scope_id: this.memoryScope,
      conversation_topic: this.topic,
      active_host_agent_id: [...this.runs.values()].at(-1)?.host.id ?? null,
      venue_visit: visitId === undefined ? null : this.visitRecord(visitId),
      messages: this.messages,
      last_invite: null,
      recommendation_projection: this.projection?.record() ?? null,
      // Active runs need a binding, which the operators' conversation doesn't have.
      active_runs: [...this.runs.values()].flatMap((run) => run.activeRecord() ?? []),
      progress_history: this.progress.slice(-500),
      prior_candidate_ids: [...this.memory.shown.keys()].flatMap(
        (name) => /^people (.+)/.exec(name)?.[1] ?? [],
      ),
      chat_access: chatAccess,
      search_logs: [...this.logs.values()].slice(-100),
    };
  }

  private visitRecord(visitId: string): VenueVisitRecord {
    return (
      this.visits.get(visitId)?.visitRecord() ?? {
        visit_id: visitId,
        state: 'not_found',
        run_id: null,
        greeting: null,
      }
    );
  }
}

const table = (_world: World) => new Map<string, Conversation>();

export const conversation = (world: World, member: Member, bucket: Bucket): Conversation =>
  getOrMake(world.table(table), `${bucket} ${member.id}`, () => new Conversation(world, member, bucket));

export const conversationsOf = (world: World): Conversation[] => [...world.table(table).values()];
