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

/** A record with the id under which the app knows it. */
export type Stored<Content> = Content & { id: number };

// The sample says how old things are when the service starts. The records below have dates instead, which stay right
// while the service runs.

/** An account with its profile. `discovery/members.ts` creates from it what the app reads. */
export interface Member extends Omit<Stored<PersonContent>, 'active_hours' | 'joined_days'> {
  /** The public number. It never equals an id, so that mixing them up is noticed. */
  number: number;
  /** When the member last used the app. */
  activeAt: Date;
  joinedAt: Date;
  phone: string;
  password: string;
  /** The address of an uploaded picture. Without it, the sample's face is shown. */
  avatar?: string;
  /** The finished steps of the sign-up. Each request that finishes one sets it here. */
  steps: OnboardingFlags;
  /** The member's identities at other services. */
  linked: { wechat?: string; apple?: string };
}

/** Returns the least number of years that a member has worked: 10 for "10年以上", 0 for "1年以下". */
export const yearsOf = ({ experience }: Member) =>
  experience.endsWith('以下') ? 0 : Number.parseInt(experience, 10);

export interface Project extends Omit<Stored<ProjectContent>, 'days_ago'> {
  /** When the project was published or last refreshed. */
  publishedAt: Date;
}

export interface Club extends Omit<Stored<ClubContent>, 'notice_days_ago'> {
  /** When the notice was published. */
  noticeAt: Date;
}

// The ids of different kinds of records never overlap.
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

/** The password of all sample members. */
const PASSWORD = 'kinmora1';

const numbered = <T>(rows: T[], first: number): Stored<T>[] =>
  rows.map((row, index) => ({ ...row, id: first + index }));

/** Returns the value for a key, and creates it if it is missing. */
export function getOrMake<Key, Value>(table: Map<Key, Value>, key: Key, make: () => Value): Value {
  const value = table.get(key) ?? make();
  table.set(key, value);
  return value;
}

/** Sorts records by a date, the latest first. */
export const latestFirst =
  <Row>(dateOf: (row: Row) => Date) =>
  (a: Row, b: Row) =>
    dateOf(b).getTime() - dateOf(a).getTime();

/**
 * The data of the running service. It holds what several features share. Each feature adds tables of its own
 * with `table`.
 */
export class World {
  readonly startedAt: number;
  readonly members: Member[];
  readonly projects: Project[];
  readonly events: Stored<EventContent>[];
  readonly clubs: Club[];
  readonly moments: Stored<MomentContent>[];
  readonly listings: Stored<ListingContent>[];
  /** The member who belongs to each token. */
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
      activeAt: this.hoursAgo(person.active_hours),
      joinedAt: this.hoursAgo(person.joined_days * 24),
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
    this.projects = numbered(structuredClone(content.projects), FIRST.project).map((project) => ({
      ...project,
      publishedAt: this.hoursAgo(project.days_ago * 24),
    }));
    this.events = numbered(structuredClone(content.events), FIRST.event);
    this.clubs = numbered(structuredClone(content.clubs), FIRST.club).map((club) => ({
      ...club,
      noticeAt: this.hoursAgo(club.notice_days_ago * 24),
    }));
    this.moments = numbered(structuredClone(content.moments), FIRST.moment);
    this.listings = numbered(structuredClone(content.listings), FIRST.listing);
    for (const { phone, person } of accounts) {
      if (!person) this.join({ phone, password: PASSWORD, steps: { phone: true }, linked: {} });
    }
    // The members' devices still know the records of earlier runs, so new ones must never get the same ids.
    this.nextId = Math.floor(this.madeAt / 10);
  }

  /** Creates an account without a profile. */
  join(account: Pick<Member, 'phone' | 'password' | 'steps' | 'linked'>): Member {
    const id = this.newId();
    const member: Member = {
      ...account,
      id,
      number: this.newId(),
      activeAt: this.now(),
      joinedAt: this.now(),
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
      replies: [],
      flags: [],
      contacts: {},
    };
    this.members.push(member);
    return member;
  }

  /** Returns an id for a new record, which no earlier run of the service has used. */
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

  /** Returns a feature's own table. `make` creates it on first use, and also identifies it. */
  table<T>(make: (world: World) => T): T {
    if (!this.tables.has(make)) this.tables.set(make, make(this));
    return this.tables.get(make) as T;
  }

  signIn(member: Member) {
    const token = randomBytes(18).toString('base64url');
    this.tokens.set(token, member);
    return token;
  }

  /** The current time of the sample world, which may differ from the real one. */
  now() {
    return new Date(this.startedAt + Date.now() - this.madeAt + this.ahead);
  }

  /** Moves the time forward. */
  skip(hours: number) {
    this.ahead += hours * 3_600_000;
  }

  /** Returns how many hours ago something happened. */
  hoursSince(date: Date) {
    return (this.now().getTime() - date.getTime()) / 3_600_000;
  }

  /** Returns the time some hours before the start of the service. Only for the dates of sample records. */
  hoursAgo(hours: number) {
    return new Date(this.startedAt - hours * 3_600_000);
  }
}

function found<T>(record: T | undefined, slug: string): T {
  if (!record) throw new Error(`The sample content has no "${slug}"`);
  return record;
}
