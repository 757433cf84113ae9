import type { HostMode, ReactionSpan } from '../../../src/store/records/groupAgent';
import type { Member, World } from '../../world';
import type { Danger } from './danger';
import type { Found, Wish } from './find';
import type { Term } from './words';

/** One member's talk with the agent, in the voice that it has at this hour. */
export interface Talk {
  world: World;
  me: Member;
  voice: HostMode;
  memory: Memory;
}

/** What the agent keeps of a talk. */
export interface Memory {
  /** What was looked for last; its conditions hold until they are taken back. */
  wish?: Wish;
  /** Texts that were said, so that others have their turn first. */
  said: Set<string>;
  /** What was found and shown, by its name, the latest last. */
  shown: Map<string, Found>;
  /** The last results, in their order. */
  last: Found[];
  /** Who "he" and "she" are. */
  about?: Member;
  /** At whom the member has pointed last. */
  picked?: Member;
  /** An answer with follow-ups, and how far it has come. */
  theme?: { id: string; answer: string[]; turn: number };
  /** Somebody's life may be in danger. */
  danger?: Danger;
  /** The condition whose loss would help most. */
  drop?: Term;
  /** What a "yes" agrees to: an intent. */
  offer?: string;
  /** What a "yes" agrees to, in the member's words. */
  proposal?: string;
  /** The replies that were suggested with the last answer. */
  suggested: string[];
  /** The member was asked what they look for and may not know. */
  asked?: boolean;
  /** Whom the agent would tell of the member, once they say yes. */
  asksFor?: Member[];
  /** The last answer was more than this question, so that a bare "yes" may mean something else. */
  asksAside?: boolean;
  /** Who was told of the member, with the time of their last words to the member before. */
  told: Map<Member, number>;
  /** Whom the member doesn't want, as in `shown`. */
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
  /** Passages that the member can vote on. */
  spans: ReactionSpan[];
  replies: string[];
  searched?: Searched;
  /** Whom the agent is to tell of the member. */
  asks?: Member[];
  /** The search has found what lies on the table already. */
  isSame?: boolean;
  /** Why there was no search: a code that the app knows. */
  control?: string;
}

export interface Searched {
  wish: Wish;
  /** The conditions in the member's own words. */
  query: string;
  /** What is shown. */
  found: Found[];
  /** How many fit. */
  total: number;
}
