import { askedIn, descriptionIn } from './asked';
import type { Found, Wish } from './find';
import { guess } from './learn';
import { learned } from './learned';
import { isKnownWord, read, tidy } from './words';

// Finds demands beyond the skill that the search has understood. The people found may not meet them.

/** Experience that the member demands: 做过[跨境合规]的律师. */
const DONE = /(?:做过|带过|跑过|干过|开过|搞过)([^,的吗啊呀呢]{3,10})/g;

/** Repairs are a demand of their own: people who use a machine can't always repair it. */
const REPAIRS = /修(?!改|图|片|身)[^,的]{2,5}/;

/** In longer lines, most words tell a story and aren't demands. */
const BRIEF = 15;
/** A demand after a verb such as "can" or "knows": 会[双语]的主持人, 懂[造价]的. */
const NAMED =
  /^[^,]{0,2}?(?:会|懂|教|养过?|种|说|弹|吹|做|搞|开)+(?:做|写|说|修)?(\p{sc=Han}{2,5}?)(?=的|,|$)/u;
/** Phrases that name no subject. */
const VAGUE =
  /[我你他她咱谁吗吧呢了得]|东西|机器|做人|说话|办事|聊|愿意|看看|一起|帮忙|专门|给|过$|^[会懂能做搞]/;

/** From this share on, a subject counts as another word for a skill. */
const SURE = 0.6;

const pairsOf = (text: string) => Array.from(text.slice(1), (sign, at) => text[at] + sign);

/** Returns the demands of a short line, also those right before a skill: [小红书]投放的. */
function subjectsIn(text: string): string[] {
  if (text.length > BRIEF) return [];
  const asked = askedIn(text);
  return (asked.length ? asked : [descriptionIn(text) ?? '']).flatMap((part) => {
    const { want, bare } = read(part);
    const [skill] = [...want, ...bare].filter(({ group }) => group === 'tag');
    const before = skill ? part.slice(0, part.indexOf(skill.said)) : '';
    const named = [NAMED.exec(part)?.[1] ?? '', /^\p{sc=Han}{2,4}$/u.test(before) ? before : ''];
    return named.filter((subject) => subject && !VAGUE.test(subject));
  });
}

/** Returns a demand beyond the skill that none of the results mentions. */
export function unmetDemand(line: string, { want }: Wish, found: Found[]): string | undefined {
  const text = tidy(line);
  const skill = want.flatMap(({ said, value, tags = [] }) => [said, value, ...tags]);
  const written = `${skill.join(' ')} ${found.map(({ thing }) => thing.text).join(' ')}`.toLowerCase();
  const isMet = (demand: string) =>
    isKnownWord(demand) || pairsOf(demand).some((pair) => written.includes(pair));
  const isSkill = (subject: string) => {
    const [first] = guess(learned().skills, subject);
    return first!.share > SURE && skill.includes(first!.meaning);
  };
  const repair = REPAIRS.exec(askedIn(text).join())?.[0];
  if (repair && !written.includes('修')) return repair;
  const done = Array.from(text.matchAll(DONE), ([, one]) => one!);
  return done.find((one) => !isMet(one)) ?? subjectsIn(text).find((one) => !isMet(one) && !isSkill(one));
}
