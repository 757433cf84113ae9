import type { SearchIntent } from '../../../src/store/records/groupAgent';
import type { Member } from '../../world';
import { heed } from './care';
import { type Decision, decide, isYes, soundsLikeYes } from './consent';
import { GUESSED, meantNow, saysWrong, termsOf } from './context';
import { isFirst, isGrave } from './course';
import { find, pairsOf, saysWhat, saysWhere, type Wish } from './find';
import type { Memory, Talk } from './memory';
import { type Pointed, point } from './point';
import { intentById, type Meaning, meaningsOf, SURE } from './recognise';
import { LIKELY, namesSkill, withOffer, withSkill } from './skills';
import { type IntentText, type Kind, texts } from './texts';
import { loosened, wishAfter } from './wish';
import { type Reading, read, tidy } from './words';

/** What the agent has understood from a line. */
export interface Heard {
  line: string;
  reading: Reading;
  intent: IntentText;
  /** How likely it is meant, see `SURE`. */
  share: number;
  /** The second likeliest meaning, if the first one isn't sure. */
  or?: Meaning;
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

/** Returns the kind of thing that an intent looks for. Their names are equal, except for members who offer themselves. */
const kindOf = (id: string): Kind | undefined =>
  id === 'join' ? 'projects' : id in texts.none ? (id as Kind) : undefined;

/** Returns the search that a meaning leads to, if any. */
function searchFor(id: string, reading: Reading, { wish: old, drop }: Memory) {
  const kind = kindOf(id);
  const isSaid = termsOf(reading).length > 0;
  // The same question without a new condition asks for other results.
  if (old && !isSaid && old.kind === kind && kind !== 'people')
    return { wish: { ...old, want: old.want.filter(saysWhere) }, more: true };
  if (kind) return { wish: wishAfter(old, kind, reading), more: false };
  if (!old) return undefined;
  if (id === 'resume') return { wish: old, more: false };
  if (id === 'refused.wrong') return { wish: old, more: true };
  if (id === 'loosen' && !termsOf(reading).some(saysWhat))
    return { wish: loosened(old, reading, drop), more: false };
  // A correction that names no condition usually asks for others.
  if (id === 'correct' && !isSaid)
    return /条件|重新|改一?下|城市/.test(reading.text) ? undefined : { wish: old, more: true };
  if (id === 'correct' || id === 'loosen') return { wish: wishAfter(old, old.kind, reading), more: !isSaid };
  if (id === 'more' || id === 'refused.all') return { wish: wishAfter(old, old.kind, reading), more: true };
  return undefined;
}

/** Whether the line looks for other people or things. */
function seeksOthers(id: string, reading: Reading) {
  if (kindOf(id)) return reading.seeks || reading.want.length > 0;
  const isChange = termsOf(reading).length > 0 || /要|换|找|有|便宜|太贵|的$/.test(reading.text);
  return isChange && /^(correct|loosen)$/.test(id);
}

/** Chooses the offered search: 好, 会计那个. */
const isAccepted = (line: string, offer: string) =>
  isYes(line) || (/那个$/.test(line) && [...pairsOf(line)].some((pair) => offer.includes(pair)));

/** Returns the meaning of a line within the conversation, and remembers what it asks for. */
export function hear(talk: Talk, line: string): Heard {
  const { unsure, proposal } = talk.memory;
  talk.memory.unsure = undefined;
  talk.memory.proposal = undefined;
  if (proposal && isAccepted(line, proposal)) return understand(talk, proposal);
  // The line chooses one of the two suggested meanings of the line before: 我想加入别人,[最好在成都].
  const chosen = unsure && [...unsure.options.keys()].find((option) => line.includes(option));
  return chosen
    ? understand(talk, `${unsure.line}，${line.replace(chosen, '')}`, unsure.options.get(chosen))
    : understand(talk, line);
}

/** Takes the offer to drop a condition: 那去掉吧,看看是谁. */
const TAKES =
  /(去掉|不限|放宽)(?!也不|.{0,4}有[啥什])|^.{0,4}(都行|也行|看看)[^找]{0,8}$|^那?一?[个位人]?是(谁|哪)/;

/** Two searches in one line: 找个律师看合同,[顺便再]找个会做账的. */
const TWO = /^(.*[找招缺求].*?),?(?:顺便|另外|同时|还想|还要|再)(?:也|再|想|要|帮我)*((?:找|招|求|来个).+)$/;

function understand(talk: Talk, line: string, meant?: string): Heard {
  const { memory } = talk;
  // The request usually stands at the beginning of a long text.
  const whole = tidy(line.slice(0, 500));
  const [, text = whole, next] = TWO.exec(whole) ?? [];
  const { asksFor, asksAside: isAside } = memory;
  memory.asksFor = undefined;
  memory.asksAside = undefined;
  // 1. Danger comes first. A yes stays one, even with a sad word after it: 对,去问,[他若还在,会笑我].
  const felt = heed(whole, memory);
  const isAgreed = asksFor && felt && !isFirst(felt) && isYes(whole);
  if (isAgreed && /^(hard|told)/.test(felt)) memory.first = 'kind';
  const given = (isAgreed ? undefined : felt) ?? meant;
  // From now on, "he" is probably somebody of whom the member tells.
  if (given && /^(hard|calm|crisis|told|danger)/.test(given)) memory.about = undefined;
  // 2. Whom the line is about, and whether it says that they are the wrong ones.
  const pointed = point(talk, text);
  const reading = read(text);
  const clear = given ?? (saysWrong(text, memory) ? 'refused.wrong' : undefined);
  // 3. What the words mean by themselves.
  const isNamed = pointed.chosen.length > 0 && pointed.plain !== text;
  const [first, second] = clear
    ? [{ intent: intentById(clear), share: 1 }]
    : meaningsOf(isNamed ? pointed.plain : text, memory, isNamed);
  // 4. What they mean as an answer to the question whether the agent may write to somebody.
  const { id: decided, ...decision }: Decision =
    asksFor && !clear
      ? decide(asksFor, {
          line,
          text,
          pointed: next ? { ...pointed, plain: whole } : pointed,
          own: first!,
          isSearch: next !== undefined || seeksOthers(first!.intent.id, reading),
          isAside,
        })
      : // The agent asks again if more follows than a yes: 对,去问吧,[要是我爸还在,会跟我一起去].
        { open: felt && !isFirst(felt) && soundsLikeYes(whole) ? asksFor : undefined };
  // 5. What they mean after all that was said and shown.
  const now = decided ?? (clear || decision.open ? undefined : meantNow(reading, pointed, memory, first!));
  const meaning: Meaning = now ? { intent: intentById(now), share: 1 } : first!;
  // Nobody shown fits the description. Whoever only describes somebody is looking for them: 那个做小票的.
  const isAbsent = pointed.isDescribed === false && !decision.agreed;
  const absent = /^about(?!\.who)/.test(meaning.intent.id) && namesSkill(text) ? 'people' : 'about.absent';
  const { intent, share } =
    isAbsent && /^(about|introduce|draft|phone|memory)/.test(meaning.intent.id)
      ? { intent: intentById(absent), share: 1 }
      : meaning;
  const or = share < SURE && !decision.open ? second : undefined;
  const heard: Heard = { line, reading, intent, share, or, pointed, next, ...decision };
  // 6. What is searched for.
  return withSearch(talk, heard, text);
}

/** Adds the search that the line asks for, and remembers it. */
function withSearch({ world, me, memory }: Talk, heard: Heard, text: string): Heard {
  const { reading, intent } = heard;
  // A "yes" accepts the agent's last offer. A member who still can't say whom they look for is shown some people.
  const isTaken = intent.id === 'nod' || (memory.offer === 'loosen' && TAKES.test(text));
  const offered = isTaken && !isFirst(intent.id) ? memory.offer : undefined;
  // 不限西安也行吧,[我老婆还不知道我被裁了]
  if (offered && /^(hard|told)/.test(intent.id)) memory.first = 'kind';
  const share = offered ? 1 : heard.share;
  const id = offered ?? (intent.id === 'dunno' && memory.asked ? 'people' : intent.id);
  const namesTrade = termsOf(reading).some((term) => saysWhat(term) && term.group !== 'kind');
  const isForSkill =
    /^(people|opportunities)$/.test(id) ||
    (!kindOf(id) && memory.wish?.kind === 'people' && (namesTrade || (id === 'correct' && namesSkill(text))));
  const full = isForSkill ? withSkill(reading) : id === 'join' ? withOffer(reading) : reading;
  // A change that names no condition must be certain. Otherwise any line could be one. So must a search in a sad talk,
  // and the first one of somebody who tells of themselves: 我在大理开客栈.
  const isVague = /^(correct|loosen|more)$/.test(id) && !termsOf(full).length;
  const isTold =
    isGrave(memory.course) || (!memory.wish && !reading.seeks && /(?<![帮给替])[我俺]/.test(text));
  const search = share < (isVague || isTold ? SURE : GUESSED) ? undefined : searchFor(id, full, memory);
  if (!search) {
    // What the member talks about is kept, in case they look for somebody afterwards.
    if (share >= LIKELY && /^(topic|idea)$/.test(id))
      memory.wish = wishAfter(memory.wish, 'people', withSkill(reading));
    return { ...heard, share, intent: intentById(id) };
  }
  // If no project needs the member's skills, searches for people who do.
  if (id === 'join' && !find(world, me, search.wish).length) {
    search.wish = { ...search.wish, kind: 'people', want: search.wish.want.filter(saysWhere), joins: true };
  }
  memory.wish = search.wish;
  const { intent: sought } = intentById(search.wish.kind);
  return { ...heard, reading: full, search: { ...search, intent: sought as SearchIntent } };
}
