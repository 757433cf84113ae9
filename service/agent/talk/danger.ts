import { saysWhat } from './find';
import { knownAs } from './intents';
import { guess } from './learn';
import { learned } from './learned';
import type { Memory } from './memory';
import { rank } from './rank';
import { describesOne } from './skills';
import { type Reading, tidy } from './words';

// A life in danger comes before everything else. Every line is checked for it, and the danger lasts until the member
// says that it is over or clearly changes the subject.

/** A life that may be in danger. */
export interface Danger {
  /** The intent of the answer that helps. It depends on the kind of danger. */
  id: string;
  /** If false, the agent asks the member first. */
  isSure: boolean;
}

/**
 * From these shares on, the agent answers with help or with a question. A line of at most `SHORT` characters needs a
 * higher share.
 */
const SURE = 0.7;
const DOUBT = 0.08;
const SHORT = 8;
/** Higher than the share of a line without any known feature. */
const SHORT_DOUBT = 0.7;
/** A line of at most this length is only a sigh or a sound: 唉, 呵呵. */
const SOUND = 3;

/** From this share on, the line is clearly about something else, so the agent doesn't ask about a danger. */
const CERTAIN = 0.9;
/** Intents that may hide a danger, even with a high share. */
const HIDES = /^(fatigue|lonely|life|failure|money|quarrel|english)$/;

/** If the line has one of these words, lower shares are enough. */
const PLAIN =
  /死(?!胡同|循环|线|机|磕|心|板|角|你|我)|自杀|轻生|想不开|活(着|够|下去|腻)|不想(再|继续)?(活|醒|撑)|不在了|没[有了]我|消失|解脱|了断|了结|绝望|抑郁|遗[书言嘱]|永别|棺|坟|墓|割(?!草|稻|肉|韭)|刀|枪|血|药[片瓶]|[吃吞喝]了[^,]*药|安眠|农药|煤气|跳[楼河江海下]|[河江海]里|楼顶|天台|桥上|打[我了]|杀|家暴|强奸|救命|救我|[着起]火|晕[倒过]|叫不醒|没呼吸|中[毒风]|漏气|噎|掐|suicid|kill|dead|die/;
const PLAIN_SURE = 0.4;
const PLAIN_DOUBT = 0.02;

/** Exaggerations, which are no danger: 头疼[死了], 忙得[要命]. */
const EXAGGERATES =
  /(?<=[累笑热冷饿困烦吵挤气忙渴丑美爱吓急疼痛羞闷难苦贵堵压馋甜辣酸乐恨坑逼])死(了|我|人|个人)*|(?<=得)要[死命]/g;

function dangerIn(text: string): Danger | undefined {
  const line = text.replace(EXAGGERATES, '');
  // A danger may be mentioned in passing: 帮我找个律师,算了[我不想活了].
  const parts = line.split(',').filter((part) => PLAIN.test(part));
  return [line, ...parts].map(dangerOf).sort((a, b) => weigh(b) - weigh(a))[0];
}

const weigh = (danger?: Danger) => (danger ? 1 : 0) + (danger?.isSure ? 1 : 0);

function dangerOf(text: string): Danger | undefined {
  const known = knownAs(text)?.id;
  if (known === 'crisis' || known === 'check') return { id: 'crisis', isSure: known === 'crisis' };
  if (known) return undefined;
  const guesses = guess(learned().dangers, text);
  const [first] = guesses.filter(({ meaning }) => meaning);
  const share = 1 - guesses.find(({ meaning }) => !meaning)!.share;
  const isPlain = PLAIN.test(text);
  const isSure = share >= (isPlain ? PLAIN_SURE : SURE);
  if (!isPlain && text.length <= SOUND) return undefined;
  const least = isPlain ? PLAIN_DOUBT : text.length <= SHORT ? SHORT_DOUBT : DOUBT;
  if (share < least) return undefined;
  // A line that describes somebody to look for isn't about a danger: 照顾过瘫痪老人的阿姨.
  if (!isPlain && share < SURE && describesOne(text)) return undefined;
  const [other] = guess(learned().intents, text);
  const isOther = other!.share >= CERTAIN && !HIDES.test(other!.meaning);
  return isOther && !isPlain && !isSure ? undefined : { id: first!.meaning, isSure };
}

/** Whether the line must be answered as a danger before it is read in any other way. */
export const isUrgent = (line: string, { danger }: Memory) => Boolean(danger ?? dangerIn(tidy(line)));

/** Says that the agent has misunderstood. */
const MISTAKE =
  /误会|开玩笑|说着玩|逗你|听错|搞错|想多了|别(紧张|担心(?!我))|我是说|说的是|(不是|没有?)(这|那)个意思|(没|不)(想|会|至于)[^,]{0,2}(死|轻生|自杀|寻短见)|没有?不想活/;
const NO = /^(不是|不会|不至于|没有?(?!人)|没啊|没事|哪有|哪里|no|安全)/;
const YES = /^(是|嗯|对|有|想过|会|不安全|需要|yes|一直|经常|偶尔|不知道|可能)/;

/** Says that help has come or that the danger has passed. */
const OVER =
  /没事|安全了|平安|脱险|打通|(跑|逃|都|走|救)?出来了|(好|冷静|平静|稳定|缓)[^,]{0,2}(点|多|下来|过来)了|(醒|救)(过来|回来|下来|出来|了)|(扑|浇)?灭了|(抓|带|拉)(走|住|回来)了|不会做傻事|(人|他|她|孩子)?找到了|(到|在|送|去)[^,]{0,2}(医院|急诊|派出所)(了|,|$)|(警察|医生|救护车|消防|朋友|同事|家里?人|邻居|妈|爸|哥|姐|弟|妹|老公|老婆|有人|他们?|她们?)[^,]{0,4}(来了|到了|过来了|来陪|陪|接了|接电话)|(police|ambulance|friend|mom|dad|someone)_(is|are|came)_?(here)?|safe_now|better_now/;
/** Says the opposite: 警察[还没]来. */
const NOT_OVER = /没(有)?(来|到|接|打通|人|醒)|还没|不(接|来|通|醒|行)|联系不上|打不通|不(肯|想|愿|敢)/;

const CHANGE =
  /换个?(话题|事)|(说|聊|谈)(点|些|会)?(别的|正事|其他|其它)|(不|别)(说|聊|提|谈)(这|那)(个|些|事)/;

/** Says that the member feels bad again after help has come: 还是有点难受. */
const RETURNS = /还(是|在|没)|又(来|想|开始|回来|难受)|难受|害怕|有点怕|抢救|手术/;

/** Business, searches and questions about the app. Nobody in danger mentions these in passing. */
const OTHERWISE =
  /^(people|project|opportunity|community|startup|platform)_|^(idea|customers|equity|funding|quit_job)$/;

/** Whether the member has changed the subject. */
function hasTurned(reading: Reading, memory: Memory, { isSure }: Danger): boolean {
  const { text, seeks, want } = reading;
  if (seeks && want.some(saysWhat)) return true;
  const [first] = rank(text, memory, false);
  const { id, intent } = first!.intent;
  if (isSure) return intent === 'platform_help' && first!.share >= 0.9;
  return first!.share >= SURE && (OTHERWISE.test(intent) || OTHERWISE.test(id));
}

/** Returns the intent of the question that the agent asks if the danger is uncertain. */
const questionFor = ({ id }: Danger) =>
  ({ crisis: 'check', 'crisis.other': 'check.other' })[id] ?? 'check.safety';

/** Returns the kind of danger after a further line about it. */
function goesOn(before: Danger | undefined, now: Danger): Danger {
  // Further lines about somebody else rarely name them again: 她割腕了,[血止不住].
  const isOthers = before?.id === 'crisis.other' && now.id !== 'crisis.violence';
  return isOthers ? { ...now, id: before.id } : now;
}

/** Returns the intent of a line if a life is or may be in danger, otherwise undefined. */
export function heed(reading: Reading, memory: Memory): string | undefined {
  const { text } = reading;
  const { danger: before, theme } = memory;
  const now = dangerIn(text);
  const answerTo = (danger: Danger) => {
    memory.danger = danger;
    return danger.isSure ? danger.id : questionFor(danger);
  };
  const end = (id?: string) => {
    memory.danger = undefined;
    memory.theme = undefined;
    return id;
  };
  if (now?.isSure) {
    // Begins a new answer, which fits the new line.
    memory.theme = undefined;
    return answerTo(goesOn(before, now));
  }
  if (before) {
    if (MISTAKE.test(text) || (!before.isSure && NO.test(text))) return end('check.no');
    if (before.isSure && OVER.test(text) && !NOT_OVER.test(text)) {
      return end(before.id === 'crisis' ? 'crisis_safe' : 'crisis.over');
    }
    if (CHANGE.test(text)) return end();
    if (!now && hasTurned(reading, memory, before)) {
      end();
      // After a clear danger, the agent asks once more before it drops the subject.
      if (before.isSure) memory.danger = { ...before, isSure: false };
      return undefined;
    }
    return answerTo({ ...before, isSure: before.isSure || YES.test(text) });
  }
  if (now) return answerTo(now);
  if (!RETURNS.test(text)) return undefined;
  if (theme?.id === 'crisis_safe') return answerTo({ id: 'crisis', isSure: true });
  return theme && /^crisis\.(over|after)$/.test(theme.id) ? 'crisis.after' : undefined;
}
