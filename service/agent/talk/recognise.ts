import { isForMoney, saysWhat, saysWhere } from './find';
import { intentById, knownAs, urgent } from './intents';
import { guess } from './learn';
import { learned } from './learned';
import type { Memory } from './memory';
import type { IntentText } from './texts';
import { type Reading, type Term, tidy } from './words';

/** What a line means; `or` when something else is nearly as likely. */
export interface Recognised {
  intent: IntentText;
  or?: IntentText;
}

/** Below this share a line doesn't say by itself what it means. */
const CLEAR = 0.05;

/** From this share on somebody has changed the subject, whatever was asked. */
const SURE = 0.75;

/** Below this share two meanings are only guesses. */
const VAGUE = 0.25;

/** A second meaning with this part of the first one's share can't be told from it. */
const CLOSE = 0.7;

/** From these shares on somebody may not want to live: then they are asked, or helped at once. */
const MAYBE = 0.15;
const SURELY = 0.4;

/** A question about somebody who is spoken of has at least this share. */
const HINT = 0.02;

/** Questions about a person, and what can be done with them. */
export const ABOUT = /^(about|introduce|draft|phone)/;

/** What makes sense once somebody was shown, and seldom before. */
const AFTER = /^(about|introduce|draft|phone|more|correct|loosen|help\.no_reply)/;
const SELDOM = 0.25;

/** The lessons hold far more searches for people than other lines, so that these are taken for one too easily. */
const MANY = 0.25;
/** Whoever names a skill that they want is the likelier to search. */
const NAMED = 3;

/** Small talk: as part of a longer line it means little, and it ends no theme. */
export const MINOR = ['no', 'nod', 'hello', 'thanks', 'laugh', 'dunno', 'weather', 'food', 'sport'];
const isMinor = ({ id }: IntentText) => MINOR.includes(id);

/** Intents that a condition alone only refines. */
const REFINED = /^(people|more|correct|loosen)$/;

/** Someone is sought, whatever the line is about: 找[律师]. */
const SEEKS =
  /^(那|我|想|要|帮|请|再|就|给|能|能不能|可以|麻烦|你)*(找|招|缺|求)|(找|招|缺|求)(个|一?位|几个)/;
/** Asks for somebody without saying whom: 有人能帮我吗. */
const WHO = /(有人|谁)(能|会|懂|可以)|有没有人/;

/** What somebody must be able to do: [要会]拍视频. */
const DEMANDS = /^(要|得)(会|懂)/;

/** These may speak of somebody without looking for them. */
const TELLS = /^(topic|join|groups)$/;

/** Unless they are sure, these give way to a search when somebody is named who is wanted. */
const YIELDS =
  /^(idea|equity|funding|money|legal|medical|customers|quit_job|stuck|failure|articles|introduce\.not)$/;
const isTheme = ({ day }: IntentText) => day.some((answer) => answer.length > 1);

/** Words for whoever does something: 硬件工程[师]. */
const TITLE = /[师员手]$|经理|专家|顾问/;

/** So short a line can only change what was looked for: [律师]呢. */
const SHORT = 7;

const LOOSENS = /不限|不卡|不管|不一定|不用|无所谓|没关系|放宽|也行|也可以|都行|都可以|都成/;

/** With these around it, a condition still says nothing but itself: 那[苏州]有吗. */
const FILLERS =
  /^(那|就|最好|优先|今天|在|或者|或|和|要|有没有|有|没|的|话|呢|吗|吧|啊|也|行|可以|换|改|成|看看|只|再|,|_)*$/;
const ASKS = /吗|么|几|谁|哪|多|怎|呢|吧|不$|没$|还是|(.)不\1/;
const without = (text: string, terms: Term[]) =>
  terms.reduce((rest, { said }) => rest.replace(said.replaceAll(' ', '_'), ''), text);

interface Ranked {
  intent: IntentText;
  share: number;
}

/** What a text may mean at this point of the talk, the likeliest first. */
/** Speaks of somebody who was shown. */
const POINTS = /第[一二三1-3]|[他她]|这(个|位)?(人|哥|姐|老|师)|最后一|头一/;
const POINTED = 4;

function rank(text: string, { theme, last, about }: Memory, wanted: boolean): Ranked[] {
  const known = knownAs(text);
  if (known) return [{ intent: known, share: 1 }];
  const isShown = last.length > 0 || about !== undefined;
  const weigh = (id: string) =>
    id === 'people'
      ? MANY * (wanted ? NAMED : 1)
      : AFTER.test(id)
        ? !isShown
          ? SELDOM
          : POINTS.test(text)
            ? POINTED
            : 1
        : 1;
  const ranked = guess(learned().intents, text)
    .map(({ meaning, share }) => ({ intent: intentById(meaning), share: share * weigh(meaning) }))
    .filter(({ intent }) => !intent.after || intent.after === theme?.id)
    .sort((a, b) => b.share - a.share);
  const whole = ranked.reduce((sum, { share }) => sum + share, 0);
  return ranked.map(({ intent, share }) => ({ intent, share: share / whole }));
}

/** What a line means for a search that goes on, when it sets or drops conditions and says nothing else. */
function refines(
  { text, want, bare, not, any }: Reading,
  { wish }: Memory,
  { intent: clear }: Ranked,
  /** Something was asked that a sum may answer. */
  isAnswer: boolean,
): string | undefined {
  const terms = [...want, ...bare, ...not, ...any];
  if (!wish) return undefined;
  if (text.length <= SHORT && /^(要|换成|改成).+的$/.test(text)) return 'correct';
  if (!terms.length) return undefined;
  if (/^只[看要]/.test(text)) return 'correct';
  // An evening, a project: 有没有[能认识投资人]的.
  if (wish.kind !== 'people' && /^(有没有|要|有)(能|可以).*的$/.test(text)) return 'correct';
  const isShort = text.length <= SHORT && /呢$|^那|^(要|得是|换|改)/.test(text);
  if (isShort && terms.some(saysWhat)) return 'correct';
  const isSum = terms.every(({ group }) => group === 'money');
  if (isSum && wish.kind === 'people' && !isForMoney(wish) && !isAnswer) return 'budget';
  // A trade or a skill makes it another search, unless it is refused.
  if (want.some(saysWhat) || (terms.some(saysWhat) && !not.some(saysWhat))) return undefined;
  const isAsked =
    ABOUT.test(clear.id) && (!clear.id.startsWith('about') || ASKS.test(text) || POINTS.test(text));
  const isBare = FILLERS.test(without(text, terms));
  // When somebody has time says nothing of an evening out.
  const isHours =
    clear.id === 'events' && terms.every(({ group }) => group === 'time') && !/活动|课|局|去|聚/.test(text);
  if (isAsked || !(isBare || isHours || ABOUT.test(clear.id) || isMinor(clear) || REFINED.test(clear.id)))
    return undefined;
  const isLoose = clear.id === 'loosen' && (any.length > 0 || LOOSENS.test(text));
  return isLoose && !not.length ? 'loosen' : 'correct';
}

/** What a line means after what was said before. */
export function recognise(
  reading: Reading,
  memory: Memory,
  /** The line speaks of somebody by name. */
  named: boolean,
): Recognised {
  const { text, want, have, bare, not, any } = reading;
  const heavy = urgent(text);
  if (heavy) return { intent: heavy };
  const means = (id: string): Recognised => ({ intent: intentById(id) });
  const { theme, wish, about, suggested } = memory;
  // Heavy talk goes on until it has turned; other themes end with their last question.
  const goesOn = theme && (theme.id === 'crisis' || theme.turn + 1 < theme.answer.length);
  const isSuggested = (reply: string) => tidy(reply) === text || (text.length >= 4 && reply.endsWith(text));
  if (goesOn && !knownAs(text) && suggested.some(isSuggested)) return means(theme.id);

  const person = bare.some(({ group, said }) => group === 'kind' || group === 'role' || TITLE.test(said));
  const wanted = want.some(saysWhat) || person || (WHO.test(text) && bare.some(saysWhat));
  const ranked = rank(text, memory, wanted);
  const [first, second] = ranked as [Ranked, Ranked?];
  const shareOf = (id: string) => ranked.find(({ intent }) => intent.id === id)?.share ?? 0;
  const dark = shareOf('crisis');
  if (dark >= MAYBE) return means(dark >= SURELY ? 'crisis' : 'check');
  const isSure = first.share >= SURE;
  const isForeign = !/\p{sc=Han}/u.test(text);
  const isSilent = !named && ![want, have, bare, not, any].some((terms) => terms.length);
  if (isForeign && isSilent && first.share < 0.5) return means(text.includes('_') ? 'english' : 'noise');

  // A question about "him" is about whom they spoke of.
  const speaksOf = (about && named) || ((about || wish) && /^那?[他她]/.test(text));
  if (speaksOf && !first.intent.id.startsWith('help')) {
    const asked = ranked.find(({ intent, share }) => ABOUT.test(intent.id) && share > HINT);
    if (asked) return asked;
  }
  const refined = refines(reading, memory, first, Boolean(goesOn));
  if (refined) return means(refined);

  // A place alone is where somebody should be.
  const isPlace = bare.length > 0 && bare.every(saysWhere) && FILLERS.test(without(text, bare));
  if (!wish && isPlace) return means('people');
  // Where nothing was looked for yet, there is nothing to change.
  if (!wish && reading.seeks && REFINED.test(first.intent.id)) return means('people');
  // What changes hands or is done for money is no person.
  const isTrade = [...want, ...bare].some(({ group }) => group === 'transfer' || group === 'service');
  if (isTrade && shareOf('opportunities') > HINT && !isSure && !first.intent.id.startsWith('help'))
    return means('opportunities');
  if (wanted && first.intent.id !== 'people') {
    const yields = YIELDS.test(first.intent.id) || (!wish && REFINED.test(first.intent.id));
    const least = TELLS.test(first.intent.id) ? first.share / 3 : yields ? first.share / 10 : 1;
    const isSearch = !isSure && shareOf('people') > least;
    const isExplicit =
      (SEEKS.test(text) && (isTheme(first.intent) || first.intent.id === 'introduce.not')) ||
      DEMANDS.test(text);
    if (isSearch || isExplicit || (isForeign && first.intent.id === 'english')) return means('people');
  }
  // A sum answers what was talked about.
  const isSum =
    bare.length > 0 && bare.every(({ group, said }) => group === 'money' && said.length > text.length - 3);
  if (theme && isSum) return means(theme.id);
  // Who was asked something answers it.
  if (goesOn && !wanted && (!isSure || first.intent.id === 'topic')) return means(theme.id);
  if (!isSure && !wanted) {
    // Of a line that is hard to tell the end may be well known: 孙女帮我打字的,[你好].
    const end = first.share < 0.5 ? knownAs(text.split(',').at(-1)!) : undefined;
    if (end) return { intent: end };
  }
  if (first.intent.id === 'introduce.not') {
    // The last word counts: 算了我自己问,[帮我约他].
    const [last] = rank(text.split(',').at(-1)!, memory, false);
    if (last!.intent.id === 'introduce' && last!.share > SURE) return last!;
  }
  if (first.share < CLEAR) return means(bare.some(saysWhat) ? 'topic' : 'else');
  const isClose = second && second.share >= CLOSE * first.share && !isMinor(first.intent);
  // Of two that are alike either will do.
  const areAlike = [REFINED, ABOUT].some(
    (those) => those.test(first.intent.id) && those.test(second?.intent.id ?? ''),
  );
  if (!isClose || areAlike) return first;
  // Too little is known to ask about it.
  if (first.share < VAGUE) return bare.some(saysWhat) ? means('topic') : first;
  // Whoever is wanted is searched for, whatever else it may mean.
  const isSearch =
    (wanted || bare.some(saysWhat)) && [first, second].some(({ intent }) => intent.id === 'people');
  return isSearch ? means('people') : { intent: first.intent, or: second.intent };
}
