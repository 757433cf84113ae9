// Finds the part of a line that says whom or what the member is looking for. The rest tells a story, or only says
// that the member is looking for something.

/** The request comes after such words: 我开面包店,[想找个]会拍东西的. */
const SEEKS =
  /想找个?|要找个?|在找|找个|找一?[位个]|找|缺个?|差个?|求个?|招个?|[来要拉蹲]个|请(个人?|一?位|人)(?!假)|有(?=[^,]{0,8}(人|大夫|老?师傅|老师|专家|前辈|内行|熟人|这一?[行块]的)(吗|没有?|不)$)|认识|有没有|有木有|有没得|(谁|哪个|哪位)([会能懂]|比较|最)?|需要|得有个|想要|[要得][会懂]/;

/** Returns the line from the first such word on, or an empty text. */
export const afterSeeking = (text: string) => text.slice(SEEKS.exec(text)?.index ?? text.length);

/** A skill that the member lacks comes before such words, or in the part before: 儿子说网上能卖,我[不会弄]. */
const LACKS = /不会|不懂|弄不|搞不/;

/**
 * Words that name no subject. They only say that somebody is good, known, or does what was just mentioned:
 * 搞货运的有没有[认识的].
 */
const EMPTY =
  /(有没有|有没得|有木有|你?这[儿里边]|你|们)?(能问|能带|认识|相熟|熟悉|熟|专业|靠谱|靠得住|合适|懂行|在行|拿手|内行|明白|厉害|便宜|推荐)一?点?的?(朋友|人|吗|没有?|不|几个)*|专门(?=管这)|(懂|做|干|搞|会|管)?这(个?方面|一?块儿?|一?行|种活儿?|类|事儿?|个)(的|上)?(人|老?师傅|老师|朋友|大夫|专家|吗|没有?)*|[写做弄搞修干办]得?[来了好过](?=,|$)|(有没有?|在不在|在吗|有吗|有没得|的人[吗不]?|^人[吗不]?|谁|哪个|哪位|帮忙|办过|做过|干过|弄过|带带路|带带我|一下|的事)(?=,|$)|^(我|想|就|那|帮我|给我|一个|一位|个|位|点)+/g;

/** Forms of address that say nothing about the work: 教急救的[老师]. */
const PERSON_END =
  /(?<=[^,]{2}的)(老?师[傅父]|老师|老板娘?|公司老板|前辈|大?学生|大[哥姐]|阿姨|姐姐|老?先生|朋友|公司|厂家?|工厂)(?=,|$)|^(老师|师傅|前辈)(可以|能)?(请教|问问?|带|教|学)(一下|的)?$/g;

/** Removes the words that say nothing about the subject. */
export function subjectOf(part: string): string {
  const subject = part.replace(EMPTY, '').replace(PERSON_END, '');
  return subject.replace(/[的,吗吧呢]/g, '') ? subject : '';
}

/** A request of at most this length names only the skill: 谁会[酿酒]. */
const BRIEF = 5;

/** Returns what each part of a line asks for. In Chinese, the subject often comes before the question: [跑冷链的]有没有. */
export const askedIn = (text: string): string[] =>
  text.split(',').flatMap((part, index, parts) => {
    if (isDescription(part)) return [subjectOf(part)];
    const before = parts[index - 1] ?? '';
    const mark = SEEKS.exec(part);
    if (mark) {
      const { 0: word, index: at } = mark;
      const subjects = [part.slice(at + word.length), part.slice(0, at), before].map(subjectOf);
      return subjects.filter(Boolean).slice(0, 1);
    }
    return LACKS.test(part) ? [part.length > BRIEF ? part : `${before}${part}`] : [];
  });

const VERB =
  '(?:会|能|懂|擅长|愿意|肯|专门?|做|搞|开|教|写|画|拍|修|打|跑|办|管|带|干|养|种|卖|给|帮|替|看|改|调|炒|投|选|挑|把|认得|熟|弄|设计|剪|录|唱|跳|翻译|配|装|焊|缝|织|绣|酿|烤|编|算|讲|陪|治|送|拉|收|定|租|改装|伺候|照顾|护理|让|吹|弹|刻|驯|编|见|出|组织)过?';
const PERSON =
  '(?:人|朋友|老?师[傅父]|老师|教练|医生|大夫|(?:公司|店|厂)?老板娘?|前辈|向导|导游|司机|主播|模特|保姆|月嫂|裁缝|代理|妈妈|老?[高好老能]手|老把式|行家|专家|达人|大[哥姐叔神牛]|阿姨|姑娘|小伙子?|兄弟|姐妹|老人家|老?先生|同学|大?学生|研究生|[艺匠]人|律师|会计|编辑|作者|创业者|校长|店长|经理|团队|队伍?|班子|厂家?|工厂|公司|工作室|商家|同行|助理|翻译|志愿者|顾问|[^的,]{0,4}[师员手人队长导])';
const ASKS = '(?:在?有?(?:吗|没有?|没得|不)|有没有|有木有|在不在)?';
/** Describes somebody by their work: 会改衣服打版的, 给猫看病的大夫, 做模具的师傅有吗. */
const DOES = new RegExp(
  `^(?:能|会|愿意)?(?:[帮替跟陪]我[爸妈家]?)?${VERB}[^,我你他她这那咱]{1,14}的${PERSON}?${ASKS}$`,
);
/** Describes somebody, or something else: [夜里能]给狗看急诊的. */
const MAY_DO = new RegExp(`^[^,我你他她这那咱了的真挺太够很]{3,18}的${PERSON}?${ASKS}$`);
/** Phrases of the same form that describe nobody: questions, stories and promises. */
const OTHERWISE = /^.个|什么|啥|怎么|咋|哪|多少|第[一二三]|[好对行]的$|一起的|会(好|有|努力|成)|了/;

/** What somebody is to do for the member still describes them: [帮我]砍房租的. */
const withoutMe = (part: string) => part.replace(/(?<=[帮替跟陪])我们?/, '');

const isDescription = (part: string) => DOES.test(withoutMe(part)) && !OTHERWISE.test(part);

/**
 * Further demands that may follow the description. Any other part means that the members describe themselves:
 * 跑网约车的,[想多挣一份钱].
 */
const DEMAND =
  /^(不要|别|最好|优先|要|得|价|预算|钱|急|今|明|后天|周|越|能|会|便宜|靠谱|有|懂|在|离|[一二两三四五六七八九十几百\d]+[千万百块])|(就行|也行|都行|以内|最好|优先|那种|用|左右|起步|收|要|[也都][接做收可能][^,]*)$/;

/**
 * Whether the line only describes somebody by their work. It is then a search, even without a word such as "find".
 */
export const describesSomebody = (text: string) =>
  isDescription(text.split(',')[0]!) && onlyDemands(text.split(',').slice(1));

const onlyDemands = (parts: string[]) =>
  parts.every((part) => DEMAND.test(part) && !/我|想|团队|项目/.test(part));

/** Returns the part of the line that describes somebody, provided that it names a skill. */
export function descriptionIn(text: string): string | undefined {
  const [first, ...others] = text.split(',') as [string, ...string[]];
  return MAY_DO.test(withoutMe(first)) && !OTHERWISE.test(first) && onlyDemands(others) ? first : undefined;
}

/** A word of searching, followed by a description: 找个写文章的, 请一位教游泳的老师. */
const SOUGHT = /(?:找|请|缺|招|求|介绍|认识)(?:一?[个位]|几个)([^,]+)/;

/** Whether the line asks for somebody whom it describes by their work. */
export const seeksDescribed = (text: string) => isDescription(SOUGHT.exec(text)?.[1] ?? '');

const SEEKING =
  /找(?!不到|我|茬)|缺(?!货|钱|觉)|招(?!不|牌|生|了)|求(?!婚)|[差少][个一]|有没有|有木有|有没得|谁|哪[位个家]|认识|介绍|推荐|引[见荐]|[来要蹲拉叫喊请寻雇派][个位一两几](?!假)|需要|想要|想[跟和]|请教|拜访|帮[忙我]|救|带我|求带|有[^,]*吗|[吗不没]$|那种$|呢(?=,|$)|不会|不懂|[弄搞]不|没一?[个人][会懂]|得[会懂有]|要[会懂]|[a-z]{3}/;
/** A line of at most this length tells no story: 技术合伙人. */
const NAME = 8;

/** Whether a line may look for somebody. */
export const maySeek = (text: string) =>
  text.length <= NAME || SEEKING.test(text) || isDescription(text.split(',')[0]!);

/** Whether the line only tells what has happened: 货卖不动,老板又压价. */
export const tellsStory = (text: string) => !maySeek(text) && /[了没我都不只]/.test(text);
