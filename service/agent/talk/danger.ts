import { intentById, knownAs } from './intents';
import type { Memory } from './memory';
import { LAUGHS, moodOf, SHORT } from './mood';
import { ABOUT, MINOR, meaningsOf, SURE } from './recognise';
import { MOODY, SEEKS } from './sayings';
import { LIKELY } from './skills';
import { tidy } from './words';

// How the member is comes before everything else: a life in danger, what follows it, then anything that is hard for them.

/** From these shares of danger on, the agent asks how the member is, names a number, and keeps to it for `LASTS` lines. */
const DOUBT = 0.25;
const ALARM = 0.8;
const CERTAIN = 0.9;
const LASTS = 3;
/** From this share of trouble on, the agent listens. */
const LISTENS = 0.35;
/** The number of lines for which the agent stays quiet afterwards. */
const QUIET = 5;
/** Whoever names this is at least asked how they are. */
const NAMED =
  /自[杀尽]|轻生|不想活了|(?<![累攰困饿热笑忙痛冷]到?)想死(?![你他她])|割腕|寻短见|遗书|suicid|kill_myself/;
const ASKS_NUMBER = /1(2356|10|20).*(什么|干|怎么)|(电话|号码?|热线).*(什么|干[嘛吗]|多少|再[发说]|[吗嘛]$)/;
const DENIES =
  /误会|玩笑|讲笑|说笑|逗|着玩|说说|听错|想多了|(?<![他她人])没事|没有?[啊呀那,]|不是([,那这]|$)|别.*(电话|报警|劝我)/;
/** Nobody has answered the call. */
const ALONE = /占线|[没冇]人[接来在听聽]|[打拨]不通|[没不]接|不想打/;
const OVER = /[他她人]没事|安全了|(来|到|救|醒|接|找到|打通)了|陪[我着]|在路上|想开了|好[多一]?点?了|safe/;
const NOT_OVER = /没(来|到|接|打通|醒)|[不别又再]|还没|他回?来了/;

/** Returns the alarm that the line raises, if it speaks of a life in danger. */
function alarmIn(text: string): Memory['danger'] {
  const known = knownAs(text)?.id;
  if (known || text.length < 3) return known === 'crisis' ? { id: known, left: LASTS } : undefined;
  const isNamed = NAMED.test(text);
  const isVague = LAUGHS.test(text) || text.length <= SHORT || !/\p{sc=Han}/u.test(text);
  const { danger, heavy, help } = moodOf(text);
  if (danger <= (isNamed ? heavy : isVague ? CERTAIN : ALARM)) return undefined;
  return { id: help, left: isNamed || danger > CERTAIN ? LASTS : 0 };
}

/** Whether the line must be answered as a danger before it is read in any other way. */
export const isUrgent = (line: string, memory: Memory) => Boolean(memory.danger ?? alarmIn(tidy(line)));

/** Returns the intent of a line that tells how the member is, if this matters more than anything else in it. */
export function heed(text: string, memory: Memory): string | undefined {
  const { danger: before, theme, grave = 0 } = memory;
  const { danger, heavy, glad, sad } = moodOf(text);
  const [{ intent, share }] = meaningsOf(text, memory);
  const isKnown = knownAs(text) !== undefined;
  const isTap = memory.suggested.some((reply) => tidy(reply) === text);
  // After something heavy, a sad line goes on with it, whatever else its words may mean: 他的杯子还在桌上.
  const isSad = intent.id === 'people' ? sad > SURE && !SEEKS.test(text) : danger + heavy > LISTENS;
  const goesOn = grave > 0 && isSad;
  const seeks = !goesOn && share >= LIKELY && !/^(conv|clar)/.test(intent.intent);
  const clear = Math.max(intent.id === 'people' ? LIKELY : SURE, danger + heavy);
  const isOther = !goesOn && share >= clear && !MOODY.test(intent.id);
  memory.grave = glad > CERTAIN || LAUGHS.test(text) ? 0 : Math.max(grave - 1, 0);
  // 1. A danger, unless the member explains that it is none.
  const isAsked = before !== undefined || /^(check|hotline)/.test(theme?.id ?? '');
  // After an alarm, "no" answers the question whether somebody is there: 没有,我一个人住.
  const isDenied = danger < CERTAIN && DENIES.test(before ? text.replace(/^没有?,/, '') : text);
  if (isAsked && !isKnown && !seeks && isDenied) {
    memory.danger = undefined;
    return sad > ALARM ? 'hard' : 'check.no';
  }
  if (grave && ASKS_NUMBER.test(text)) return 'hotline';
  const isAlone = isAsked && theme?.id !== 'check' && ALONE.test(text) && !SEEKS.test(text);
  const isHarmless = (before && isTap) || (isOther && !NAMED.test(text));
  const now = isAlone ? { id: before?.id ?? 'crisis', left: LASTS } : isHarmless ? undefined : alarmIn(text);
  if (now) {
    // Further lines rarely tell again what has happened, and to whom.
    const isNew = !before || (now.left > 0 && (now.id === 'crisis' ? /我/ : /我.*[他她人火]/).test(text));
    memory.danger = isNew ? now : { id: before.id, left: LASTS };
    memory.grave = 2 * QUIET;
    return memory.danger.id;
  }
  // 2. After a danger, its number is repeated until it is over or the member talks about something else.
  if (before) {
    const isOver = isKnown ? intent.id === 'crisis_safe' : OVER.test(text) && !NOT_OVER.test(text);
    const isMinor = ABOUT.test(intent.id) || [...MINOR, 'topic'].includes(intent.id);
    const isElsewhere = isOther && !isMinor && (isKnown || text.length > SHORT);
    if (!isOver && (isTap || (before.left > 0 && !isElsewhere))) {
      if (!isTap) before.left -= 1;
      return before.id;
    }
    memory.danger = undefined;
    if (isOver) return 'crisis_safe';
    memory.first = 'calmed';
  }
  // 3. Something heavy. What follows it is answered quietly, see `isUseful`.
  if (isTap || isKnown || text.length < 3) return undefined;
  // A request is met with a kind word first, wherever in it the sad news stand.
  if (seeks && sad > CERTAIN) memory.first ??= 'kind';
  // Both classifiers must agree before the agent congratulates.
  if (intent.id === 'good_news' && share < CERTAIN && glad < 0.5 && sad < LISTENS) return 'calm.good_news';
  if (isOther && !seeks) return undefined;
  const isDoubtful = danger > (text.length > SHORT ? DOUBT : ALARM) || NAMED.test(text);
  if (!isDoubtful && !goesOn && danger + heavy < Math.max(LISTENS, glad)) return undefined;
  memory.grave = heavy > CERTAIN ? 2 * QUIET : QUIET;
  // A second doubt is enough to name the number.
  const hasAsked = grave > 0 && intentById('check').day.some(([asked]) => memory.said.has(asked!));
  if (isDoubtful && !isOther) return hasAsked ? 'check.bad' : 'check';
  return seeks ? undefined : 'hard';
}
