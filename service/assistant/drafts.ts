import { ASSISTANT_LIMITS as LIMITS } from '../../src/store/assistantLimits';
import { saysWhat, saysWhere, type Wish } from '../agent/talk/find';
import type { Heard } from '../agent/talk/hear';
import type { Talk } from '../agent/talk/memory';
import { choose, fill, type Values } from '../agent/talk/say';
import { withSkill } from '../agent/talk/skills';
import { texts as engine } from '../agent/talk/texts';
import { inWords } from '../agent/talk/values';
import type { Term } from '../agent/talk/words';
import type { Member, World } from '../world';
import type { Circle } from './circles';
import { texts } from './texts';

/** Replaces "〔a｜b〕" by a, or by b if a value for a is missing. */
const decide = (text: string, values: Values) =>
  text.replace(
    /〔([^｜〕]*)(?:｜([^〕]*))?〕/g,
    (_, first: string, second = '') => fill(first, values) ?? second,
  );

export const projectOf = (world: World, me: Member) =>
  world.projects.find(({ owner, state }) => owner === me.slug && state === 'accepted')?.title.split('：')[0];

/** Returns the role that the first known skill or role belongs to, or "*" for any role. */
function roleIn(terms: Term[]): string {
  for (const { group, value, tags = [] } of terms.filter(saysWhat)) {
    if (group === 'role') return value;
    const trade = texts.circles.find(
      (one) => one.kind === 'need' && one.tags?.some((tag) => tags.includes(tag)),
    );
    if (trade) return trade.about;
    if (group === 'kind' && value === 'investor') return '投资人';
    const role = engine.words.roles.find((one) => one.tags.some((tag) => tags.includes(tag)));
    if (role) return role.role;
  }
  return '*';
}

/** Returns the trade that has the most of these skills, or "*" if none has any. */
function tradeOf(skills: string[]): string {
  const shared = (tags: string[] = []) => tags.filter((tag) => skills.includes(tag)).length;
  const offers = texts.circles.filter(({ kind, tags }) => kind === 'offer' && shared(tags));
  return offers.sort((a, b) => shared(b.tags) - shared(a.tags))[0]?.about ?? '*';
}

const OFFERS = /我(能|可以|会|愿意).*(帮|教|带|看|做)|提供|帮别人/;

/** Words by which a line asks for somebody. Without them, a longer line only tells a story. */
const ASKS = /找|缺|需要|想要|有没有|有谁|招|求|介绍|推荐|帮我|来[个一]|换成/;
const BRIEF = 8;
const SEEKS = /(找|请|缺|招|求)(个|一?[位名])?人/;

/**
 * Returns whom the line asks for. Conditions from `before` that the line doesn't repeat belong to an earlier search.
 */
function wishIn({ line, reading, intent, search }: Heard, before: Term[]): Wish | undefined {
  if (!search && SEEKS.test(line)) {
    // A story that contains a wish: 我开了家面包店，想找人帮我在网上卖.
    const { want, not, have } = withSkill(reading);
    return { kind: 'people', want, not, have };
  }
  if (search?.wish.kind !== 'people') return undefined;
  const { wish } = search;
  const said = new Set([...reading.want, ...reading.bare].map((term) => term.said));
  const isOld = (term: Term) => before.some((one) => one.said === term.said);
  const fresh = wish.want.filter((term) => said.has(term.said) || !isOld(term));
  if (fresh.some(saysWhat)) return { ...wish, want: fresh };
  const refines = ASKS.test(line) || line.length <= BRIEF || intent.id === 'correct';
  return refines ? wish : undefined;
}

/** The beginning of a part that is a condition by itself: 每周能来三天. */
const CONDITION = /^(每[天周月年]|至少|最好|最多|能|会|要|不|有|做过|待过|愿意|肯)/;

/** Returns conditions that no list of words knows, in the member's own words. */
const conditionsIn = (line: string, known: Term[]) =>
  line
    .split(/[，,。；;！!？?\s]+/)
    .filter((part) => CONDITION.test(part) && !part.includes('我') && part.length <= LIMITS.condition)
    .filter((part) => !known.some(({ said }) => part.includes(said)));

/** The contents of a new circle. */
export interface Draft
  extends Pick<Circle, 'kind' | 'about' | 'title' | 'description' | 'conditions' | 'wish'> {
  /** The conditions that the last line has named. They are included in `conditions`. */
  asked: string[];
}

/**
 * Drafts a circle from what the member has said. Returns undefined if that isn't enough. `before` holds the
 * conditions of the search before this line.
 */
export function draftFrom(talk: Talk, heard: Heard, before: Term[]): Draft | undefined {
  const { line, reading, intent } = heard;
  const { world, me, memory } = talk;
  // "Who is looking for me?" asks for circles of other members.
  if (line.includes('谁在找我')) return undefined;
  const wish = wishIn(heard, before);
  const isNeed = wish?.want.some(saysWhat);
  const isOffer = !isNeed && !reading.want.some(saysWhat) && (intent.id === 'join' || OFFERS.test(line));
  if (!isNeed && !isOffer) return undefined;
  const brought = [...reading.have, ...reading.bare].filter(saysWhat);
  const skills = brought.length ? brought.flatMap(({ tags = [] }) => tags) : me.skills;
  const kind = isOffer ? 'offer' : 'need';
  const about = isOffer ? tradeOf(skills) : roleIn(wish!.want);
  const where = wish?.want.find(saysWhere)?.value;
  const values: Values = {
    project: projectOf(world, me),
    city: where ?? me.city,
    time: wish?.want.find(({ group }) => group === 'time')?.value,
  };
  const ways = (role: string) => texts.circles.filter((one) => one.kind === kind && one.about === role);
  const chosen = [...new Set([about, '*'])]
    .map((role) => choose(memory, ways(role), ({ description }) => decide(description, values), values))
    .find(Boolean);
  if (!chosen) return undefined;
  const said = inWords(wish?.want ?? brought);
  // The conditions in the member's own words come first.
  const asked = isOffer ? [] : [...(said ? [said] : []), ...conditionsIn(line, wish?.want ?? [])];
  if (wish) memory.wish = wish;
  const usual = chosen.one.conditions.flatMap((text) => fill(decide(text, values), values) ?? []);
  return {
    kind,
    about,
    // Other roles have no title of their own, so the member's words are used.
    title: about === '*' && said && !isOffer ? `找人：${said}` : chosen.one.title,
    description: chosen.text,
    asked,
    conditions: [...asked, ...usual].slice(0, LIMITS.conditions),
    wish: isOffer ? { kind: 'people', want: [], not: [], have: brought } : wish,
  };
}
