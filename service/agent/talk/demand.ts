import { askedIn } from './asked';
import type { Found, Wish } from './find';
import { guess } from './learn';
import { learned } from './learned';
import { isKnownWord, read, tidy, without } from './words';

// Finds demands beyond the skill that the search has understood. The people found may not meet them.

/** Experience that the member demands: 做过[跨境合规]的律师. */
const DONE = /(?:做过|带过|跑过|干过|开过|搞过)([^,的吗啊呀呢]{3,10})/g;

/** Whoever uses something can't always repair it. */
const REPAIRS = /修(?!改|图|片|身)[^,的]{2,5}/;

/** Says how somebody does it, or who they are, but names no subject. */
const PLAIN =
  /^(我|们|想|要|有|个|位|一|两|几|专门?|会|能|懂|做|搞|干|弄|教|写|拍|修|开|办|管|带|跑|给|帮|替|把|用|看|过|在|是|很|最|比较|真正?|那种|这种)+|(过|好|了|得好|得来|一点|那种|这种|老?师傅|老师|老板娘?|前辈|朋友|高手|大夫|教练|先生|公司|团队|工厂|厂家?|人|师|家|队|方面|行业|这行)+$/g;
const LONGEST = 6;

/** From this share on, a subject counts as another word for a skill. */
const SURE = 0.6;

const pairsOf = (text: string) => Array.from(text.slice(1), (sign, at) => text[at] + sign);

/** Returns the subjects that the line asks for, without the conditions that the search already has. */
function subjectsIn(line: string): string[] {
  return askedIn(line).flatMap((part) => {
    const { want, bare, have, not, any } = read(part);
    const rest = without(part, [...want, ...bare, ...have, ...not, ...any]);
    return rest.split(/[的和又跟]/).flatMap((piece) => {
      const subject = piece.replace(PLAIN, '');
      const isName = /^\p{sc=Han}+$/u.test(subject) && subject.length > 1 && subject.length <= LONGEST;
      return isName && part.includes(subject) ? [subject] : [];
    });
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
