import type { AgentIntent } from '../../../src/store/records/groupAgent';
import { read } from '../../content';
import type { Term } from './words';

/** The same texts in the style of the host by day and by night. */
export interface Voices<Text> {
  day: Text[];
  night: Text[];
}

/** A meaning that a line can have, with the agent's answers. Each answer is a list: the text and its follow-ups. */
export interface IntentText extends Voices<string[]> {
  id: string;
  intent: AgentIntent;
  /** The suggested reply when the agent asks which of two meanings is right. */
  offer?: string;
  /** Sentences that always have this meaning. */
  ask: string[];
  /** The suggested replies to the answer and to each follow-up. */
  replies?: string[][];
}

export interface ReplyText {
  text: string;
  /** The format of one line of {items}. */
  item?: string;
  /** The results for which the text is used, see `same` and `close`. */
  when?: string;
  replies: string[];
}

/** The kinds of results. */
export type Kind = 'people' | 'projects' | 'opportunities' | 'groups' | 'articles' | 'events';

export interface TagWords {
  /** What the agent calls the skill. */
  name: string;
  tags: string[];
  /** Tags that members look for but don't have themselves. */
  wanted: string[];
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

interface Texts {
  words: {
    tags: TagWords[];
    roles: { role: string; say: string[]; tags: string[] }[];
    industries: { industry: string; sub: string; say: string[] }[];
    cities: { city: string; say: string[]; towns: string[]; near: string[] }[];
    /** Places where no member lives, separated by blanks. */
    elsewhere: string;
    areas: { area: string; say: string[]; cities: string[] }[];
    terms: (Omit<Term, 'said'> & { say: string[] })[];
    marks: Record<'want' | 'have' | 'lack' | 'not_before' | 'not_after' | 'any', string[]>;
    /** Pairs of a traditional character and its simplified form. */
    traditional: string;
    /** Typing errors and words of dialects, the longer ones first. */
    typos: Record<string, string>;
  };
  facts: Record<Kind, Fact[]>;
  /** What members in trouble ask or tell, with answers that fit it by day and by night. */
  points: { id: string; title: string; need?: string; say: string[] }[];
  intents: IntentText[];
  arrive: ({ id: 'first' | 'back' | 'wish' } & Voices<{ text: string; replies: string[] }>)[];
  cup: ({ id: string } & Voices<string>)[];
  ask: ({ id: string; replies: string[] } & Voices<string>)[];
  found: Record<Kind, Record<'day' | 'night', { one: ReplyText[]; some: ReplyText[] }>>;
  none: Record<Kind, Voices<ReplyText>>;
  /** Said when all results have been shown. */
  end: Voices<ReplyText>;
  /** Said when the search has found the same results again: `one` or `some` people, or `things`. */
  same: Voices<ReplyText>;
  /** Other results: any (`open`), not about it (`lost`), of the same trade (`near`), people who need the member (`joins`). */
  close: Voices<ReplyText>;
  reasons: Record<Kind, Record<string, string[]>>;
  places: Record<'seen' | 'verified' | 'day', Record<string, string[]>>;
  expand: { mark: string; say: string }[];
  drafts: string[];
  /** Answers in the operators' own conversation. The last report is used when no other one fits. */
  operators: { reports: { words: string; say: string }[]; replies: string[] };
}

export const texts = read<Texts>('host');
// Where the hosts say the same by day and by night, only `day` is written.
for (const intent of texts.intents) intent.night ??= intent.day;
// A point suggests the same replies as the need to which it belongs.
for (const { id, need = 'told', say } of texts.points) {
  const family = texts.intents.find((intent) => intent.id === need)!;
  const answers = say.map((text) => [text]);
  texts.intents.push({ ...family, id, ask: [], day: answers, night: answers });
}
