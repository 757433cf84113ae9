import type { HostMode, ReactionSpan } from '../../../src/store/records/groupAgent';
import type { Member, World } from '../../world';
import type { Danger } from './danger';
import type { Found, Wish } from './find';
import type { Term } from './words';

/** One member's conversation with the agent. `voice` is the style of the host on duty. */
export interface Talk {
  world: World;
  me: Member;
  voice: HostMode;
  memory: Memory;
}

/** What the agent remembers of a conversation. */
export interface Memory {
  /** The last search. Its conditions stay until the member changes them. */
  wish?: Wish;
  /** Texts that the agent has used, so that others are used first. */
  said: Set<string>;
  /** All results shown so far, by the name from `nameOf`, the latest last. */
  shown: Map<string, Found>;
  /** The results of the last search, in the order shown. */
  last: Found[];
  /** The person that "he" or "she" refers to. */
  about?: Member;
  /** The person whom the member has mentioned last. */
  picked?: Member;
  /** An answer with follow-ups, and the index of the last one used. */
  theme?: { id: string; answer: string[]; turn: number };
  /** Somebody's life may be in danger. */
  danger?: Danger;
  /** The condition whose removal would give the most results. */
  drop?: Term;
  /** The intent that a "yes" accepts. */
  offer?: string;
  /** What a "yes" agrees to, in the member's words. */
  proposal?: string;
  /** The agent has asked whom the member is looking for. */
  suggested: string[];
  /** The people about whom the agent has asked whether it may write to them. */
  asked?: boolean;
  /** The last answer also said something else, so a bare "yes" may be meant for that. */
  asksFor?: Member[];
  /** The people to whom the agent has written, each with the time of their last message to the member before that. */
  asksAside?: boolean;
  /** The names of refused results, as in `shown`. */
  told: Map<Member, number>;
  /** A line with two possible meanings, and the suggested replies that choose between them. */
  refused: Set<string>;
  /** A line that may mean one thing or another, by the replies that tell which. */
  unsure?: { line: string; options: Map<string, string> };
}

export const newMemory = (): Memory => ({
  said: new Set(),
  shown: new Map(),
  last: [],
  suggested: [],
  told: new Map(),
  refused: new Set(),
});

export interface Answer {
  text: string;
  /** The people to whom the agent writes now. */
  spans: ReactionSpan[];
  replies: string[];
  searched?: Searched;
  /** The search has found the same results as the last one. */
  asks?: Member[];
  /** The app's code for the reason why there was no search. */
  isSame?: boolean;
  /** Why there was no search: a code that the app knows. */
  control?: string;
}

export interface Searched {
  wish: Wish;
  /** The results that are shown. */
  query: string;
  /** The number of all results. */
  found: Found[];
  /** How many fit. */
  total: number;
}
