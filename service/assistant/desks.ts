import type {
  AssistantProfile,
  AssistantQuota,
  AssistantTaskKind,
  AssistantTaskRow,
  AssistantTaskStatus,
  AssistantUsageRecord,
} from '../../src/store/records/assistant';
import type { AttachmentRow } from '../../src/store/records/attachment';
import { Memory } from '../agent/talk/memory';
import { chats } from '../chat/chats';
import { limitOf } from '../limits';
import { Refusal } from '../route';
import { getOrMake, type Member, type World } from '../world';
import { samples } from './texts';

export interface Message {
  id: number;
  /** Not set for messages of the assistant. */
  by?: Member;
  body: string;
  attachments: AttachmentRow[];
  replies?: string[];
  at: Date;
}

interface Task {
  id: number;
  kind: AssistantTaskKind;
  status: AssistantTaskStatus;
  result?: AssistantTaskRow['result'];
  error?: string;
  work: () => AssistantTaskRow['result'];
}

type UsageKind = AssistantTaskKind | 'match';

/** The price of each kind of task in credits. */
const COSTS: Record<UsageKind, number> = { conversation: 2, compose: 3, suggestion: 1, match: 5 };

/**
 * In milliseconds: `step` is a step of a task, `people` the time until a sample person answers. Tests shorten both.
 */
const makePace = () => ({ step: 900, people: 20_000 });
export const pace = (world: World) => world.table(makePace);

/** The assistant's data about one member. */
export class Desk {
  readonly memory = new Memory();
  readonly messages: Message[] = [];
  readonly tasks = new Map<number, Task>();
  readonly usage: AssistantUsageRecord[] = [];
  readUpTo = 0;
  profileVersion = 1;
  /** The portrait with the member's corrections. */
  private corrected?: AssistantProfile;
  /** The results by request id. A repeated request returns the first result. */
  private readonly answered = new Map<string, { text: string; answer: unknown }>();

  constructor(
    private readonly world: World,
    readonly me: Member,
  ) {
    this.messages.push({
      id: world.newId(),
      at: world.now(),
      attachments: [],
      replies: samples.suggested,
      // A getter, since a new member has no name yet when this message is created.
      get body() {
        return samples.greeting[0]!.replace('{name}', me.name);
      },
    });
    if (me.slug in samples.portrait)
      for (const kind of ['match', 'compose', 'conversation'] as const) this.charge(kind);
  }

  /** Taken from the member's own page until the member corrects it here. */
  get profile(): AssistantProfile {
    const { bio, skills, seeking, wanted, slug } = this.me;
    const own = { doing: bio, offer: skills.join('、'), need: seeking || wanted.join('、') };
    return this.corrected ?? samples.portrait[slug] ?? own;
  }

  set profile(corrected: AssistantProfile) {
    this.corrected = corrected;
  }

  add(message: Omit<Message, 'id' | 'at'>): Message {
    const added = { ...message, id: this.world.newId(), at: this.world.now() };
    this.messages.push(added);
    return added;
  }

  /** Adds a message of the assistant. */
  say = (body: string, replies: string[] = []) => this.add({ body, replies, attachments: [] });

  get unread() {
    return this.messages.filter(({ id, by }) => !by && id > this.readUpTo).length;
  }

  /** Does the work only once for each request id, and returns the same result to repeated requests. */
  once<Answer>(id = '', body: object, work: () => Answer): Answer {
    const text = JSON.stringify(body);
    const known = this.answered.get(id);
    if (known && known.text !== text) throw new Refusal(409, { error: 'idempotency_conflict' });
    if (known) return known.answer as Answer;
    const answer = work();
    if (id) this.answered.set(id, { text, answer });
    return answer;
  }

  /** Starts a task that takes some seconds. With `fails`, the first try fails, and the member can retry it. */
  start(kind: AssistantTaskKind, work: Task['work'], fails = false): Task {
    this.afford(kind);
    const task: Task = { id: this.world.newId(), kind, status: 'queued', work };
    this.tasks.set(task.id, task);
    this.run(task, fails);
    return task;
  }

  retry(task: Task) {
    if (task.status !== 'failed') return;
    this.afford(task.kind);
    task.status = 'queued';
    task.error = undefined;
    this.run(task, false);
  }

  private run(task: Task, fails: boolean) {
    const all = chats(this.world);
    const { step } = pace(this.world);
    const finish = () => {
      try {
        if (fails) throw new Error('The message asked for a failure');
        task.result = task.work();
        task.status = 'completed';
        this.charge(task.kind, task.id);
      } catch (error) {
        if (!fails) console.error('The assistant has failed:', error);
        task.status = 'failed';
        task.error = 'assistant_model_failed';
      }
    };
    all.later(() => {
      task.status = 'running';
      all.later(finish, step * 2);
    }, step);
  }

  private afford(kind: UsageKind) {
    const quota = this.quota();
    if (quota.remaining < COSTS[kind])
      throw new Refusal(402, { error: 'assistant_quota_insufficient', quota });
  }

  charge(kind: UsageKind, task?: number) {
    const credits = COSTS[kind];
    const id = this.world.newId();
    this.usage.push({
      id,
      ai_assistant_task_id: task ?? id,
      kind,
      task_number: this.usage.length + 1,
      credits,
      created_at: this.world.now().toISOString(),
      details: {
        usage_status: 'reported',
        status: 'completed',
        model: '小AI',
        input_tokens: credits * 420,
        output_tokens: credits * 90,
        cached_tokens: credits * 60,
        reasoning_tokens: 0,
      },
    });
  }

  quota(): AssistantQuota {
    const { me, world } = this;
    const now = world.now();
    const allowance = limitOf(me, 'credits');
    const month = new Date(now.getFullYear(), now.getMonth(), 1).toISOString();
    const used = this.usage.reduce(
      (sum, { credits, created_at: at = '' }) => sum + (at >= month ? (credits ?? 0) : 0),
      0,
    );
    const remaining = Math.max(0, allowance - used);
    const open = [...this.tasks.values()].filter(({ status }) => status === 'queued' || status === 'running');
    return {
      mode: 'enforced',
      enforcement: true,
      plan: me.vip ? 'member' : 'free',
      allowance,
      remaining,
      used,
      remaining_percent: Math.round((remaining / allowance) * 100),
      resets_at: new Date(now.getFullYear(), now.getMonth() + 1, 1).toISOString(),
      reserved: open.reduce((sum, { kind }) => sum + COSTS[kind], 0),
    };
  }
}

const makeDesks = (_world: World) => new Map<Member, Desk>();

export const desk = (world: World, me: Member): Desk =>
  getOrMake(world.table(makeDesks), me, () => new Desk(world, me));

export const taskRecord = ({ id, kind, status, result, error }: Task): AssistantTaskRow => ({
  id,
  kind,
  status,
  result: result ?? {},
  error: error ?? null,
});
