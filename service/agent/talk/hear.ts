import type { SearchIntent } from '../../../src/store/records/groupAgent';
import { relations } from '../../relations';
import type { Member } from '../../world';
import { type Decision, decide, isWholeYes } from './consent';
import { heed } from './danger';
import { describedIn, withNames } from './describe';
import { type Found, find, nameOf, saysWhat, saysWhere, type Wish } from './find';
import { intentById } from './intents';
import type { Memory, Talk } from './memory';
import { type Pointed, pointedAt } from './point';
import { rank } from './rank';
import { type Recognised, recognise } from './recognise';
import { questionAbout, refusal } from './shown';
import { withOffer, withSkill } from './skills';
import type { IntentText, Kind } from './texts';
import { aboutPerson } from './things';
import { corrected, freed, loosened, newWish, wishAfter } from './wish';
import { type Reading, read, type Term, tidy } from './words';

/** What the agent has understood from a line. */
export interface Heard {
  line: string;
  reading: Reading;
  intent: IntentText;
  /** A second intent that is nearly as likely. */
  or?: IntentText;
  /** The search that the line asks for. */
  search?: Search;
  pointed: Pointed;
  /** The people to whom the agent may write now. */
  agreed?: Member[];
  /** The people about whom the agent asks again, because the line was no clear answer. */
  open?: Member[];
  /** The second search of a line that contains two. It is offered afterwards. */
  next?: string;
}

export interface Search {
  intent: SearchIntent;
  wish: Wish;
  /** Skips what was shown before. */
  more: boolean;
}

const KINDS: Record<string, Kind> = {
  people: 'people',
  join: 'projects',
  projects: 'projects',
  opportunities: 'opportunities',
  groups: 'groups',
  articles: 'articles',
  events: 'events',
};

const SEARCHES: Record<Kind, SearchIntent> = {
  people: 'people_search',
  projects: 'project_partnership_search',
  opportunities: 'opportunity_search',
  groups: 'community_search',
  articles: 'startup_digest',
  events: 'community_search',
};

/** From this share on, the line's own meaning counts, whatever the agent has asked. */
const SURE = 0.6;

/** Only the beginning of a long text is read, since the request usually stands there. */
const LONG = 500;

/** Returns the search that an intent leads to, if any. */
function searchFor(id: string, reading: Reading, memory: Memory): Omit<Search, 'intent'> | undefined {
  const { wish: old } = memory;
  const kind = KINDS[id];
  if (kind) {
    const { want, bare, have, not, any } = reading;
    const isSaid = [want, bare, have, not, any].some((terms) => terms.length);
    // The same question without a new condition asks for other results.
    const again = !isSaid && old?.kind === kind && kind !== 'people';
    const known = again ? { ...old, want: old.want.filter(saysWhere) } : old;
    // A member who wants to invest isn't looking for investors.
    const isOther = ({ value }: Term) => kind === 'people' || value !== 'investor';
    const sought = { ...reading, want: want.filter(isOther), bare: bare.filter(isOther) };
    return { wish: newWish(known, kind, sought, id === 'join'), more: again };
  }
  if (!old) return undefined;
  const free = id === 'correct' || id === 'loosen' ? freed(old, reading) : undefined;
  if (free) return { wish: free, more: false };
  switch (id) {
    case 'correct':
      return corrected(old, reading);
    case 'loosen': {
      const said = corrected(old, reading);
      if (said) return said;
      const wish = loosened(old, reading.text, memory.drop);
      memory.drop = old.want.find((term) => !wish.want.includes(term));
      return { wish, more: false };
    }
    case 'resume':
      return { wish: old, more: false };
    case 'refused.all':
      return { wish: old, more: true };
    case 'more':
      return { wish: wishAfter(old, old.kind, reading), more: true };
    default:
      return undefined;
  }
}

/** Returns another member whose name is in the line. */
function namedIn({ world, me }: Talk, line: string): Member | undefined {
  const { blocks } = relations(world);
  return world.members.find(
    (member) => member !== me && line.includes(member.name) && !blocks.has(member, me),
  );
}

const asFound = (member: Member): Found => ({ thing: aboutPerson(member), score: 0, fits: false, why: [] });

/**
 * Finds the people that the line mentions. Removes refused ones from the results, and remembers who "he" is from now
 * on.
 */
function point(talk: Talk, text: string, line: string): Pointed {
  const { memory } = talk;
  const spokenOf = memory.last.find(({ thing }) => thing.owner !== undefined && thing.owner === memory.about);
  const named = namedIn(talk, line);
  const isKnown = (found: Found) => memory.last.some((one) => nameOf(one) === nameOf(found));
  const described = describedIn(text, [...memory.last, ...[...memory.shown.values()].reverse()], talk.me);
  const { phrase, one: called } = described ?? {};
  const others = [...(named ? [asFound(named)] : []), ...(called ? [called] : [])].filter(
    (one) => !isKnown(one),
  );
  const clear = withNames(
    phrase && called ? text.replace(phrase, called.thing.name.toLowerCase()) : text,
    memory.last,
  );
  const isPicked = memory.picked !== undefined && memory.picked === memory.about;
  const one = spokenOf ?? (memory.about ? asFound(memory.about) : memory.last[0]);
  const pointed = pointedAt(clear, memory.last, others, { one, isPicked });
  const { chosen, refused } = pointed;
  for (const one of refused) memory.refused.add(nameOf(one));
  memory.last = memory.last.filter((one) => !refused.includes(one));
  if (refused.some(({ thing }) => thing.owner === memory.about)) memory.about = undefined;
  memory.picked = chosen[0]?.thing.owner ?? (refused.length ? undefined : named) ?? memory.picked;
  memory.about = chosen.length || named ? memory.picked : memory.about;
  return { ...pointed, described };
}

/** Whether the line looks for other people or things. */
function seeksOthers(id: string, { text, want, bare, not, any, seeks }: Reading) {
  if (id === 'more') return true;
  if (KINDS[id] && !seeks && !want.length) return false;
  if (!KINDS[id] && id !== 'correct' && id !== 'loosen') return false;
  const isChange = /要|换|找|有|便宜|太贵|的$/.test(text);
  return [...want, ...bare, ...not, ...any].some((term) => saysWhat(term) || saysWhere(term)) || isChange;
}

/** Returns the meaning of a line within the conversation, and remembers what it asks for. */
export function hear(talk: Talk, line: string): Heard {
  const { unsure, proposal } = talk.memory;
  talk.memory.unsure = undefined;
  talk.memory.proposal = undefined;
  if (proposal && isWholeYes(line)) return understand(talk, proposal);
  // The line is one of the two suggested meanings of the line before.
  const id = unsure?.options.get(line.trim());
  return unsure && id ? understand(talk, unsure.line, id) : understand(talk, line);
}

/** Two searches in one line: 找个律师看合同,[顺便再]找个会做账的. */
const TWO =
  /^(.*(?:找|招|缺|求|介绍|认识|[来要]个).*?),?(?:顺便|另外|同时|还想|还要|还得|再)(?:也|再|想|要|帮我|给我)*((?:找|招|求|介绍|来个).+)$/;

/** A greeting before a longer line is ignored, with its form of address: [大姐你好],我想找人一起搞活动. */
const CALLED = '([大小]?[哥姐]姐?|美女|帅哥|小哥哥|阿姨|叔叔?|老板|师傅|兄弟|哥们|亲)';
const GREETING = new RegExp(
  `^(${CALLED}?(你好|您好|哈喽|嗨|hi|hey|hello|在吗|早上好|晚上好|喂|嘿|请问|那个)[呀啊哈]?,|${CALLED}好?[呀啊]?,)+(?=.{8})`,
);

function understand(talk: Talk, line: string, meant?: string): Heard {
  const { world, memory } = talk;
  const whole = tidy(line.slice(0, LONG)).replace(GREETING, '');
  const [, first = whole, next] = TWO.exec(whole) ?? [];
  const reading = read(first);
  const { text } = reading;
  const { asksFor, asksAside: isAside } = memory;
  memory.asksFor = undefined;
  memory.asksAside = undefined;
  const pointed = point(talk, text, line);
  const { about } = memory;
  const isAlike = Boolean(about?.skills.length) && /[像跟和][他她].*一样|[他她]这样的/.test(text);
  if (about && isAlike) {
    const { name, skills } = about;
    const found = asFound(about);
    memory.shown.set(nameOf(found), found);
    reading.want.push({ group: 'tag', value: skills[0]!, tags: skills, said: `像${name}这样的` });
  }

  const heavy = heed({ ...reading, text: tidy(line) }, memory);
  const clear = heavy ?? meant;
  const known = clear ? intentById(clear) : undefined;
  const recognised: Recognised = known
    ? { intent: known }
    : recognise(reading, memory, namedIn(talk, line) !== undefined || pointed.described?.one !== undefined);
  const { id: own } = recognised.intent;
  const { id: decided, ...decision }: Decision =
    asksFor && !heavy
      ? decide(asksFor, {
          line,
          text,
          pointed: next ? { ...pointed, plain: `${pointed.plain},${next}` } : pointed,
          id: own,
          isSure: rank(text, memory, false)[0]!.share > SURE,
          isSearch: next !== undefined || seeksOthers(own, reading),
          isAside,
        })
      : {};
  const refused = reading.want.some(saysWhat) ? undefined : refusal(pointed, memory, recognised.intent);
  const other = heavy
    ? undefined
    : (decided ??
      refused ??
      questionAbout(pointed, memory, { text, id: own, isSearch: KINDS[own] !== undefined }));
  const { intent, or }: Recognised = other ? { intent: intentById(other) } : recognised;
  const heard: Heard = {
    line,
    reading,
    intent,
    or: decision.open ? undefined : or,
    pointed,
    next,
    ...decision,
  };
  // The agent must ask first which of the two meanings is right.
  if (heard.or?.offer && intent.offer) return heard;

  // A "yes" accepts the agent's last offer.
  const offered = intent.id === 'nod' ? memory.offer : undefined;
  // A member who still can't say whom they are looking for is shown some people.
  const id = offered ?? (intent.id === 'dunno' && memory.asked ? 'people' : intent.id);
  const isTag = (word: string) => world.members.some(({ skills }) => skills.includes(word));
  const full = id === 'people' ? withSkill(reading, isTag) : id === 'join' ? withOffer(reading) : reading;
  const search = searchFor(id, full, memory);
  // If no project needs the member's skills, searches for people who do.
  if (search && id === 'join' && !find(world, talk.me, search.wish).length) {
    search.wish = { ...search.wish, kind: 'people', want: search.wish.want.filter(saysWhere), joins: true };
  }
  if (search) {
    memory.wish = search.wish;
    const found = { ...search, more: search.more || isAlike, intent: SEARCHES[search.wish.kind] };
    return { ...heard, reading: full, search: found };
  }
  // A subject that the member talks about is kept, in case they look for somebody afterwards.
  if (id === 'topic' || id === 'idea') {
    const subjects = (terms: Term[]) => terms.filter((term) => saysWhat(term) || saysWhere(term));
    const told = { ...reading, want: subjects(reading.want), bare: subjects(reading.bare) };
    memory.wish = wishAfter(memory.wish, 'people', told);
  }
  return { ...heard, intent: intentById(id) };
}
