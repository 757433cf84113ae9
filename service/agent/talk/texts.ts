import type { AgentIntent } from '../../../src/store/records/groupAgent';
import { read } from '../../content';

/** By day and by night the same is said in another voice. */
export interface Voices<Text> {
  day: Text[];
  night: Text[];
}

/** What a member may mean by a line, and what is answered: each answer with its follow-ups, one a turn. */
export interface IntentText extends Voices<string[]> {
  id: string;
  intent: AgentIntent;
  /** How it is suggested when the agent isn't sure. */
  offer?: string;
  /** Sentences that mean just this. */
  ask: string[];
  /** Suggested replies by turn. */
  replies?: string[][];
}

export interface ReplyText {
  text: string;
  /** One line of {items}. */
  item?: string;
  /** Only when this condition was asked for. */
  when?: string;
  replies: string[];
}

/** What can be found. */
export type Kind = 'people' | 'projects' | 'opportunities' | 'groups' | 'articles' | 'events';

export interface TagWords {
  tags: string[];
  /** Tags that are only sought. */
  wanted: string[];
  near: string[];
  industry: string;
  say: string[];
}

export interface Fact {
  slug?: string;
  by?: string;
  name?: string;
  fact: string;
  need?: string;
  tip?: string;
  words?: string[];
}

/** A conversation that must be understood, line by line. */
export interface SampleTalk {
  title: string;
  /** Which member talks; anybody when it is empty. */
  as: string;
  time: 'day' | 'night';
  lines: {
    say: string;
    intent: string;
    /** Other intents that will do. */
    or?: string[];
    /** Conditions that hold after this line. */
    want?: string[];
    have?: string[];
    not?: string[];
    /** People who are found, and people who aren't. */
    must?: string[];
    never?: string[];
  }[];
}

interface Texts {
  words: {
    tags: TagWords[];
    roles: { role: string; say: string[]; tags: string[] }[];
    industries: { industry: string; sub: string; say: string[] }[];
    cities: { city: string; province: string; say: string[]; towns: string[]; near: string[] }[];
    areas: { area: string; say: string[]; cities: string[] }[];
    terms: { group: string; value: string; say: string[]; show?: string; from?: number; to?: number }[];
    marks: Record<'want' | 'have' | 'lack' | 'not_before' | 'not_after' | 'any', string[]>;
    /** Words about the same matter, divided by blanks. */
    alike: string[];
    typos: Record<string, string>;
  };
  facts: Record<Kind, Fact[]>;
  intents: IntentText[];
  arrive: ({ id: 'first' | 'back' | 'wish' } & Voices<{ text: string; replies: string[] }>)[];
  cup: ({ id: string } & Voices<string>)[];
  ask: ({ id: string; replies: string[] } & Voices<string>)[];
  found: Record<Kind, Record<'day' | 'night', { one: ReplyText[]; some: ReplyText[] }>>;
  none: Record<Kind, Voices<ReplyText>>;
  /** Everything that fits was shown. */
  end: Voices<ReplyText>;
  /** The search has found what lies on the table already: `one` or `some` people, or `things`. */
  same: Voices<ReplyText>;
  /** Nobody meets all conditions, so only the first one is kept. */
  partly: Voices<string>;
  /** Nobody does just what was asked for. */
  nearly: Voices<string>;
  /** Nobody mentions a word that was asked for. */
  unknown: Voices<string>;
  reasons: Record<Kind, Record<string, string[]>>;
  places: Record<'distance' | 'seen' | 'verified' | 'day', Record<string, string[]>>;
  expand: { mark: string; say: string }[];
  drafts: string[];
  /** What operators hear in their own talk; the last report is for everything else. */
  operators: { reports: { words: string; say: string }[]; replies: string[] };
  talks: SampleTalk[];
}

export const texts = read<Texts>('host');
