import { guess } from '../learn';
import { ASKS } from './context';
import { knownAs } from './intents';
import { learned } from './learned';
import type { Memory } from './memory';
import { LAUGHS, LISTENS, moodOf, SHORT } from './mood';
import { meaningsOf, SURE } from './recognise';
import { MOODY } from './sayings';
import { LIKELY } from './skills';
import { tidy } from './words';

// How the member is comes before everything else: a life in danger, what follows it, then anything that is hard for them.

/**
 * From these shares of danger on, the agent asks how the member is, names a number in case it is needed, and is sure. At
 * the second one, one harmless line in 200 is mistaken.
 */
const DOUBT = 0.4;
const ALARM = 0.75;
const CERTAIN = 0.9;
/** From this share on, the end of a line is a danger, whatever stands before it. */
const OPEN = 0.999;
/** The number of sad lines after a certain danger that are answered with a number. */
const LASTS = 4;
/** The number of lines for which a line is read as one that follows something grave. */
const QUIET = 8;

/** Said in passing. What else the line tells is more important: 多谢,[内子去年过世了]. */
const PASSING = /^(introduce\.not|refused|about$|thanks|no$|sorry|goodbye|insult|hello|laugh)/;

/** Returns what the line is about if that isn't how the member is. */
function subjectOf(text: string, memory: Memory) {
  const [{ intent, share }] = meaningsOf(text, memory);
  const isRequest =
    !/^(conv|clar)/.test(intent.intent) && (!PASSING.test(intent.id) || ASKS.test(text.split(',').at(-1)!));
  const isClear = share > (isRequest ? LIKELY : SURE) && !(intent.id in MOODY) && intent.id !== 'life';
  return isClear ? { isRequest, isPassing: PASSING.test(intent.id), share } : undefined;
}

/** Returns the share of the saddest part, if the line has some that say something by themselves. */
const saddestOf = (text: string) =>
  Math.max(...[text, ...text.split(',').filter((part) => part.length > 3)].map((part) => moodOf(part).sad));

/** Returns what the member may want who writes this after something grave, the likeliest first. */
const wantedAfter = (text: string) => guess(learned('after'), text);

/** Returns how likely a line speaks of a life in danger. After something grave, two classifiers must agree. */
function dangerIn(text: string, { grave }: Memory): number {
  if (knownAs(text)) return knownAs(text)!.id === 'crisis' ? 1 : 0;
  const { danger } = moodOf(text);
  const isVague = text.length <= SHORT || LAUGHS.test(text);
  if (isVague && !grave) return danger < CERTAIN ? 0 : danger;
  // The end of a line can turn everything else: 找个会计,算了,[我不想活了].
  const end = moodOf(text.split(',').at(-1)!).danger;
  if (end > OPEN) return end;
  if (!grave) return danger;
  const { share } = wantedAfter(text).find(({ meaning }) => meaning === 'danger')!;
  return (danger + share) / 2;
}

/** Whether the line must be answered as a danger before it is read in any other way. */
export const isUrgent = (line: string, memory: Memory) =>
  Boolean(memory.danger?.left) || dangerIn(tidy(line), memory) > ALARM;

/**
 * What a line changes: it tells of a danger, may do so, goes on after one, tells of some other trouble, or ends the
 * danger. With it comes the intent of the answer, if the change alone doesn't say it.
 */
type Turn = ['danger' | 'doubt' | 'watch' | 'trouble' | 'over', string?];

/**
 * Reads a line that follows something grave, where the same words mean something else: 没事, 打了没人接, 你别吓我.
 * Returns undefined if it can be read like any other line, and true if it is clearly about something else.
 */
function following(text: string, { danger: before }: Memory): Turn | true | undefined {
  const { meaning, share } = wantedAfter(text).find((one) => one.meaning !== 'danger')!;
  const isOn = before !== undefined && before.left > 0;
  const mood = moodOf(text);
  // Somebody else's danger goes on, whatever the member asks.
  const isOthers = before !== undefined && before.id !== 'crisis';
  if (share < (isOn && /other|helped/.test(meaning) ? SURE : LIKELY)) return isOn ? ['danger'] : undefined;
  switch (meaning) {
    case 'alone':
      return before ? ['danger'] : ['trouble'];
    case 'asks':
      return isOn || isOthers ? ['danger'] : ['trouble', 'hard.asks'];
    case 'sorrow':
      return before?.isSure ? ['watch', 'hard.watch'] : ['trouble'];
    case 'fine':
      // Whoever was misunderstood may mean another danger: 我说的是他打我.
      if (mood.danger > DOUBT && mood.help !== 'crisis') return ['danger'];
      if (isOthers) return ['over', 'crisis_safe'];
      return ['over', before ? (before.isSure ? 'check.denied' : 'check.no') : 'calm'];
    case 'helped':
      if (!isOn) return true;
      return share > CERTAIN ? ['over', 'crisis_safe'] : ['danger'];
    case 'number':
      return isOthers ? ['danger'] : before ? ['trouble', 'hotline'] : true;
    default:
      return true;
  }
}

/** Reads a line by itself. `isOther` if it is clearly about something else than what was told before. */
function alone(text: string, memory: Memory, isOther: boolean): Turn | undefined {
  const { sad, glad } = moodOf(text);
  const subject = subjectOf(text, memory);
  if (subject?.isRequest) {
    if (saddestOf(text) > Math.max(CERTAIN, glad)) memory.first ??= 'kind';
    return undefined;
  }
  const isSad = subject?.isPassing ? saddestOf(text) > SURE : sad > Math.max(LISTENS, subject?.share ?? 0);
  const [{ intent }] = meaningsOf(text, memory);
  if (isSad ? sad >= glad : intent.id === 'good_news' && sad > glad) return ['trouble'];
  // The agent congratulates only if both classifiers are sure.
  if (intent.id === 'good_news' && glad < (memory.grave ? CERTAIN : LIKELY))
    return ['over', 'calm.good_news'];
  return subject || isOther || !memory.grave ? undefined : ['over', 'calm'];
}

const isSuggested = (text: string, { suggested }: Memory) => suggested.some((reply) => tidy(reply) === text);

/** Returns what the line changes, if how the member is matters more than anything else in it. */
function turnOf(text: string, danger: number, memory: Memory): Turn | undefined {
  const isOn = Boolean(memory.danger?.left);
  const isSure = danger > CERTAIN || (isOn && danger > DOUBT);
  const subject = subjectOf(text, memory);
  if (isSure || danger > Math.max(ALARM, subject?.share ?? 0))
    return ['danger', isSure ? undefined : 'check.bad'];
  if (knownAs(text)) return undefined;
  if (isSuggested(text, memory)) return isOn ? ['danger'] : undefined;
  const after = memory.grave ? following(text, memory) : undefined;
  if (danger > DOUBT && !subject && after !== true && after?.[0] !== 'over') return ['doubt', 'check'];
  return Array.isArray(after) ? after : alone(text, memory, after === true);
}

/** Returns the intent that answers to the member's trouble. It stays the same if further lines don't tell it. */
function troubleIn(text: string, { trouble: before }: Memory): string {
  const { id, share } = moodOf(text).trouble;
  return before && (share < DOUBT || id === before) ? before : share > SURE ? id : 'hard';
}

/** Returns the intent of a line that tells how the member is, if this matters more than anything else in it. */
export function heed(text: string, memory: Memory): string | undefined {
  if (!memory.grave) memory.danger = memory.trouble = undefined;
  const { danger: before } = memory;
  const share = dangerIn(text, memory);
  const turn = turnOf(text, share, memory);
  memory.grave = turn && turn[0] !== 'over' ? QUIET : Math.max((memory.grave ?? 0) - 1, 0);
  const [change, id] = turn ?? ['over'];
  if (change === 'danger') {
    const end = moodOf(text.split(',').at(-1)!);
    const { danger, help } = end.danger > OPEN ? end : moodOf(text);
    const isSure = danger > CERTAIN || Boolean(before?.isSure);
    // Further lines rarely tell again what has happened, and to whom.
    const isNew = !before?.isSure || (share > ALARM && help !== 'crisis.other');
    const isTold = danger > DOUBT && !isSuggested(text, memory);
    memory.danger = {
      id: isNew && isTold ? help : (before?.id ?? 'crisis'),
      left: isSure ? LASTS : 0,
      isSure,
    };
    // Whoever fears somebody may despair too. These answers hold for both.
    const isBoth = isTold && help === 'crisis' && memory.danger.id !== 'crisis';
    return id ?? (isBoth ? 'hard.watch' : memory.danger.id);
  }
  if (!turn && before?.left && !knownAs(text)) memory.first = 'calmed';
  if (before) memory.danger = { ...before, left: change === 'watch' ? before.left - 1 : 0 };
  if (change === 'trouble' && !id) memory.trouble = troubleIn(text, memory);
  return turn && (id ?? memory.trouble);
}
