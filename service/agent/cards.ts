import { randomUUID } from 'node:crypto';
import type {
  ExecutionBinding,
  ProjectionCandidate,
  RecommendationProjection,
  ReferralStatus,
} from '../../src/store/records/groupAgent';
import { groups } from '../discovery/groups';
import { notify } from '../notices';
import { published } from '../projects/projects';
import { type Call, orNotFound, Refusal, type Routes, withBody } from '../route';
import { face } from '../show';
import { getOrMake, type Member, type World } from '../world';
import { type Conversation, conversation } from './conversations';
import { actionForm, copyForm, referralForm } from './forms';
import { reasonsFor } from './reasons';
import type { Found, Wish } from './talk/find';
import type { Talk } from './talk/memory';
import { draft as draftFor } from './talk/results';
import { inWords } from './talk/values';

/** Returns whom the member is looking for, in words for others: 会拍短视频的人. */
export function soughtIn(wish?: Wish): string | undefined {
  const words = inWords(wish?.want ?? []);
  const isWork = wish?.kind === 'people' && /^(会|懂|能|管|做|写|拍|修|跑|教|搞|带)[^的]+$/.test(words ?? '');
  return isWork ? `${words}的人` : words;
}

/** The member's actions on somebody's card. */
interface Dealings {
  /** Receipts of the copied invitation and of the request to the operators. */
  copied?: string;
  referral?: { status: ReferralStatus; receipt_id: string };
}

const table = (_world: World) => new Map<string, Dealings>();

const dealings = (world: World, me: Member, person: Member): Dealings =>
  getOrMake(world.table(table), `${me.id} ${person.id}`, () => ({}));

/** Returns the groups that both are members of. */
const sharedGroups = (world: World, me: Member, person: Member) =>
  groups(world).filter(({ members }) =>
    [me, person].every((one) => members.some(({ member }) => member === one)),
  );

/** Returns the texts of a card: up to three short reasons, and a first message without quotation marks. */
function introduction(talk: Talk, found: Found) {
  // The host offers shorter ones only when asked, whatever stands on the cards.
  const memory = { ...talk.memory, said: new Set<string>() };
  const draft = draftFor({ ...talk, memory }, found.thing)?.replace(/^“|”$/g, '');
  return { reasons: reasonsFor(talk, found).slice(0, 3), draft };
}

/** The part of a card that doesn't depend on the member's actions. */
function cardOf(call: Call, talk: Talk, found: Found, person: Member): ProjectionCandidate {
  const { world, me, memory } = talk;
  const { draft, reasons } = introduction(talk, found);
  const shared = sharedGroups(world, me, person);
  const project = published(world).find(({ owner }) => owner === person.slug);
  const common = shared[0] ? `我们都在“${shared[0].title}”里。` : '';
  return {
    candidate_id: String(person.id),
    source_scope: shared.length ? 'same_group' : 'cross_group',
    display_name: person.name,
    avatar: face(call, person),
    role: person.role_text,
    short_intro: person.role_text,
    full_intro: [person.bio, person.need?.text].filter(Boolean).join(''),
    doing: project?.title,
    need: found.thing.need,
    worth_meeting: reasons[0],
    match_highlights: reasons,
    invite_text: draft && `${draft}${common}`,
    forward_copy: `介绍一位朋友给你：${me.name}，${me.role_text}，在找${soughtIn(memory.wish) ?? '合伙人'}。`,
    quick_connect_copy: draft,
    shared_groups: shared.map(({ id, title }) => ({ group_name: title, group_id: String(id) })),
  };
}

interface Card {
  person: Member;
  card: ProjectionCandidate;
}

/** The people whom a reply recommends, with the possible actions for each. */
export class Projection {
  private constructor(
    private readonly talk: Talk,
    private readonly binding: ExecutionBinding,
    private readonly cards: Card[],
  ) {}

  static of(call: Call, talk: Talk, binding: ExecutionBinding, found: Found[]) {
    const cards = found.flatMap((one) => {
      const person = one.thing.owner;
      return person ? [{ person, card: cardOf(call, talk, one, person) }] : [];
    });
    return new Projection(talk, binding, cards);
  }

  /**
   * Returns the recommendation without the people whom the member has refused, or undefined if nobody was removed.
   */
  without(binding: ExecutionBinding, isUnwanted: (person: Member) => boolean): Projection | undefined {
    const cards = this.cards.filter(({ person }) => !isUnwanted(person));
    return cards.length < this.cards.length ? new Projection(this.talk, binding, cards) : undefined;
  }

  get id() {
    return this.binding.run_id!;
  }

  person(id: unknown) {
    return this.cards.find(({ card }) => card.candidate_id === String(id))?.person;
  }

  private candidates(): ProjectionCandidate[] {
    return this.cards.map(({ person, card }) => {
      const { copied, referral } = dealings(this.talk.world, this.talk.me, person);
      const admin_referral = referral ?? { status: 'not_requested' as const, receipt_id: null };
      return {
        ...card,
        admin_referral,
        connection:
          card.source_scope === 'cross_group'
            ? { type: 'admin_referral', ...admin_referral }
            : {
                type: 'same_group_manual',
                status: copied ? 'copied' : 'not_sent',
                receipt_id: copied ?? null,
              },
      };
    });
  }

  record(): RecommendationProjection & { execution_binding: ExecutionBinding } {
    const candidates = this.candidates();
    const scopes = new Set(candidates.map(({ source_scope }) => source_scope));
    const [scope = 'none'] = scopes;
    const same = candidates.filter(({ source_scope }) => source_scope === 'same_group');
    const open = same.some(({ connection }) => connection!.status === 'not_sent');
    return {
      // The app ignores an empty recommendation of schema 1, because it could be a fault.
      schema_version: candidates.length ? 1 : 2,
      run_id: this.id,
      recommendation_status: candidates.length ? 'matched' : 'no_match',
      source_scope: scopes.size > 1 ? 'mixed' : scope === 'public' ? 'none' : scope,
      invite_status: !same.length ? 'not_available' : open ? 'ready' : 'copied',
      candidate_count: candidates.length,
      candidates,
      receipt_id: `artifact:${this.id}`,
      server_timestamp: this.talk.world.now().toISOString(),
      execution_binding: this.binding,
    };
  }
}

/** Returns the current recommendation and the person that the request is about. */
function dealt({ world, member }: Call, runId: string | undefined, id: string) {
  const me = member();
  const current = (['cafe_host', 'group_agent'] as const)
    .map((mode): Conversation => conversation(world, me, mode))
    .find(({ projection }) => projection?.id === runId)?.projection;
  if (!current) throw new Refusal(409, { error: 'stale_artifact' });
  const person = orNotFound(current.person(id), '会员');
  return { me, projection: current, person, record: current.record() };
}

/** Authorises an action on a card. The app asks before it opens a profile or uses a text. */
function authorize(call: Call<{ candidate_id: string }>) {
  const { record, person } = dealt(call, call.params.id, call.body.candidate_id);
  const { execution_binding, candidates } = record;
  const candidate = candidates.find(({ candidate_id }) => candidate_id === String(person.id))!;
  return { data: { execution_binding, candidate, recommendation_projection: record } };
}

/** Notes that the member has copied an invitation, to send it by hand. */
function copied(call: Call<{ run_id: string; payload: { candidate_id: string } }>) {
  const { run_id, payload } = call.body;
  const { me, person, record } = dealt(call, run_id, payload.candidate_id);
  const own = dealings(call.world, me, person);
  own.copied ??= `telemetry:${randomUUID()}`;
  return { data: { receipt_id: own.copied, execution_binding: record.execution_binding } };
}

/** Passes a request for an introduction to the operators. They need the member's WeChat. */
function refer(call: Call<{ candidate_id: string; run_id: string; applicant_wechat: string }>) {
  const { world, body } = call;
  const { me, person } = dealt(call, body.run_id, body.candidate_id);
  if (!me.linked.wechat && !body.applicant_wechat.trim()) {
    throw new Refusal(422, { error: 'missing_unionid' });
  }
  const own = dealings(world, me, person);
  if (!own.referral) {
    own.referral = { status: 'requested', receipt_id: `referral:${randomUUID()}` };
    notify(world, me, person, '想通过 Kinmora 认识你', { check_user: true, user_id: me.id });
  }
  return { data: { receipt_id: own.referral.receipt_id } };
}

export const cardRoutes: Routes = {
  'POST /micro/group_agent/artifacts/:id/authorize': withBody(actionForm, authorize),
  'POST /micro/group_agent/telemetry': withBody(copyForm, copied),
  'POST /users/group_agent_admin_notify': withBody(referralForm, refer),
};
