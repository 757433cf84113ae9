import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import type { FormField } from '../src/store/records/form';
import type { BusinessPlan } from '../src/store/records/idea';
import type { SocialAccount, SocialKind } from '../src/store/records/member';
import { withLimits } from './limits';

// The types of the sample content in content/: people, projects, events and texts. Records refer to each other
// by `slug`.

export interface PersonContent {
  slug: string;
  face: string;
  name: string;
  gender: 'male' | 'female';
  age: number;
  province: string;
  city: string;
  /** founder, investor, professional or student. */
  kind: string;
  kind_label: string;
  company: string;
  position: string;
  role_text: string;
  industry: string;
  sub_industry: string;
  experience: string;
  bio: string;
  seeking: string;
  skills: string[];
  wanted: string[];
  need: NeedContent | null;
  education: (Spell & { school: string; major: string; degree: string })[];
  work: (Spell & { company: string; title: string })[];
  /** `name` is the legal name if it differs from the shown one. */
  verified: {
    realname: VerificationState;
    credit: boolean;
    role: VerificationState;
    reason?: string;
    name?: string;
  };
  vip: boolean;
  /** Hours since the last visit. */
  active_hours: number;
  joined_days: number;
  /** The person's answers in a chat, one after another. */
  replies: string[];
  flags: string[];
  contacts: { [kind in SocialKind]?: ContactContent };
  /** Amounts in units of 10,000 yuan. */
  investor?: { fund: string; areas: string[]; min: number; max: number; note: string };
}

export type VerificationState = 'none' | 'pending' | 'approved' | 'rejected';

export interface ContactContent {
  value: string;
  level: SocialAccount['level'];
}

/** `from` and `to` count years back from now. A `to` of 0 means "until now". */
interface Spell {
  from: number;
  to: number;
  text: string;
  verified: boolean;
}

export interface NeedContent {
  /** hiring (looks for somebody), seeking (wants to join) or investing. */
  kind: string;
  role: string;
  exp?: string;
  benefit?: string;
  money?: string;
  time?: string;
  remote?: boolean;
  part_time?: boolean;
  project?: string;
  text: string;
  interested?: string[];
}

export interface ProjectContent {
  slug: string;
  owner: string;
  title: string;
  pitch: string;
  text: string;
  industry: string;
  sub_industry: string;
  city: string;
  stage: string;
  invested: string;
  team: string;
  partners: number;
  cover: string;
  photos: string[];
  state: 'pending' | 'accepted' | 'rejected';
  /** The owner has removed the project. */
  archived?: boolean;
  /** Which of the two lists of projects contains it. */
  channel: 'partner' | 'agency';
  days_ago: number;
  views: number;
  followers: number;
  /** The owner's need besides the project itself. */
  need: NeedContent | null;
  /** Oldest first. `to` is the member who is answered. */
  comments: { by: string; text: string; to?: string }[];
  plan?: { name: string; permission: BusinessPlan['permission']; viewers: number; url?: string };
  reviewer_comment?: string;
  reject_reason?: string;
  investor_group?: {
    title: string;
    action: string;
    button: string;
    capacity: number;
    progress: number;
    members: string[];
    notes?: { by: string; days_ago: number; text: string; photos: string[] }[];
  };
}

export interface MomentContent {
  hours_ago: number;
  by: string;
  kind: 'project' | 'member' | 'article' | 'promotion' | 'note';
  about: string | null;
  text: string;
  photos: string[];
  up: number;
  down: number;
  comments: { by: string; text: string }[];
  topped?: boolean;
  link?: { text: string; project?: string; event?: string };
}

export interface EventContent {
  slug: string;
  club: string;
  title: string;
  state: string;
  status: string;
  status_text: string;
  cover: string;
  host: string;
  city: string;
  venue: { name: string; address: string; features: string[]; photos: string[] };
  /** Days from the start of the service. Negative in the past. */
  in_days: number;
  /** A weekday that the title mentions (0 is Sunday). The event moves to the next such day. */
  weekday?: number;
  start: string;
  end: string;
  max_users: number;
  max_projects: number;
  users: string[];
  projects: string[];
  text: string;
  schedule: { at: string; what: string }[];
  share?: string;
  can_rsvp?: boolean;
  /** The questions of the registration. The page of an event without `posters` doesn't ask them. */
  form?: FormField[];
  /** Pictures that are shown instead of the usual page. */
  posters?: string[];
  /** Price of a place in yuan. */
  price?: number;
  alerts?: { seeking: string; hiring: string };
  checkin_code?: string;
  hint?: string;
  reviews?: { by: string; text: string; photos: string[] }[];
  review_tags?: { name: string; count: number }[];
  cancel_reason?: string;
  cancel_note?: string;
  title_note?: string;
  text_note?: string;
}

export interface ClubContent {
  slug: string;
  name: string;
  city: string;
  cover: string;
  banners: string[];
  text: string;
  hosts: string[];
  members: string[];
  notice: string;
  notice_by: string;
  notice_days_ago: number;
  impressions: { by: string; text: string; event: string }[];
  /** Shown instead of letting the member join. */
  alert?: { title: string; text: string; button: string; to: string };
}

export interface ListingContent {
  kind: 'recruit' | 'opportunity';
  slug: string;
  owner: string;
  project: string;
  title: string;
  photos: string[];
  slogan?: string;
  industry?: string;
  sub_industry?: string;
  my_role?: string;
  partner_geo?: string;
  partner_model?: string;
  money_min?: number;
  money_max?: number;
  product?: string;
  customer?: string;
  cities_covered?: number;
  founded_years_ago?: number;
  hq_city?: string;
  cover?: string;
  status?: string;
  status_text?: string;
  action?: string;
  action_text?: string;
  lifted_days_ago?: number;
  views?: number;
  applicants_total?: number;
  highlights?: string;
  questions?: string[];
  applicants?: { by: string; answers: string[] }[];
  press?: { title: string; source: string }[];
  note?: string;
  type?: string;
  role?: string;
  tags?: string[];
  text?: string;
  recruiting?: boolean;
  top_minutes?: number;
  interested?: string[];
  in_talks?: string[];
  agreed?: string[];
}

export interface ChatContent {
  members: [string, string];
  last_hours_ago: number;
  unread: Record<string, number>;
  messages: {
    by: string;
    gap_minutes: number;
    type: 'text' | 'image' | 'wechat' | 'phone' | 'introduction';
    text?: string;
    photo?: string;
    state?: string;
  }[];
}

/** Where the link of a sample text leads: a record, given by its slug, or a page of the app. */
export interface OpenContent {
  person?: string;
  project?: string;
  event?: string;
  club?: string;
  listing?: string;
  theme?: string;
  page?: string;
}

/** Reads a file of the sample content. */
export function read<T>(name: string): T {
  return JSON.parse(withLimits(readFileSync(join(__dirname, 'content', `${name}.json`), 'utf8')));
}

export const content = {
  people: read<PersonContent[]>('people'),
  projects: read<ProjectContent[]>('projects'),
  moments: read<MomentContent[]>('moments'),
  events: read<EventContent[]>('events'),
  clubs: read<ClubContent[]>('clubs'),
  listings: read<ListingContent[]>('listings'),
  chats: read<ChatContent[]>('chats'),
  /** All other texts. The type comes from the file itself, so a wrong key doesn't compile. */
  service: read<typeof import('./content/service.json')>('service'),
};

/** Returns a form by a name that comes from a request or from the content. */
export function formNamed(name: string): FormField[] | undefined {
  const forms: Record<string, FormField[]> = content.service.forms;
  return Object.hasOwn(forms, name) ? forms[name] : undefined;
}
