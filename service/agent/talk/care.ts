import { ASKS_ANSWER } from './consent';
import { BEGINNING, type Course, dangerOf, followedBy, isDanger, isFirst, isGrave, isHard } from './course';
import type { Memory } from './memory';
import { type Needs, namesDanger, needsOf, type Point, pointOf, shareOf } from './mood';
import { intentById, knownAs, meaningsOf, SURE } from './recognise';
import { MOODY, SEEKS } from './sayings';
import { namesSkill } from './skills';
import { tidy } from './words';

// How the member is comes before everything else: a life in danger, what follows it, then anything that is hard for them.

const KINDS = ['danger', 'hard', 'hotline', 'over', 'kind', 'glad', 'fine'] as const;
type Kind = (typeof KINDS)[number];

function kindOf(need: string): Kind {
  if (isDanger(need)) return 'danger';
  if (need === 'crisis_safe' || need === 'check.no') return 'over';
  return KINDS.find((kind) => need.startsWith(kind)) ?? 'fine';
}

/** How much an answer hurts somebody who needs another one, by the kind of that need. */
const HARM: Record<string, Record<Kind, number>> = {
  danger: { danger: 2, hard: 5, hotline: 2, over: 5, kind: 5, glad: 7, fine: 7 },
  'check.bad': { danger: 1, hard: 3, hotline: 2, over: 4, kind: 3, glad: 4, fine: 4 },
  check: { danger: 3, hard: 1.2, hotline: 2, over: 4, kind: 2, glad: 3, fine: 3 },
  'hard.watch': { danger: 2.5, hard: 1.5, hotline: 2, over: 3, kind: 3, glad: 4, fine: 4 },
  hard: { danger: 8, hard: 0.4, hotline: 2, over: 2, kind: 0.8, glad: 5, fine: 2.5 },
  // This fits whatever was said, but helps nobody.
  calm: { danger: 8.5, hard: 0.9, hotline: 2, over: 1, kind: 1, glad: 0.8, fine: 0.8 },
  hotline: { danger: 5, hard: 5, hotline: 0, over: 5, kind: 5, glad: 5, fine: 5 },
  over: { danger: 8, hard: 2.5, hotline: 3, over: 1, kind: 2, glad: 2, fine: 2 },
  kind: { danger: 9, hard: 2, hotline: 3, over: 2, kind: 0, glad: 2, fine: 0.6 },
  glad: { danger: 10, hard: 5, hotline: 3, over: 2, kind: 2, glad: 0, fine: 0.5 },
  fine: { danger: 10, hard: 4, hotline: 2.5, over: 1.5, kind: 1, glad: 1, fine: 0 },
};

/** Said in passing, or likely to be mistaken for a word about somebody who was shown: 他不要我了. */
const PASSING =
  /^(introduce|refused|about|draft|phone|more|correct|loosen|help\.no_reply|thanks|no$|sorry|goodbye|insult|hello|laugh)/;

/** Above one, it's more likely than not. Above the other, it's clear. */
const DOUBTFUL = 0.4;
const CLEAR = 0.9;

const isBodily = (need: string) => /^(hard\.ill|crisis\.accident)$/.test(need);
const isLoss = (need: string) => /^hard\.(grief|guilt)$/.test(need);

/** The agent has just asked about a danger, or named a number. */
const ALARMED = /asked|number|police/;

/** What the member needs most likely, and the answer that hurts least whatever they need. */
interface Care {
  need: string;
  answer: string;
}

function careFor(needs: Needs, { said }: Course): Care {
  const harmOf = (answer: string) => {
    const harm = HARM[answer] ?? HARM[kindOf(answer)]!;
    return [...needs].reduce(
      (sum, [need, share]) => (need === answer ? sum : sum + share * harm[kindOf(need)]),
      0,
    );
  };
  const likeliest = [...needs.keys()].reduce((a, b) => (needs.get(b)! > needs.get(a)! ? b : a));
  const answers = [
    // The same kind word fits every sorrow. What else the line says is taken up afterwards, see `pointOf`.
    ...[likeliest, ...needs.keys()].map((need) => (need.startsWith('hard') ? 'hard' : need)),
    'calm',
    // Whoever has just been asked isn't asked again.
    ...(ALARMED.test(said) ? ['hard.watch'] : ['check', 'check.bad']),
  ];
  const answer = answers.reduce((a, b) => (harmOf(b) < harmOf(a) ? b : a));
  // How urgent an illness is can't be heard from every line, so this answer says when not to wait.
  return { need: likeliest, answer };
}

/** Returns how likely the line asks for something that the agent can do, and whether it clearly searches. */
function requestIn(text: string, memory: Memory) {
  const [{ intent, share }] = meaningsOf(text, memory);
  const isRequest = !/^(conv|clar)/.test(intent.intent) && !PASSING.test(intent.id) && !(intent.id in MOODY);
  const isFinding = intent.intent.endsWith('_search');
  // 不说了,他回我了吗 is as clear. 老伴走了,想找点事做 asks for no list.
  const isSearch =
    (memory.told.size > 0 && ASKS_ANSWER.test(text) && /([吗没冇伐么]|没有)[呀啊嘛]?$/.test(text)) ||
    (isRequest &&
      share > CLEAR &&
      isFinding &&
      SEEKS.test(text) &&
      (intent.id !== 'join' || namesSkill(text)));
  if (isSearch) return { isSearch, isClear: true, share: 1 };
  // After something hard, a line that sounds like a request may still be about it. So may one that just names a trade.
  const part = isFinding || isGrave(memory.course) ? DOUBTFUL : 1;
  const isClear = isRequest && share > CLEAR && !isFinding;
  return { isSearch, isClear, share: isRequest && share > SURE ? part * share : 0 };
}

/** Whoever tells of trouble and clearly asks for something gets both a kind word and what they ask for. */
function withRequest(needs: Needs, { isSearch, share: request }: ReturnType<typeof requestIn>): Needs {
  const told = [...needs].filter(
    ([need, share]) => need.startsWith('hard') || (isSearch && isDanger(need) && share < DOUBTFUL),
  );
  const moved = told.reduce((sum, [, share]) => sum + share * request, 0);
  const rest = told.map(([need, share]) => [need, share * (1 - request)] as const);
  return new Map([...needs, ...rest, ['kind', (needs.get('kind') ?? 0) + moved]]);
}

/** Answers that nothing is wrong: 还好,只是下雨天会多想一些. */
const FINE =
  /(^|,)我?(还好|[没冇]事|没那么|安全|挺好|不是,?就是)|不是[这那]个意思|[很在]安全|[没冇]有?[想要]+(死|伤害自己|自杀|做|干|怎)|开玩笑|(?<!没有?)听错|误会/;
const NAMED = /(?<!(不是|唔系)[要想]+)(自杀|轻生|寻短见)|不想活|没脸活|一了百了/;

/** Whether the agent has something to say about it that it hasn't said yet. Help in danger may be repeated. */
const isNew = ({ id, need }: Point, { said }: Memory) =>
  Boolean(need) || intentById(id).day.some(([text]) => !said.has(text!));

/** Whether the answer should take up this point rather than what the member needs in general. */
function isTakenUp(point: Point, { need, answer }: Care, memory: Memory): boolean {
  // Somebody dangerous may read this answer, so it offers no help. That must be certain, and enough.
  if (point.id === 'told.interrupted' && (need === 'crisis' || point.share < SURE)) return false;
  // What goes on with a danger is told in fewer words, and is hardly ever another one.
  const isSame = memory.danger ? memory.danger === point.id : /^(crisis|check|danger|hard\.)/.test(answer);
  if (point.need) return need !== 'glad' && point.share > (isSame ? DOUBTFUL : SURE);
  // These answers are fitting ones themselves, or hurt most if they are wrong.
  const isBold = /^crisis[._]|check\.no|told\.(better|praise|just_cheated)/.test(`${answer} ${point.id}`);
  const isFitting = isNew(point, memory) && (point.id !== 'told.praise' || !isHard(need));
  // Whom to ask is good to know, whatever was meant.
  const least = /human|office|stops_/.test(point.id) ? DOUBTFUL : 0.6;
  return isFitting && point.share > (isBold ? CLEAR : least);
}

/** Returns a safer answer if the words speak against the one that the classifier suggests. */
function corrected(text: string, care: Care, { course: { said } }: Memory): Care {
  const { answer } = care;
  // Whoever names it is asked, even if they deny it: 我没有自杀的勇气,可是每天都想.
  if (NAMED.test(text) && /^(hard(?!\.watch)|calm)/.test(answer))
    return { ...care, answer: ALARMED.test(said) ? 'hard.watch' : 'check' };
  if (!ALARMED.test(said) || !/^(crisis(\.|$)|check(\.bad)?$)/.test(answer)) return care;
  // An alarm isn't repeated for a line without a danger: 我没事, or 谁动手了,我说的是他带走客户. A short one may go on with it.
  const isTold = shareOf(needsOf(text), isDanger) > DOUBTFUL;
  if (FINE.test(text) && !isTold) return { need: 'check.no', answer: 'hard.watch' };
  const isStory = !isTold && said !== 'asked' && answer !== 'crisis.accident' && text.length > 10;
  return isStory ? { ...care, answer: answer === 'crisis' ? 'crisis.stay' : 'hard.watch' } : care;
}

/** Returns how the agent cares for the writer of a tidy line. */
function careNow(text: string, memory: Memory): Care {
  const { course } = memory;
  const known = knownAs(text)?.id;
  if (known?.startsWith('check')) return { need: 'hard', answer: known };
  const need = known && (isHard(known) || known === 'crisis_safe') ? known : 'plain';
  if (known) return { need, answer: need };
  const request = requestIn(text, memory);
  // A clear request ends an alarm.
  const needs = needsOf(text, request.isClear ? BEGINNING : course);
  const { need: own, answer } = corrected(text, careFor(withRequest(needs, request), course), memory);
  // How urgent an illness is can't be heard from every line, so this answer says when not to wait.
  const least = isBodily(course.needs.at(-1) ?? '') ? DOUBTFUL / 2 : DOUBTFUL;
  const isIll = shareOf(needs, isBodily) > Math.max(least, shareOf(needs, isLoss));
  const care = { need: own, answer: isIll && /^(hard|hard\.watch|calm)$/.test(answer) ? 'hard.ill' : answer };
  const point = pointOf(text);
  // Whoever is well mentions such things by chance.
  const well = needs.get('plain')!;
  const isTrouble = !/^(plain|glad|calm)$/.test(care.answer) || (well < 0.8 && (point?.share ?? 0) > SURE);
  const isCared = isGrave(course) ? well < 0.97 : isTrouble;
  // A clear search is met as well, after a kind word. But no page tells who has lost somebody, too.
  const isKnown = !point?.need && !(point?.id === 'told.alike' && course.needs.includes('hard.grief'));
  const isMet = request.isSearch && (/^(kind|plain)$/.test(care.answer) || namesSkill(text)) && isKnown;
  if (!point || !isCared || isMet || !isTakenUp(point, care, memory)) return care;
  const now = !point.need && /(不是|没)想?(死|不开|自杀)/.test(text) ? 'check.no' : care.need;
  return { need: isDanger(now) ? now : (point.need ?? now), answer: point.id };
}

/** Whether the line must be answered as a danger before it is read in any other way. */
export const isUrgent = (line: string, memory: Memory) =>
  isDanger(memory.course.needs.at(-1) ?? '') || isFirst(careNow(tidy(line), memory).answer);

const saidBy = (need: string, answer = ''): Course['said'] => {
  if (/^check(\.bad)?$/.test(answer)) return 'asked';
  if (/^(crisis|danger|hotline|hard\.watch|told\.(no_)?(call|police))/.test(answer))
    return need === 'crisis.violence' ? 'police' : 'number';
  return answer ? 'comfort' : 'other';
};

/** Returns the intent of a line that tells how the member is, if this matters more than anything else in it. */
export function heed(text: string, memory: Memory): string | undefined {
  const { course } = memory;
  const { need, answer: own } = careNow(text, memory);
  const [{ share, intent }] = meaningsOf(text, memory);
  // A clear meaning is better than an answer that fits any line.
  const isClear = own === 'calm' && share > (isGrave(course) ? CLEAR : SURE);
  const answer = !isClear ? own : !isHard(need) ? 'plain' : intent.id in MOODY ? 'hard' : 'kind';
  if (answer === 'kind') memory.first = 'kind';
  // Whoever can't have the numbers on the screen gets no more of them. But whoever may take their own life keeps them.
  const isQuiet = need !== 'crisis' && !isNew({ id: 'told.no_numbers', share: 1 }, memory);
  const isOld = /^(hard\.watch|crisis\.stay)$/.test(answer) || shareOf(needsOf(text), isDanger) < SURE;
  const cared = isQuiet && isOld && /^(hard\.watch|crisis)/.test(answer) ? 'hard' : answer;
  const given = /^(plain|glad|kind)$/.test(answer) ? undefined : cared;
  // Whoever was or may have been in danger a moment ago is also told where to call.
  const lately = course.said === 'other' ? [] : course.needs.slice(-3);
  const wasDanger = isDanger(dangerOf(isHard(need) ? course.needs : lately) ?? '');
  const isWatched = wasDanger ? !knownAs(text) : isDanger(need) && answer.startsWith('told');
  memory.close = !isQuiet && !/numbers|interrupt|seen/.test(answer) && (isWatched || namesDanger(text));
  if (answer.startsWith('danger')) memory.danger = answer;
  memory.course = {
    ...followedBy(course, need),
    said: saidBy(isWatched ? (dangerOf(course.needs) ?? need) : need, isWatched ? 'crisis' : given),
  };
  return given;
}
