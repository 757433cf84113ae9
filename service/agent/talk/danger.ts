import { knownAs } from './intents';
import { guess } from './learn';
import { learned } from './learned';
import type { Memory } from './memory';
import { meaningsOf, SURE } from './recognise';
import { alarms, NONE } from './sayings';
import { tidy } from './words';

// A life in danger comes before everything else. Only what is said openly raises an alarm: a plain word, or a line
// that is clearly about danger. If a line only sounds like it, the agent asks how the member is.

/** In the lists, "…" stands for a few characters. */
const anyOf = (phrases: string[], flags?: string) =>
  new RegExp(phrases.join('|').replaceAll('…', '[^,]{0,6}'), flags);
const { crisis, [NONE]: harmless, ...others } = alarms;
const own = anyOf(crisis!);
const idioms = anyOf(harmless!, 'g');
const events = Object.entries(others).map(([id, phrases]) => [id, anyOf(phrases)] as const);

/** Somebody else who wants to die: 我妹妹说[不想活了]. */
const SOMEBODY = /([他她爸妈爹娘哥姐弟妹友]|孩子|同[学事]|学生|老[公婆伴板]|合伙人|搭档)[^我]{0,14}$/;
/** What happened long ago, or is only a story. */
const PAST = /年|[上个]月|昨|上(周|礼拜)|保险|以前|那次|过一次|烧没了|出院|《|剧情/;
/** With laughter, a plain word isn't certain, and the agent only asks. */
const LAUGHS = /哈哈|笑|😂|🤣/u;
/** From these shares on, a line without such a word is about danger. Accidents and violence are told plainly. */
const CERTAIN = { own: 0.7, others: 0.6 };
/** From this share on, it may be. */
const DOUBT = 0.2;
/** With a lower share, even a plain word for an accident or violence is meant in another way: 货柜掉海里了. */
const FAINT = 0.01;
/** In a short line, little speaks for anything else, so only a plain word raises an alarm. */
const SHORT = 6;
/** A line of at most this length is only a sigh or a sound: 唉, 呵呵. */
const SOUND = 3;

/** Returns the likeliest danger, with the share of all dangers together. */
function guessed(text: string) {
  const dangers = guess(learned().dangers, text).filter(({ meaning }) => meaning !== NONE);
  return { id: dangers[0]!.meaning, share: dangers.reduce((sum, { share }) => sum + share, 0) };
}

/** Returns the intent of the answer that helps, if the line speaks of danger. */
function dangerIn(line: string): string | undefined {
  const known = knownAs(line)?.id;
  if (known || line.length < SOUND) return known && Object.hasOwn(alarms, known) ? known : undefined;
  const text = line.replace(idioms, '');
  const isFun = LAUGHS.test(line);
  const word = isFun ? undefined : own.exec(text);
  if (word) return SOMEBODY.test(text.slice(0, word.index)) ? 'crisis.other' : 'crisis';
  // Violence goes on, even if the last time was yesterday.
  const lately = text.replace(/昨|[上这]个月|上周/, '');
  const isOver = (id: string) => PAST.test(id === 'crisis.violence' ? lately : text);
  const { id, share } = guessed(text);
  const event = events.find(([name, phrases]) => phrases.test(text) && !isOver(name));
  if (event && !isFun && share > FAINT) return event[0];
  const least = id === 'crisis' ? CERTAIN.own : CERTAIN.others;
  return share > least && text.length > SHORT ? id : undefined;
}

/** Whether the line must be answered as a danger before it is read in any other way. */
export const isUrgent = (line: string, { danger }: Memory) => Boolean(danger ?? dangerIn(tidy(line)));

const OVER =
  /[他她人]没事|安全了|平安|脱险|没危险|(下|出|救|醒|缓|抢救)(过)?来了|找到了|陪我|陪着|(来|到|接走|送医院)了$|好多了|(better|safe)_now/;
const NOT_OVER = /没(来|到|接|打通|人|醒)|还没|不(接|来|通|醒|行)|[又再](开始|昏|晕|抽|动手)|宝宝/;
/** After an alarm, the member isn't well yet. */
const STILL = /还(是|在|没)|又(来|想|开始|难受)|难受|害怕|有点怕|抢救|手术/;
/** Says that the agent has misunderstood. After talk of dying, 没事 isn't enough: many play it down. */
const MISTAKEN = /没事|没有?(啊|呀|想|那)|误会|开玩笑|说着玩|不是[,那这]|^不是$/;
/** Subjects that are hard for the member. If the agent isn't sure about such a line, it asks how they are. */
export const HEAVY = /^(fatigue|lonely|life|failure|money|quarrel|stuck|medical|sorry)$/;
export const SAD = /哭|[去过]世|被裁|确诊|化疗|癌|住院|下葬|难过|伤心|离婚|没救|心里(?!敞|踏|舒|好|有数)/;
/** Nobody in danger changes the subject with these either. "He" is rarely somebody who was shown before. */
const MINOR = /^(good_news|no|dunno|topic|can|draft|introduce|about.*|help\.(meet_safe|checkin))$/;

/** Returns the intent of a line if a life is in danger, or the intent that ends an alarm. Otherwise undefined. */
export function heed(text: string, memory: Memory): string | undefined {
  const { danger: before, theme } = memory;
  const now = dangerIn(text);
  if (now) {
    // Further lines about somebody else rarely name them again: 她割腕了,[血止不住].
    const isSame = before === 'crisis.other' && !(now === 'crisis.violence' && text.includes('我'));
    memory.danger = isSame ? before : now;
    return memory.danger;
  }
  const [{ intent, share }] = meaningsOf(text, memory);
  const isElsewhere = share >= SURE && !HEAVY.test(intent.id) && !MINOR.test(intent.id);
  if (!before) {
    if (theme && /^crisis/.test(theme.id) && STILL.test(text)) {
      memory.danger = theme.id === 'crisis_safe' ? 'crisis' : undefined;
      return memory.danger ?? 'crisis.after';
    }
    if (theme?.id === 'check' && MISTAKEN.test(text)) return 'check.no';
    const rest = text.replace(idioms, '');
    const isNamed = events.some(([, phrases]) => phrases.test(rest));
    const isClose = isNamed || guessed(rest).share > (rest.length > SHORT ? DOUBT : CERTAIN.others);
    const mayBe = own.test(rest) || (!isElsewhere && isClose);
    if (!mayBe || text.length <= SOUND) return undefined;
    memory.calmed = 'told';
    return 'check';
  }
  const isOver = intent.id === 'crisis_safe' || (OVER.test(text) && !NOT_OVER.test(text));
  // The alarm lasts as long as the member speaks of nothing else.
  const isMistaken = MISTAKEN.test(before === 'crisis' ? text.replace(/没事/g, '') : text);
  if (!isOver && !isMistaken && !isElsewhere) return before;
  memory.danger = undefined;
  memory.theme = undefined;
  memory.calmed = isOver ? 'told' : undefined;
  if (isOver) return before === 'crisis' ? 'crisis_safe' : 'crisis.over';
  if (isMistaken) return 'check.no';
  memory.calmed = 'silently';
  return undefined;
}
