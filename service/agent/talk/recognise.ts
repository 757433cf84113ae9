import { isForMoney, saysWhat } from './find';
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
const MANY = 0.2;
/** Whoever names a skill that they want is the likelier to search. */
const NAMED = 3;

/** Small talk: as part of a longer line it means little, and it ends no theme. */
export const MINOR = ['no', 'nod', 'hello', 'thanks', 'laugh', 'dunno', 'weather', 'food', 'sport'];
const isMinor = ({ id }: IntentText) => MINOR.includes(id);

/** Intents that a condition alone only refines. */
const REFINED = ['people', 'more', 'correct', 'loosen'];

/** Someone is sought, whatever the line is about: 找[律师]. */
const SEEKS =
  /^(那|我|想|要|帮|请|再|就|给|能|能不能|可以|麻烦|你)*(找|招|缺|求)|(找|招|缺|求|来)(个|一?位|几个)/;
/** These don't keep somebody from searching who names whom they want. */
const OVERRULED = ['introduce.not', 'topic'];
const isTheme = ({ day }: IntentText) => day.some((answer) => answer.length > 1);

/** Words for whoever does something: 硬件工程[师]. */
const TITLE = /[师员手]$|经理|专家|顾问/;

/** With these around it, a condition still says nothing but itself: 那[苏州]有吗. */
const FILLERS =
  /^(那|就|最好|优先|今天|在|或者|或|和|要|有没有|有|没|的|话|呢|吗|吧|啊|也|行|可以|换|改|成|看看|只|再|,|_)*$/;
const ASKS = /吗|么|几|谁|哪|多|怎|呢|不$|没$|还是/;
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

/** What a line means after what was said before. */
export function recognise(
  { text, want, have, bare, not, any, seeks }: Reading,
  memory: Memory,
  /** The line speaks of somebody by name. */
  named: boolean,
): Recognised {
  const heavy = urgent(text);
  if (heavy) return { intent: heavy };
  const means = (id: string): Recognised => ({ intent: intentById(id) });
  const { theme, wish, about, suggested } = memory;
  // Heavy talk goes on until it has turned; other themes end with their last question.
  const goesOn = theme && (theme.id === 'crisis' || theme.turn + 1 < theme.answer.length);
  if (goesOn && !knownAs(text) && suggested.some((reply) => tidy(reply) === text)) return means(theme.id);

  const ranked = rank(text, memory, want.some(saysWhat));
  const [first, second] = ranked as [Ranked, Ranked?];
  // Of a line that is hard to tell one part may be well known: 孙女帮我打字的,[你好].
  const part = first.share < SURE ? text.split(',').find(knownAs) : undefined;
  if (part && part !== text) return { intent: knownAs(part)! };
  const dark = ranked.find(({ intent }) => intent.id === 'crisis')?.share ?? 0;
  if (dark >= MAYBE) return means(dark >= SURELY ? 'crisis' : 'check');
  const clear = first.share >= CLEAR ? first.intent : undefined;
  const terms = [...want, ...bare, ...not, ...any];
  if (first.share < 0.5 && !terms.length && !named && !/\p{sc=Han}/u.test(text)) {
    return means(text.includes('_') ? 'english' : 'noise');
  }

  // A question about "him" is about whom they spoke of.
  const isHelp = clear?.id.startsWith('help');
  if (!isHelp && ((about && named) || ((about || wish) && /^那?[他她]/.test(text)))) {
    const asked = ranked.find(({ intent, share }) => ABOUT.test(intent.id) && share > HINT);
    if (asked) return asked;
  }
  // Once something is looked for, a condition alone changes it.
  const alone = terms.length > 0 && (!terms.some(saysWhat) || not.some(saysWhat)) && !want.some(saysWhat);
  if (wish && terms.length && /^只[看要]/.test(text)) return means('correct');
  const isSum = terms.length > 0 && terms.every(({ group }) => group === 'money');
  if (isSum && !goesOn && wish?.kind === 'people' && !isForMoney(wish)) return means('budget');
  if (wish && alone) {
    const isBare =
      FILLERS.test(without(text, terms)) && !(/^[^有]+吗$/.test(text) && ABOUT.test(clear?.id ?? ''));
    const isStatement = clear?.id.startsWith('about') && !ASKS.test(text);
    if (isBare || !clear || isStatement || isMinor(clear) || REFINED.includes(clear.id))
      return means(clear?.id === 'loosen' ? 'loosen' : 'correct');
  }
  const likely = (id: string) => ranked.some(({ intent, share }) => intent.id === id && share > HINT);
  const person = bare.some(({ group, said }) => group === 'kind' || group === 'role' || TITLE.test(said));
  const wanted = want.some(saysWhat) || person;
  const isSearch =
    clear && (isTheme(clear) || OVERRULED.includes(clear.id) || (!wish && REFINED.includes(clear.id)));
  if (wanted && (clear?.id === 'english' || (clear?.id === 'join' && likely('people') && first.share < SURE)))
    return means('people');
  if (isSearch && wanted && (SEEKS.test(text) || (likely('people') && first.share < SURE)))
    return means('people');
  // Who was asked something answers it.
  if (goesOn && first.share < SURE && !wanted) return means(theme.id);
  if (clear?.id === 'introduce.not') {
    // The last word counts: 算了我自己问,[帮我约他].
    const [last] = rank(text.split(',').at(-1)!, memory, false);
    if (last!.intent.id === 'introduce' && last!.share > SURE) return last!;
  }
  if (clear) {
    const isClose = second && second.share >= CLOSE * first.share && !isMinor(clear);
    return { intent: clear, ...(isClose && { or: second.intent }) };
  }
  // Somebody answers a question with a sum.
  if (goesOn && !wish && isSum) return means(theme.id);

  if (have.some(saysWhat) && !seeks) return means('join');
  if (want.some(saysWhat) || person || (seeks && bare.some(saysWhat))) return means('people');
  // One part may be clear where the whole is not.
  const parts = text
    .split(',')
    .slice(0, 5)
    .flatMap((part) => rank(part, memory, false)[0] ?? []);
  const [clearest] = parts.sort((a, b) => b.share - a.share);
  if (parts.length > 1 && clearest!.share >= 2 * CLEAR) return clearest!;
  if (goesOn) return means(theme.id);
  if (bare.some(saysWhat)) return means('topic');
  return means('else');
}
