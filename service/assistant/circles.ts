import { DAY } from '../../src/shell/commonUtils/dates';
import type { CircleKind, CircleStatus } from '../../src/store/records/assistant';
import { entryOf } from '../agent/entry';
import { reasonsFor } from '../agent/reasons';
import { type Found, find, saysWhat, type Wish } from '../agent/talk/find';
import { choose, type Values } from '../agent/talk/say';
import { chats } from '../chat/chats';
import { suitability } from '../discovery/likeness';
import { type Call, Refusal } from '../route';
import type { Member, World } from '../world';
import { desk, type Message, pace } from './desks';
import { type Moment, samples, type Temper, texts } from './texts';

export interface Invitation {
  id: number;
  to: Member;
  state: 'pending' | 'accepted' | 'declined' | 'revoked';
  until: Date;
}

export interface Match {
  id: number;
  person: Member;
  reason: string;
}

export interface Circle {
  id: number;
  version: number;
  kind: CircleKind;
  status: CircleStatus;
  owner: Member;
  title: string;
  description: string;
  introduction: string;
  conditions: string[];
  /** Includes the owner. */
  members: Member[];
  invitations: Invitation[];
  messages: Message[];
  matches: Match[];
  matching: 'idle' | 'queued' | 'running' | 'completed';
  /** The role or trade that the circle is about, and the people it looks for. */
  about: string;
  /** Whom it looks for or what it offers. A later line about the same changes this circle. */
  subject?: string;
  wish?: Wish;
  readUpTo: Map<Member, number>;
}

const MATCHES = 4;

const talkOf = (world: World, me: Member) => ({
  world,
  me,
  voice: 'day' as const,
  memory: desk(world, me).memory,
});

/** Moves people who look for one of these skills to the front. Used for circles that offer something. */
function seekersFirst(found: Found[], skills: string[]): Found[] {
  const needOf = ({ thing }: Found) => thing.owner?.wanted.find((tag) => skills.includes(tag));
  const seekers = found.flatMap((one) => {
    const need = needOf(one);
    return need ? { ...one, why: [{ reason: 'sought', values: { need } }, ...one.why] } : [];
  });
  return [...seekers, ...found.filter((one) => !needOf(one))];
}

/**
 * Returns people who fit the wish, best first. If it names a skill, a named position doesn't matter. If nobody meets
 * all conditions, only the skills, roles and trades count.
 */
export function peopleFor(world: World, me: Member, wish?: Wish) {
  const { want = [], not = [], have = [] } = wish ?? {};
  const fitting = (terms: Wish['want']) => find(world, me, { kind: 'people', want: terms, not, have });
  const namesSkill = want.some(({ group }) => group === 'tag');
  const asked = namesSkill ? want.filter(({ group }) => group !== 'role') : want;
  const exact = fitting(asked);
  const found = exact.length ? exact : fitting(asked.filter(saysWhat));
  if (namesSkill) return found;
  if (!want.length)
    return seekersFirst(found, have.length ? have.flatMap(({ tags = [] }) => tags) : me.skills);
  // A position alone can be filled from any trade. People close to the member's own trade and interests come first.
  const close = [...me.wanted, me.industry, me.sub_industry].filter(Boolean);
  const suits = ({ thing }: Found) => (thing.owner ? suitability(close, thing.owner) : 0);
  return found.toSorted((a, b) => suits(b) - suits(a));
}

/** All partner circles. The sample people in them act by themselves. */
class Circles {
  readonly all: Circle[] = [];

  constructor(private readonly world: World) {
    for (const sample of samples.circles) {
      const owner = world.member(sample.owner);
      const circle = this.add(owner, { ...sample, description: sample.text, about: '*' });
      circle.status = sample.status;
      circle.members.push(...sample.members.map((slug) => world.member(slug)));
      for (const { by, text } of sample.messages) this.write(circle, world.member(by), text);
      for (const slug of sample.invited) this.invite(circle, world.member(slug));
    }
  }

  add(
    owner: Member,
    draft: Pick<Circle, 'kind' | 'title' | 'description' | 'conditions' | 'about' | 'subject' | 'wish'>,
  ): Circle {
    const { kind, title, description, conditions, about, subject, wish } = draft;
    const circle: Circle = {
      id: this.world.newId(),
      version: 1,
      status: 'draft',
      owner,
      introduction: '',
      members: [owner],
      invitations: [],
      messages: [],
      matches: [],
      matching: 'idle',
      readUpTo: new Map(),
      ...{ kind, title, description, conditions, about, subject, wish },
    };
    this.all.push(circle);
    return circle;
  }

  write(circle: Circle, by: Member, body: string, attachments: Message['attachments'] = []): Message {
    const message = { id: this.world.newId(), by, body, attachments, at: this.world.now() };
    circle.messages.push(message);
    return message;
  }

  unread = (circle: Circle, me: Member) =>
    circle.members.includes(me)
      ? circle.messages.filter(({ id, by }) => by !== me && id > (circle.readUpTo.get(me) ?? 0)).length
      : 0;

  pendingFor = (me: Member) =>
    this.all.flatMap((circle) =>
      circle.status === 'closed'
        ? []
        : circle.invitations
            .filter(({ to, state, until }) => to === me && state === 'pending' && until > this.world.now())
            .map((invitation) => ({ circle, invitation })),
    );

  /** Runs the work after the time that a person would take, but only if the circle is still active. */
  private later(circle: Circle, work: () => void, times = 1) {
    const wait = pace(this.world).people * times;
    chats(this.world).later(() => circle.status === 'active' && work(), wait);
  }

  /** Tells the owner about the circle's progress, as a message of the assistant. */
  private tell({ owner }: Circle, moment: Moment, values: Values, more = '') {
    if (entryOf(owner) !== 'ai_assistant') return;
    const { memory, say } = desk(this.world, owner);
    const { say: ways } = texts.flow.find((one) => one.moment === moment)!;
    const chosen = choose(memory, ways, (text) => text, values);
    if (chosen) say(`${chosen.text}${more}`);
  }

  /** Looks for up to four people who fit. They join only if the owner invites them. */
  match(circle: Circle) {
    const { world } = this;
    const { owner, members } = circle;
    const { step } = pace(world);
    circle.matching = 'queued';
    this.tell(circle, '开始匹配', {});
    chats(world).later(() => {
      circle.matching = 'running';
    }, step);
    chats(world).later(() => {
      const talk = talkOf(world, owner);
      const isNew = (person?: Member) =>
        !members.includes(person!) && !circle.invitations.some(({ to }) => to === person);
      const found = peopleFor(world, owner, circle.wish).filter(({ thing }) => isNew(thing.owner));
      const shown = found.slice(0, MATCHES);
      circle.matches = shown.map((one) => ({
        id: world.newId(),
        person: one.thing.owner!,
        reason: reasonsFor(talk, one)[0] ?? one.thing.fact ?? '',
      }));
      circle.matching = 'completed';
      desk(world, owner).charge('match');
      const [best] = shown;
      if (!best) return this.tell(circle, '没找到', {});
      const { name, city, fact } = best.thing;
      this.tell(circle, '找到人', {
        name,
        city,
        fact,
        count: shown.length,
        reason: circle.matches[0]!.reason,
      });
    }, step * 4);
  }

  private invite(circle: Circle, to: Member): Invitation {
    const until = new Date(this.world.now().getTime() + 3 * DAY);
    const invitation: Invitation = { id: this.world.newId(), to, state: 'pending', until };
    circle.invitations.push(invitation);
    return invitation;
  }

  /** Invites somebody. Sample people answer after a while. */
  ask(circle: Circle, to: Member) {
    const invitation = this.invite(circle, to);
    this.later(circle, () => {
      if (invitation.state !== 'pending' || chats(this.world).isPlayed(to)) return;
      // One in four declines, always the same ones.
      if ((to.id + circle.owner.id) % 4) return this.join(circle, to, invitation);
      invitation.state = 'declined';
      this.tell(
        circle,
        '对方没来',
        { name: to.name },
        `\n${to.name}：“${this.voice(circle, to, 'decline')}”`,
      );
    });
    return invitation;
  }

  join(circle: Circle, person: Member, invitation?: Invitation) {
    if (circle.members.includes(person)) return;
    if (invitation) invitation.state = 'accepted';
    circle.members.push(person);
    if (chats(this.world).isPlayed(person)) return;
    this.write(circle, person, this.voice(circle, person, 'join'));
    this.tell(circle, '对方答应', { name: person.name, count: circle.members.length });
    this.later(circle, () => this.write(circle, person, this.voice(circle, person, 'write')));
  }

  /** Lets a sample person of the circle reply to a member's message. */
  answer(circle: Circle, by: Member, line: string) {
    const { isPlayed } = chats(this.world);
    const others = circle.members.filter((one) => one !== by && !isPlayed(one));
    const person = others[circle.messages.length % others.length];
    if (person) {
      this.later(circle, () => this.write(circle, person, this.voice(circle, person, 'write', line)), 0.4);
    }
  }

  /**
   * Returns a message in this person's own style that isn't in the circle yet. Who joins or declines has only read the
   * notice, and quotes only what it says.
   */
  private voice(circle: Circle, person: Member, what: 'join' | 'write' | 'decline', line = ''): string {
    const { title, description, conditions } = circle;
    const read = what === 'write' ? line : [title, description, ...conditions].join('\n');
    const temper: Temper =
      texts.tempers.find(({ members }) => members.includes(person.slug)) ?? texts.tempers[0]!;
    const said = new Set(circle.messages.map(({ body }) => body));
    const fresh = temper[what].filter((text) => !said.has(text));
    const memory = { ...desk(this.world, person).memory, said: new Set<string>() };
    const say = (ways: string[]) => choose(memory, ways, (text) => text, {}, read)?.text;
    return say(fresh) ?? say(temper[what])!;
  }
}

const makeCircles = (world: World) => new Circles(world);
export const circles = (world: World) => world.table(makeCircles);

/** Returns the circle if the member belongs to it or is invited. Otherwise refuses the request. */
export function circleFor({ world, params, ...call }: Call): Circle {
  const me = call.member();
  const circle = circles(world).all.find(({ id }) => id === Number(params.id));
  const isInvited = circle?.invitations.some(({ to, state }) => to === me && state === 'pending');
  if (!circle || !(circle.members.includes(me) || isInvited)) {
    throw new Refusal(circle ? 403 : 404, { error: 'circle_forbidden' });
  }
  return circle;
}
