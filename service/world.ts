import { randomBytes } from 'node:crypto';
import type { OnboardingFlags } from '../src/store/records/signIn';
import {
  type ClubContent,
  content,
  type EventContent,
  type ListingContent,
  type MomentContent,
  type PersonContent,
  type ProjectContent,
} from './content';

/** A sample record or one that a member made, with the id by which the app knows it. */
export type Stored<Content> = Content & { id: number };

/** Somebody with an account. What the app reads of a member is made from this by `discovery/members.ts`. */
export interface Member extends Stored<PersonContent> {
  /** The public number; never equal to any id, so that a mix-up shows. */
  number: number;
  phone: string;
  password: string;
  /** An address that was uploaded; the drawn face otherwise. */
  avatar?: string;
  /** Which steps of the onboarding are done; whatever request finishes one marks it here. */
  steps: OnboardingFlags;
  /** Who the member is at other services, once linked. */
  linked: { wechat?: string; apple?: string };
}

// Ids of different kinds never coincide.
const FIRST = {
  member: 1001,
  project: 20001,
  event: 30001,
  club: 35001,
  moment: 40001,
  listing: 50001,
  other: 100001,
};
const FIRST_NUMBER = 660001;

/** All sample members have it. */
const PASSWORD = 'kinmora1';

const numbered = <T>(rows: T[], first: number): Stored<T>[] =>
  rows.map((row, index) => ({ ...row, id: first + index }));

/** What a table holds under this key, made when it is asked for first. */
export function getOrMake<Key, Value>(table: Map<Key, Value>, key: Key, make: () => Value): Value {
  const value = table.get(key) ?? make();
  table.set(key, value);
  return value;
}

/**
 * The sample world while the service runs. It holds what several features share;
 * a feature keeps its own tables beside it with `table`.
 */
export class World {
  readonly startedAt: number;
  readonly members: Member[];
  readonly projects: Stored<ProjectContent>[];
  readonly events: Stored<EventContent>[];
  readonly clubs: Stored<ClubContent>[];
  readonly moments: Stored<MomentContent>[];
  readonly listings: Stored<ListingContent>[];
  /** Who a bearer token belongs to. */
  readonly tokens = new Map<string, Member>();
  private readonly madeAt = Date.now();
  private ahead = 0;
  private nextId = FIRST.other;
  private readonly tables = new Map<(world: World) => unknown, unknown>();

  constructor(now = Date.now()) {
    this.startedAt = now;
    const accounts = content.service.accounts as { phone: string; person?: string }[];
    this.members = numbered(structuredClone(content.people), FIRST.member).map((person, index) => ({
      ...person,
      number: FIRST_NUMBER + index,
      phone:
        accounts.find((account) => account.person === person.slug)?.phone ??
        `139${String(index).padStart(8, '0')}`,
      password: PASSWORD,
      steps: {
        phone: true,
        wechat_linkedin: true,
        profile: true,
        skills: person.wanted.length > 0,
        required_skills: true,
      },
      linked: person.joined_days > 30 ? { wechat: person.slug } : {},
    }));
    this.projects = numbered(structuredClone(content.projects), FIRST.project);
    this.events = numbered(structuredClone(content.events), FIRST.event);
    this.clubs = numbered(structuredClone(content.clubs), FIRST.club);
    this.moments = numbered(structuredClone(content.moments), FIRST.moment);
    this.listings = numbered(structuredClone(content.listings), FIRST.listing);
    for (const { phone, person } of accounts) {
      if (!person) this.join({ phone, password: PASSWORD, steps: { phone: true }, linked: {} });
    }
  }

  /** An account without a profile. */
  join(account: Pick<Member, 'phone' | 'password' | 'steps' | 'linked'>): Member {
    const id = this.newId();
    const member: Member = {
      ...account,
      id,
      number: FIRST_NUMBER + this.members.length,
      slug: `member-${id}`,
      face: '',
      name: '新会员',
      gender: 'male',
      age: 0,
      province: '',
      city: '',
      kind: 'professional',
      kind_label: '',
      company: '',
      position: '',
      role_text: '',
      industry: '',
      sub_industry: '',
      experience: '',
      bio: '',
      seeking: '',
      skills: [],
      wanted: [],
      need: null,
      education: [],
      work: [],
      verified: { realname: 'none', credit: false, role: 'none' },
      vip: false,
      active_hours: 0,
      joined_days: 0,
      replies: [],
      flags: [],
      contacts: {},
    };
    this.members.push(member);
    return member;
  }

  /** An id for whatever a member makes. */
  newId() {
    return this.nextId++;
  }

  member(slug: string): Member {
    return found(
      this.members.find((member) => member.slug === slug),
      slug,
    );
  }

  memberById(id: number | string) {
    return this.members.find((member) => member.id === Number(id));
  }

  memberByNumber(number: number | string) {
    return this.members.find((member) => member.number === Number(number));
  }

  project(slug: string) {
    return found(
      this.projects.find((project) => project.slug === slug),
      slug,
    );
  }

  event(slug: string) {
    return found(
      this.events.find((event) => event.slug === slug),
      slug,
    );
  }

  club(slug: string) {
    return found(
      this.clubs.find((club) => club.slug === slug),
      slug,
    );
  }

  listing(slug: string) {
    return found(
      this.listings.find((listing) => listing.slug === slug),
      slug,
    );
  }

  /** A feature's own table, made on first use by the function that names it. */
  table<T>(make: (world: World) => T): T {
    if (!this.tables.has(make)) this.tables.set(make, make(this));
    return this.tables.get(make) as T;
  }

  signIn(member: Member) {
    const token = randomBytes(18).toString('base64url');
    this.tokens.set(token, member);
    return token;
  }

  /** The time in this world, which may have been told to start at another one. */
  now() {
    return new Date(this.startedAt + Date.now() - this.madeAt + this.ahead);
  }

  /** Lets so many hours pass at once. */
  skip(hours: number) {
    this.ahead += hours * 3_600_000;
  }

  /** A moment so many hours before the start of the service. */
  hoursAgo(hours: number) {
    return new Date(this.startedAt - hours * 3_600_000);
  }
}

function found<T>(record: T | undefined, slug: string): T {
  if (!record) throw new Error(`The sample content has no "${slug}"`);
  return record;
}
