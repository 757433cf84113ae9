import { knownAs } from './intents';
import type { Memory } from './memory';
import { isHeavy, moodOf } from './mood';
import { meaningsOf, SURE } from './recognise';
import { MOODY } from './sayings';
import { LIKELY } from './skills';
import { tidy } from './words';

// How the member is comes before everything else: first a life in danger, then anything that is hard for them.

/** From these shares of danger on, a line raises an alarm. With laughter, or in few words, it may not be meant. */
const ALARM = { usual: 0.65, vague: 0.9, named: 0.05 };
/** From this share on, an alarm outlasts a few lines without danger. Otherwise it may be a false one. */
const CERTAIN = 0.9;
const LASTS = 4;
/** From these shares on, the agent asks how the member is. After something heavy, hints count more. */
const DOUBT = { usual: 0.15, grave: 0.1, short: 0.5 };
/** The number of lines for which the agent stays plain after something heavy, and after an alarm. */
const GRAVE = { heavy: 4, danger: 8 };
/** Lines of at most these lengths are only a sound, such as 唉, or say little. */
const SOUND = 2;
const SHORT = 6;

/** Whoever names this is at least asked how they are. */
const NAMED = /自[杀尽]|轻生|不想活了|想死(?![你他她])|割腕|寻短见|遗书|suicid|kill_myself/;
const LAUGHS = /哈哈|笑死|😂|🤣/u;
const MISTAKEN =
  /误会|玩笑|说着玩|说说|想想|听错|想多了|(?<![他她人])没事|没有?(啊|呀|那|,)|不是[,那这]|^不是$/;
const OVER = /[他她人]没事|安全了|平安|(来|到|救|醒|接|找到|打通)了|陪我|陪着|好[多一]?点?了|better|safe/;
const NOT_OVER = /没(来|到|接|打通|醒)|[不别又再]|还没/;
/** Nobody in danger changes the subject with these. */
const MINOR = /^(no|nod|dunno|topic|can|draft|introduce|about.*)$/;

/** Returns how the writer of a line is, whether it looks for something, and whether it is rather about other matters. */
function sense(text: string, memory: Memory) {
  const mood = moodOf(text);
  const [{ intent, share }] = meaningsOf(text, memory);
  const seeks = share >= LIKELY && !/^(conversation|clarification)$/.test(intent.intent);
  const isClear = share >= SURE && !MOODY.test(intent.id) && intent.id !== 'english';
  const sad = mood.danger + mood.heavy;
  return { mood, intent, seeks, isOther: isClear && share > sad && sad < 0.8 };
}

/** Returns the alarm that the line raises, if it speaks of a life in danger. */
function alarmIn(text: string, memory: Memory): Memory['danger'] {
  const known = knownAs(text)?.id;
  if (known || text.length <= SOUND) return known === 'crisis' ? { id: known, left: LASTS } : undefined;
  if ((memory.grave ?? 0) > GRAVE.heavy && /号码|热线/.test(text)) return { id: 'crisis', left: LASTS };
  // It may be said in a part of an ordinary line: 找个会计,算了,[我不想活了].
  const part = text.split(',').find((one) => NAMED.test(one)) ?? text;
  const { mood, isOther } = sense(part, memory);
  const { danger, heavy, help } = mood;
  const isNamed = NAMED.test(text) && danger > heavy;
  const isVague = LAUGHS.test(text) || (!isNamed && (text.length <= SHORT || !/\p{sc=Han}/u.test(text)));
  const isAlarm = !isOther && danger > ALARM[isVague ? 'vague' : isNamed ? 'named' : 'usual'];
  return isAlarm ? { id: help, left: danger > CERTAIN ? LASTS : 0 } : undefined;
}

/** Whether the line must be answered as a danger before it is read in any other way. */
export const isUrgent = (line: string, memory: Memory) =>
  Boolean(memory.danger ?? alarmIn(tidy(line), memory));

/** Returns the intent of a line that tells how the member is, if this matters more than anything else in it. */
export function heed(text: string, memory: Memory): string | undefined {
  const { danger: before, theme, grave = 0 } = memory;
  const { mood, intent, seeks, isOther } = sense(text, memory);
  const isAsked = /^check/.test(theme?.id ?? '');
  if ((before || isAsked) && !seeks && !knownAs(text) && MISTAKEN.test(text) && mood.danger < CERTAIN) {
    memory.first = before && 'calmed';
    memory.danger = undefined;
    return 'check.no';
  }
  const isTap = memory.suggested.some((reply) => tidy(reply) === text);
  const now = before && isTap ? undefined : alarmIn(text, memory);
  if (now) {
    // Further lines rarely tell again what has happened, and to whom.
    if (before && (!now.left || !text.includes('我'))) now.id = before.id;
    memory.danger = now;
    memory.grave = now.left ? GRAVE.danger : GRAVE.heavy;
    return now.id;
  }
  const isHard = isHeavy(mood, /^(hard|check|crisis)/.test(theme?.id ?? ''));
  if (before) {
    const isOver = intent.id === 'crisis_safe' || (OVER.test(text) && !NOT_OVER.test(text));
    const isLong = text.length > SHORT || knownAs(text) !== undefined;
    const isElsewhere = isOther && isLong && !MINOR.test(intent.id);
    const goesOn = isTap || (before.left > 0 && !isElsewhere);
    if (goesOn && !isOver) {
      if (!isTap) before.left -= isHard ? 1 : 2;
      return before.id;
    }
    memory.danger = undefined;
    if (isOver) return 'crisis_safe';
    memory.first = 'calmed';
  }
  if (grave) memory.grave = mood.glad > 0.5 ? 0 : grave - 1;
  if (isTap || knownAs(text)) return undefined;
  const { danger, heavy } = mood;
  const least = text.length > SHORT ? DOUBT[grave ? 'grave' : 'usual'] : DOUBT.short;
  const isHint = NAMED.test(text) || danger > Math.max(least, heavy / 2);
  const isDoubtful = isHint && !isAsked && !isOther && !MISTAKEN.test(text);
  if ((!isDoubtful && !isHard) || (isOther && !(seeks && isHeavy(mood)))) return undefined;
  memory.grave = Math.max(grave, GRAVE.heavy);
  if (!seeks) return isDoubtful ? 'check' : 'hard';
  memory.first ??= 'kind';
  return undefined;
}
