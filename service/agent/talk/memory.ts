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
  /** The line whose search waits until the member starts a cup. */
  held?: string;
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
  /** Set while a life is or may be in danger. */
  danger?: Danger;
  /** The condition whose removal would give the most results. */
  drop?: Term;
  /** The intent that a "yes" accepts. */
  offer?: string;
  /** The line that a "yes" stands for. It is used as if the member had written it. */
  proposal?: string;
  /** The replies that were suggested with the last answer. */
  suggested: string[];
  /** The agent has asked whom the member is looking for. */
  asked?: boolean;
  /** The people about whom the agent has asked whether it may write to them. */
  asksFor?: Member[];
  /** The last answer also said something else, so a bare "yes" may be meant for that. */
  asksAside?: boolean;
  /** The people to whom the agent has written, each with the time of their last message to the member before that. */
  told: Map<Member, number>;
  /** The names of refused results, as in `shown`. */
  refused: Set<string>;
  /** A line with two possible meanings, and the suggested replies that choose between them. */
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
  /** Passages that the member can vote on. */
  spans: ReactionSpan[];
  replies: string[];
  searched?: Searched;
  /** The people to whom the agent writes now. */
  asks?: Member[];
  /** The search has found the same results as the last one. */
  isSame?: boolean;
  /** The app's code for the reason why there was no search. */
  control?: string;
}

export interface Searched {
  wish: Wish;
  /** The conditions in the member's own words. */
  query: string;
  /** The results that are shown. */
  found: Found[];
  /** The number of all results. */
  total: number;
}
