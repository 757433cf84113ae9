import { maySeek, seeksDescribed, tellsStory } from './asked';
import { saysWhat, saysWhere } from './find';
import { intentById, knownAs } from './intents';
import type { Memory } from './memory';
import { ABOUT, MINOR, type Ranked, REFINED, rank } from './rank';
import { FILLERS, refines } from './refine';
import { asksForSkill, describesOne, namesSkill } from './skills';
import type { IntentText } from './texts';
import { type Reading, tidy, without } from './words';

/** The meaning of a line. `or` is a second one that is nearly as likely. */
export interface Recognised {
  intent: IntentText;
  or?: IntentText;
}

/** From this share on, the member has changed the subject, whatever the agent has asked. */
const SURE = 0.75;
/** Below this share, the meaning is uncertain. */
const HALF = 0.5;
/** Below this share, two meanings are both mere guesses. */
const VAGUE = 0.25;
/** Below this share, the line has no recognisable meaning. */
const CLEAR = 0.05;
/** The least share of a question about the person that the conversation is about. */
const HINT = 0.02;

/** The least share of a search for opportunities if the line seems to look for a person. */
const TRADE = 0.05;

/** If the second meaning has this part of the first one's share, they can't be told apart. */
const CLOSE = 0.7;

/** Looks for somebody, whatever the line is about: 找[律师]. */
const SEEKS =
  /^(那|我|想|要|帮|请|再|就|给|能|能不能|可以|麻烦|你)*(找|招|缺|求)|(找|招|缺|求|请|得有)(个(?!假)|一?位|几个)|有([^,]{0,8}的)?(人|大夫|老?师傅|老师|专家|前辈|内行|熟人)(吗|没有?|不)$|有[^,]{0,2}这一?[行块]的(吗|没有?|不)$/;
/** Asks for somebody without saying whom: 有人能帮我吗. */
const WHO = /(有人|谁|哪个|哪位)(能|会|懂|可以|[^,]{0,3}(过|在行|拿手)(?=,|$))|有没有人/;
/** Demands a skill: [要会]拍视频. */
const DEMANDS = /^(要|得)(会|懂)/;
/** Asks who is hiring: 谁[在招]技术合伙人, 哪家公司[缺]会计. */
const HIRES =
  /(谁|哪[家个位些]|有没有)(家|的)?(团队|老板|公司|项目|创始人|店|厂)?(还|正|现在|最近|那边)*(在?[招缺]|在找|需要)(?!我|你)/;
/** Intents of lines that tell a story. */
const STORIES =
  /^(money|failure|customers|quarrel|fatigue|lonely|stuck|quit_job|legal|idea|equity|funding|good_news)$/;
/** Asks for a number, and not for somebody: 联合创始人该给[几]个点. */
const COUNTS = /几|多少|怎么/;
/** Groups and events, where people meet. */
const MEETS = /(群|圈子?|局|活动|聚会|沙龙)(?=,|$|[吗没呢有里])/;
/** Endings and words of job titles: 硬件工程[师]. */
const TITLE = /[师员手]$|经理|专家|顾问/;
/** The most characters of a line that is only a job title. */
const TITLED = 6;

/** Intents of lines that may mention somebody without looking for them. */
const TELLS = /^(topic|join|groups)$/;
/** Intents that are replaced by a search if the line names a kind of person and the intent isn't certain. */
const YIELDS =
  /^(idea|equity|funding|money|legal|medical|customers|quit_job|stuck|failure|articles|introduce\.not)$/;

/** With these words, a description of people belongs to a search for something else: 养蜂的有没有[圈子]. */
const MEANT = /项目|团队在|群|圈|组织(?!过|了)|局|活动|聚会|文章|帖|转让|二手|加盟/;

const isTheme = ({ day }: IntentText) => day.some((answer) => answer.length > 1);
const means = (id: string): Recognised => ({ intent: intentById(id) });

/** Whether the line looks for somebody, even if it seems to be about something else. */
function seeksSomebody(text: string, { intent, share }: Ranked, people: number, isFirst: boolean): boolean {
  const { id } = intent;
  const yields = YIELDS.test(id) || (isFirst && REFINED.test(id));
  const least = TELLS.test(id) ? share / 1.5 : yields ? share / 3 : 1;
  const isExplicit =
    (SEEKS.test(text) && (isTheme(intent) || id === 'introduce.not')) || (WHO.test(text) && id === 'topic');
  // A description such as "会改衣服打版的" is a search, even if its words resemble those of another intent.
  const isDescribed =
    describesOne(text) &&
    !knownAs(text) &&
    !MEANT.test(text) &&
    !ABOUT.test(id) &&
    (share < SURE || !/^(help|unlawful|improper)/.test(id));
  const isEnglish = id === 'english' && !/\p{sc=Han}/u.test(text);
  return (
    (share < SURE && people > least) ||
    isExplicit ||
    isDescribed ||
    seeksDescribed(text) ||
    isEnglish ||
    DEMANDS.test(text)
  );
}

/** Returns the meaning of a line at this point of the conversation. */
export function recognise(
  reading: Reading,
  memory: Memory,
  /** Whether the line names or describes somebody. */
  named: boolean,
): Recognised {
  const { text, want, have, bare, not, any, seeks } = reading;
  const { theme, wish, about, suggested } = memory;
  const goesOn = theme && theme.turn + 1 < theme.answer.length;
  const isSuggested = (reply: string) => tidy(reply) === text || (text.length >= 4 && reply.endsWith(text));
  if (goesOn && !knownAs(text) && suggested.some(isSuggested)) return means(theme.id);

  const person = bare.some(({ group, said }) => group === 'kind' || group === 'role' || TITLE.test(said));
  const isTrade = [...want, ...bare].some(({ group }) => group === 'transfer' || group === 'service');
  const wanted =
    describesOne(text) ||
    seeksDescribed(text) ||
    (!isTrade && SEEKS.test(text) && asksForSkill(text)) ||
    (maySeek(text) && (want.some(saysWhat) || person || (WHO.test(text) && bare.some(saysWhat))));
  const ranked = rank(text, memory, wanted);
  const [first, second] = ranked as [Ranked, Ranked?];
  const { id } = first.intent;
  const isSure = first.share >= SURE;
  const shareOf = (other: string) => ranked.find(({ intent }) => intent.id === other)?.share ?? 0;
  const isSilent = !named && ![want, have, bare, not, any].some((terms) => terms.length);
  if (isSilent && first.share < HALF && !/\p{sc=Han}/u.test(text)) {
    return means(text.includes('_') ? 'english' : 'noise');
  }

  // The line asks about the person that the conversation is about.
  const speaksOf = (about && named) || ((about || wish) && /^那?[他她]/.test(text));
  const asked = ranked.find(({ intent, share }) => ABOUT.test(intent.id) && share > HINT);
  if (speaksOf && asked && !id.startsWith('help')) return asked;
  const refined = refines(reading, memory, first, Boolean(goesOn));
  if (refined) return means(refined);

  const [plain] = wanted ? rank(text, memory, false) : ranked;
  // A line that asks for a group may also name its members: 卖水果的老板[群].
  if (wanted && plain!.share > HALF && /^(groups|events)$/.test(plain!.intent.id) && MEETS.test(text))
    return plain!;
  if (id === 'people' || id === 'join') {
    // Members who ask who is hiring offer themselves, even if the line names a role.
    const isOffer =
      plain!.intent.id === 'join' && plain!.share > HALF && !SEEKS.test(text) && !DEMANDS.test(text);
    if (HIRES.test(text) || (isOffer && !describesOne(text))) return means('join');
    // A story isn't a search, even if it mentions people.
    const other = wish ? /^about/ : STORIES;
    const story =
      tellsStory(text) && ranked.find(({ intent, share }) => other.test(intent.id) && share > HINT);
    if (story) return story;
  }

  // A place alone is a search for people there. Before the first search, there are no conditions to change.
  const isPlace = bare.length > 0 && bare.every(saysWhere) && FILLERS.test(without(text, bare));
  if (!wish && (isPlace || (seeks && REFINED.test(id)))) return means('people');
  // Transfers and paid services are opportunities, not people.
  const least = id === 'people' && isSure ? TRADE : HINT;
  if (isTrade && (!isSure || id === 'people') && shareOf('opportunities') > least && !id.startsWith('help')) {
    return means('opportunities');
  }
  // A person with several conditions is a search: 深圳的硬件工程师,全职加入.
  const conditions = [...want, ...bare].filter((term) => !saysWhat(term));
  if (person && conditions.length > 1 && !(isSure && isTheme(first.intent) && COUNTS.test(text)))
    return means('people');
  if (wanted && id !== 'people' && seeksSomebody(text, first, shareOf('people'), !wish)) {
    return means('people');
  }

  // A job title as the first line is a search.
  const isTitle = id === 'topic' && !theme && !wish && text.length <= TITLED && !/[我做搞]/.test(text);
  if (isTitle && namesSkill(text)) return means('people');

  // An amount of money is an answer to the current subject. So is any line without another clear meaning.
  const isSum = bare.some(({ group, said }) => group === 'money' && said.length > text.length - 3);
  if (theme && isSum) return means(theme.id);
  if (goesOn && !wanted && (!isSure || id === 'topic')) return means(theme.id);
  // If the whole line is unclear, its last part may be a known sentence: 孙女帮我打字的,[你好].
  const end = first.share < HALF && !wanted ? knownAs(text.split(',').at(-1)!) : undefined;
  if (end) return { intent: end };
  if (id === 'introduce.not') {
    // The last part decides: 算了我自己问,[帮我约他].
    const [last] = rank(text.split(',').at(-1)!, memory, false);
    if (last!.intent.id === 'introduce' && last!.share > SURE) return last!;
  }
  if (first.share < CLEAR) return means(bare.some(saysWhat) ? 'topic' : 'else');
  return second ? oneOf(first, second, wanted, bare.some(saysWhat)) : first;
}

/** Returns the first meaning, or both if they can't be told apart and lead to different answers. */
function oneOf(first: Ranked, second: Ranked, wanted: boolean, isNamed: boolean): Recognised {
  const both = [first.intent.id, second.intent.id];
  // Both lead to similar answers.
  const areAlike = [REFINED, ABOUT].some((those) => both.every((id) => those.test(id)));
  const isClear = second.share < CLOSE * first.share || MINOR.includes(first.intent.id);
  if (isClear || areAlike) return first;
  // Both are mere guesses, so asking which one is right makes no sense.
  if (first.share < VAGUE) return isNamed ? means('topic') : first;
  // If the line names somebody to look for, it is a search.
  if ((wanted || isNamed) && both.includes('people')) return means('people');
  return { intent: first.intent, or: second.intent };
}
