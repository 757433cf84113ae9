import { ASSISTANT_LIMITS as LIMITS } from '../../src/store/assistantLimits';
import { saysWhat, type Wish } from '../agent/talk/find';
import type { Heard } from '../agent/talk/hear';
import type { Talk } from '../agent/talk/memory';
import { withSkill } from '../agent/talk/skills';
import { texts as engine } from '../agent/talk/texts';
import { inWords } from '../agent/talk/values';
import type { Term } from '../agent/talk/words';
import type { Member, World } from '../world';
import type { Circle } from './circles';
import { texts } from './texts';

// Drafts the notice of a circle. Others read it as the member's own words, so it holds nothing that they haven't said.

export const projectOf = (world: World, me: Member) =>
  world.projects.find(({ owner, state }) => owner === me.slug && state === 'accepted')?.title.split('：')[0];

/** Returns the role or trade that the first known skill belongs to, or "*" for any role. */
function roleIn(terms: Term[]): string {
  for (const { group, value, tags = [] } of terms.filter(saysWhat)) {
    if (group === 'role') return value;
    const trade = texts.trades.find((one) => one.tags.some((tag) => tags.includes(tag)));
    if (trade) return trade.trade;
    if (group === 'kind' && value === 'investor') return '投资人';
    const role = engine.words.roles.find((one) => one.tags.some((tag) => tags.includes(tag)));
    if (role) return role.role;
  }
  return '*';
}

/** The part of a line that names what somebody offers: [我会一点剪视频],想加入一个项目. */
const OFFERED = /能|可以|会|愿意|提供/;
const OFFERS = /我(能|可以|会|愿意).*(帮|教|带|看|做)|提供|帮别人/;

/** Words by which a line asks for somebody. Without them, a longer line only tells a story. */
const ASKS = /找|缺|需要|想要|有没有|有谁|招|求|介绍|推荐|帮我|来[个一]|换成/;
const BRIEF = 8;
const SEEKS = /(找|请|缺|招|求)(个|一?[位名])?人/;

interface Asked {
  wish: Wish;
  /** The line only changes the search before it. */
  refines: boolean;
}

/**
 * Returns whom the line asks for. Conditions from `before` that the line doesn't repeat belong to an earlier search.
 */
function wishIn({ line, reading, intent, search }: Heard, before: Term[]): Asked | undefined {
  if (!search && SEEKS.test(line)) {
    // A story that contains a wish: 我开了家面包店，想找人帮我在网上卖.
    const { want, not, have } = withSkill(reading);
    return { wish: { kind: 'people', want, not, have }, refines: false };
  }
  if (search?.wish.kind !== 'people') return undefined;
  const { wish } = search;
  const said = new Set([...reading.want, ...reading.bare].map((term) => term.said));
  const isOld = (term: Term) => before.some((one) => one.said === term.said);
  const fresh = wish.want.filter((term) => said.has(term.said) || !isOld(term));
  if (fresh.some(saysWhat)) return { wish: { ...wish, want: fresh }, refines: false };
  const refines = ASKS.test(line) || line.length <= BRIEF || intent.id === 'correct';
  return refines ? { wish, refines } : undefined;
}

/** The parts of a line. A blank between English words doesn't separate them. */
const partsOf = (text: string) =>
  text
    .split(/[，,。；;！!？?\n]+|(?<![a-z\d])\s+|\s+(?![a-z\d])|(?=最好.)/i)
    .map((part) => part.trim())
    .filter(Boolean);

/** What somebody asks for, up to the end of the part: 我缺个[会拍短视频的人]. */
const SOUGHT =
  /(?:找(?![到不])|缺|招(?![聘商生])|(?<![要需])求|需要|有没有|要(?=个|一?[位名]))(?:一?[个位名]|人(?=[帮来给替出写做教把会能懂]))?(?!人.?$)(.{2,})/;

/** A part that is a condition by itself, though no list of words knows it: 每周能来三天. */
const CONDITION =
  /^(每[天周月年]|至少|最好|最多|必须|愿意|肯|[做待干]过|能(?!不能)|会(?!不会)|有(?![没点谁时意])|不?要(?![是不求紧命]))/;
/** Such a part belongs to the conversation and not to the notice. */
const TALK = /[我你他她太很吗呢吧找]|怎么|什么|谁/;
/** The most characters around a known condition, such as a place. Longer parts say something else, too. */
const AROUND = 8;

/** Returns the conditions that a line adds, in the member's own words. They follow the part that asks for somebody. */
function conditionsIn(line: string, { want, not }: Wish, refines: boolean): string[] {
  const parts = partsOf(line);
  const asks = parts.findIndex((part) => SOUGHT.test(part));
  const known = [...want.filter((term) => !saysWhat(term)), ...not];
  const isKnown = (part: string) =>
    known.some(({ said }) => part.toLowerCase().includes(said) && part.length <= said.length + AROUND);
  return (asks < 0 && !refines ? [] : parts.slice(asks + 1))
    .filter((part) => !TALK.test(part) && (isKnown(part) || CONDITION.test(part)))
    .filter((part) => part.length <= LIMITS.condition)
    .slice(0, LIMITS.conditions);
}

/** The contents of a new circle. */
export interface Draft
  extends Pick<Circle, 'kind' | 'about' | 'subject' | 'title' | 'description' | 'conditions' | 'wish'> {
  /** The line only changes the search before it. */
  refines: boolean;
}

/**
 * Drafts a circle from what the member has said. Returns undefined if that isn't enough. `before` holds the
 * conditions of the search before this line.
 */
export function draftFrom({ memory }: Talk, heard: Heard, before: Term[]): Draft | undefined {
  const { line, reading, intent } = heard;
  // "Who is looking for me?" asks for circles of other members.
  if (line.includes('谁在找我')) return undefined;
  const { wish, refines = false } = wishIn(heard, before) ?? {};
  const written = (title = line) => ({
    title: title.replace(/\s+/g, ' ').slice(0, LIMITS.circle.title),
    description: line.slice(0, LIMITS.circle.description),
  });
  if (wish) memory.wish = wish;
  if (wish?.want.some(saysWhat)) {
    const sought = partsOf(line).flatMap((part) => SOUGHT.exec(part)?.[1] ?? [])[0];
    return {
      kind: 'need',
      about: roleIn(wish.want),
      subject: inWords(wish.want.filter(saysWhat)),
      ...written(sought && `找人：${sought}`),
      conditions: conditionsIn(line, wish, refines),
      wish,
      refines,
    };
  }
  if (reading.want.some(saysWhat) || !(intent.id === 'join' || OFFERS.test(line))) return undefined;
  const have = [...reading.have, ...reading.bare].filter(saysWhat);
  const offered = partsOf(line).find((part) => OFFERED.test(part));
  return {
    kind: 'offer',
    about: roleIn(have),
    subject: offered,
    ...written(offered),
    conditions: [],
    wish: { kind: 'people', want: [], not: [], have },
    refines: false,
  };
}
