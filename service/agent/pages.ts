import type { Talk } from './talk/memory';
import { intentById } from './talk/recognise';
import { filled } from './talk/results';
import { choose, marked } from './talk/say';
import type { Thing } from './things';

/**
 * What members ask about events, projects and offers. For each: the words of the question, and the words of a
 * sentence that answers it.
 */
const FIELDS = {
  income: [
    /流水|营收|营业额|收入|赚|挣|利润|毛利|回本|净剩/,
    /流水|营收|收入|赚|挣|利润|毛利|回本|能剩|付费/,
  ],
  price: [
    /多少钱|要钱|花钱|收费|免费|费用|门票|价|多少费|加盟费|(投|花|准备|拿)(入|资)?多少|本钱|贵|便宜|分期/,
    /元|块钱|费|人均|投入|进价|[\d一二两三四五六七八九十]+[万千][一二三四五六七八九]?(?=[，。]|$|起|到)/,
  ],
  time: [/几点|几号|哪天|什么时候|时间|多久/, /点到|点半|周[一二三四五六日末]|每天|多久/],
  place: [
    /在哪(里|儿|个城市)?(啊|呀|呢|办|开|见|集合)?(,|$)|什么地方|地址|位置|怎么(走|过去)|怎么去(,|$)/,
    /地址|地点/,
  ],
  seats: [/几个人|多少人|满了|名额|还有[位座]|坐得下/, /名额|座位|位子/],
} as const satisfies Record<string, readonly [RegExp, RegExp]>;

export type Field = keyof typeof FIELDS;

/** Questions about the app's own prices and places. */
const OF_APP = /会员|vip|app|你们|平台|账号|这杯|开杯|极速/;
const ASKS = /多少|几|吗|么|怎|如何|多久|哪|什么|[呢不]$|满了|(.)不\1/;
/** Looks for other results: 有没有收入高的. */
const SEEKS = /有没有|有吗|还有(?![位座名])|的$|的吗|只看|换/;

/** Returns all that a tidy line asks about an event, a project or an offer: 要钱吗, 几号,在哪里, 一个月流水多少. */
export function fieldsAsked(text: string): Field[] {
  if (OF_APP.test(text) || !ASKS.test(text) || SEEKS.test(text)) return [];
  return (Object.keys(FIELDS) as Field[]).filter((field) => FIELDS[field][0].test(text));
}

/**
 * Returns the answer from the thing's page: the fields, or a sentence of the text. A sentence with the member's own word
 * is preferred.
 */
function toldBy({ fields, story, fact = '' }: Thing, asked: Field[], line: string): string | undefined {
  const [first, ...others] = asked as [Field, ...Field[]];
  const [asks, tells] = FIELDS[first];
  const [word = ''] = asks.exec(line) ?? [];
  const sentences = `${fact}。${story}`.split(/[。！？\n]+/);
  const sentence = sentences.find((one) => one.includes(word)) ?? sentences.find((one) => tells.test(one));
  const told = [fields?.[first] ?? sentence?.trim(), ...others.map((field) => fields?.[field])];
  return told.filter(Boolean).join('；') || undefined;
}

/** Asks about the owner of something. */
const OWNER = /[他她]|谁|老板|作者|发起人|主办|召集人|创始人/;
/** Longer texts are cut after a sentence. */
const LONGEST_STORY = 160;

/** Answers a question about a shown event, project or the like, with one field of its page or with its whole text. */
export function tellThing({ memory, voice }: Talk, thing: Thing, line: string, id: string) {
  const { name, owner, kind, story = '' } = thing;
  const fields = fieldsAsked(line);
  if (OWNER.test(line) || (!fields.length && (id !== 'about' || !story))) return undefined;
  const told = fields.length ? toldBy(thing, fields, line) : undefined;
  const short =
    story.length > LONGEST_STORY ? story.slice(0, LONGEST_STORY).replace(/[^。！？]*$/, '') : story;
  const join = { groups: '怎么加入', events: '怎么报名' }[kind as string];
  const values = { name, owner: owner?.name, told, story: short, join };
  const whole = memory.said.has(story) ? 'thing.all' : 'thing';
  if (!fields.length) memory.said.add(story);
  const { [voice]: ways, replies } = intentById(
    fields.length ? (told ? 'thing.told' : 'thing.untold') : whole,
  );
  const { text } = choose(memory, ways, ([way]) => way!, values)!;
  return { ...marked(text), replies: filled(replies![0], values) };
}
