import { DAY } from '../../src/shell/commonUtils/dates';
import { ASSISTANT_LIMITS as LIMITS } from '../../src/store/assistantLimits';
import type { AssistantTaskRow } from '../../src/store/records/assistant';
import type { AttachmentRow } from '../../src/store/records/attachment';
import { reasonsFor } from '../agent/reasons';
import { isUrgent } from '../agent/talk/care';
import { isFirst } from '../agent/talk/course';
import { saysWhat, type Wish } from '../agent/talk/find';
import { type Heard, hear } from '../agent/talk/hear';
import type { Talk } from '../agent/talk/memory';
import { choose, type Values } from '../agent/talk/say';
import { answer, valuesFor } from '../agent/talk/talk';
import { inWords } from '../agent/talk/values';
import type { Term } from '../agent/talk/words';
import { weekday } from '../show';
import type { Member, World } from '../world';
import { type Circle, circles, peopleFor } from './circles';
import { desk, type Message } from './desks';
import { type Draft, draftFrom, projectOf } from './drafts';
import { type Moment, texts } from './texts';

function kindOf({ content_type: type, name }: AttachmentRow): string {
  if (type.startsWith('image/')) return 'photo';
  if (type === 'application/pdf') return 'pdf';
  return name.endsWith('.pptx') ? 'slides' : 'doc';
}

/** Returns an answer to the attached files. It only depends on their names and types, not on their contents. */
function onFiles({ memory }: Talk, files: AttachmentRow[]): string {
  const [file] = files as [AttachmentRow];
  const kinds = new Set(files.map(kindOf));
  const kind =
    files.length === 1 ? kindOf(file) : kinds.size === 1 && kinds.has('photo') ? 'photos' : 'mixed';
  const name = file.name.replace(/\.\w+$/, '');
  const ways = texts.files.filter((one) => one.kind === kind);
  const known = ways.find((one) => one.name.some((word) => name.includes(word)));
  const { say } = known ?? ways.find((one) => !one.name.length)!;
  const named = kind === 'photo' && name === 'image' ? undefined : file.name;
  // Texts that mention the file's name are preferred.
  const calling = say.filter((text) => text.includes('{file}'));
  const best = named && calling.length ? calling : say;
  const said = choose(memory, best, (text) => text, { file: named, count: files.length })?.text;
  if (said) return said;
  return named ? `《${named}》收到了。` : '收到了。';
}

const flow = ({ memory }: Talk, moment: Moment, values: Values) =>
  choose(memory, texts.flow.find((one) => one.moment === moment)!.say, (text) => text, values)?.text ?? '';

/** Words of the suggested replies. */
const FITTING = /谁(比较)?合适/;
const OTHERS = /有谁|(还有|换).*(别人|别的人|其他人|一[个位]|谁)/;
const CHANGE = /改.*(草稿|公告)/;

/** Names the best person who wasn't named before. The member can invite them in the circle. */
function introduce(talk: Talk, wish?: Wish): Said {
  const { shown } = talk.memory;
  const all = peopleFor(talk.world, talk.me, wish);
  const found = all.filter(({ thing }) => !shown.has(`circle ${thing.id}`));
  const [best] = found;
  if (!best) {
    const drop = inWords(wish?.want.filter((term) => !saysWhat(term)).slice(0, 1) ?? []);
    return {
      text: flow(talk, all.length ? '没有别人' : '没找到', { drop }),
      replies: ['改一下草稿', '帮我找合伙人'],
    };
  }
  shown.set(`circle ${best.thing.id}`, best);
  talk.memory.about = best.thing.owner;
  const { name, city, fact } = best.thing;
  const count = found.length > 1 && found.length < 10 ? found.length : undefined;
  return {
    text: flow(talk, '找到人', { name, city, fact, count, reason: reasonsFor(talk, best)[0] }),
    replies: ['还有别人吗', '邀请', '改一下草稿'],
  };
}

/** Returns one of the assistant's own answers to a line with this meaning. */
const said = ({ memory }: Talk, id: string, values: Values, line: string) =>
  choose(memory, texts.talk.find((one) => one.id === id)?.say ?? [], (text) => text, values, line)?.text;

interface Said {
  text: string;
  replies: string[];
  result?: AssistantTaskRow['result'];
}

/** Returns the member's circle that the draft is about. */
function circleOf({ world, me }: Talk, { kind, about, subject }: Draft): Circle | undefined {
  const open = circles(world).all.filter(
    (one) => one.owner === me && one.kind === kind && one.status !== 'closed',
  );
  const isDraft = (one: Circle) => one.status === 'draft' && one.about === about;
  // A draft for the same role is replaced by the new wording.
  return open.findLast((one) => one.subject !== undefined && one.subject === subject) ?? open.find(isDraft);
}

/** Adds what the line says to an existing circle. */
function renewed(circle: Circle, { refines, ...fresh }: Draft): Omit<Draft, 'refines'> {
  const isDraft = circle.status === 'draft';
  if (isDraft && !refines) return fresh;
  const { title, wish } = circle;
  const isGone = ({ said }: Term) => refines && !fresh.wish?.want.some((term) => term.said === said);
  const gone = wish?.want.filter(isGone) ?? [];
  const kept = circle.conditions.filter((one) => !gone.some(({ said }) => one.toLowerCase().includes(said)));
  const conditions = [...new Set([...fresh.conditions, ...kept])].slice(0, LIMITS.conditions);
  // The owner may have changed the texts of a published circle. A line such as 换一批 says nothing about the search.
  const adds = isDraft && (fresh.conditions.length > 0 || gone.length > 0);
  const description = [circle.description, ...(adds ? [fresh.description] : [])].join('\n');
  return { ...fresh, title, description: description.slice(0, LIMITS.circle.description), conditions };
}

/** Makes a draft or updates it. For a circle that is already visible to others, it only proposes the changes. */
function offerCircle(talk: Talk, fresh: Draft): Said {
  const { world, me } = talk;
  const known = circleOf(talk, fresh);
  const { refines: _, ...made } = fresh;
  const draft = known ? renewed(known, fresh) : made;
  const { title } = draft;
  if (!known || known.status === 'draft') {
    if (known) Object.assign(known, draft, { version: known.version + 1 });
    else circles(world).add(me, draft);
    return {
      text: flow(talk, '起草好了', { kind: draft.kind === 'offer' ? '提供' : '需要', title }),
      replies: ['看看谁合适', '改一下草稿', '先不发'],
    };
  }
  known.wish = draft.wish;
  const { description, conditions } = draft;
  const isNew = String(conditions) !== String(known.conditions);
  return {
    text: flow(talk, isNew ? '有更新' : '没有变', { title }),
    replies: ['看看谁合适'],
    result: isNew ? { proposals: [{ circle_id: known.id, title, description, conditions }] } : {},
  };
}

/** Names somebody who fits the last search, or else the newest circle. */
function nameSomebody(talk: Talk): Said {
  const { world, me, memory } = talk;
  const circle = circles(world).all.findLast(({ owner, status }) => owner === me && status !== 'closed');
  const isAsked = memory.wish?.kind === 'people' && memory.wish.want.some(saysWhat);
  if (!isAsked && !circle) return { text: said(talk, 'memory_empty', {}, '') ?? '', replies: texts.replies };
  // Keeps the circle's wish, so that "somebody else?" continues this search.
  if (!isAsked) memory.wish = circle?.wish;
  return introduce(talk, memory.wish);
}

/** Answers in the assistant's own words, or else in the host's without his formatting. */
function converse(talk: Talk, heard: Heard, line: string): Said {
  const { intent, search } = heard;
  const own = search ? undefined : said(talk, intent.id, valuesFor(talk, heard), line);
  const isGrave = intent.id.startsWith('crisis');
  const { text, replies } = own ? { text: own, replies: isGrave ? [] : texts.replies } : answer(talk, heard);
  return { text: text.replaceAll('**', ''), replies };
}

function respond(talk: Talk, line: string, hasFiles: boolean): Said {
  const { memory } = talk;
  const urgent = isUrgent(line, memory) ? hear(talk, line) : undefined;
  // The member may have ended the danger with an ordinary request, which is answered below.
  if (urgent && (isFirst(urgent.intent.id) || /^(hotline|hard)/.test(urgent.intent.id)))
    return converse(talk, urgent, line);
  const help = texts.help.find(
    ({ words }) => new RegExp(words, 'i').test(line) && !/^(先不|不发)/.test(line),
  );
  const helpful = help && choose(memory, help.say, (text) => text, {}, line);
  if (helpful) return { text: helpful.text, replies: help.replies ?? texts.replies };
  const before = memory.wish?.want ?? [];
  // After the question whom the member looks for, a skill alone is an answer: 会做饭的.
  const asked = memory.asked && /^(会|懂|能)/.test(line) ? `找个${line}` : line;
  // Here everybody who is sought is called a partner, so the word says nothing about the skill.
  const heard = urgent ?? hear(talk, asked.replaceAll('的合伙人', '的人'));
  const { intent, reading, search } = heard;
  if (search && search.wish.kind !== 'people') {
    // A time condition was meant for a partner. It doesn't apply to projects or events unless the line repeats it.
    search.wish.want = search.wish.want.filter(({ group, said }) => group !== 'time' || line.includes(said));
  }
  const isAboutPeople = !memory.wish || memory.wish.kind === 'people';
  const asksWho = FITTING.test(line) || (isAboutPeople && OTHERS.test(line));
  if (asksWho && !reading.want.some(saysWhat)) return nameSomebody(talk);
  if (CHANGE.test(line) && !reading.want.length && !reading.bare.length) {
    return { text: flow(talk, '还差一句', {}), replies: ['在同一个城市', '远程也行', '先不发'] };
  }
  const draft = draftFrom(talk, { ...heard, line: asked }, before);
  if (draft) return offerCircle(talk, draft);
  // The text next to a file may only refer to the file, so it needs no answer of its own.
  if (hasFiles && intent.id === 'else') return { text: '', replies: texts.replies };
  return converse(talk, heard, line);
}

/** Replies to a message in the conversation with the assistant. Returns the result of the task. */
export function reply(world: World, me: Member, { body, attachments }: Message): AssistantTaskRow['result'] {
  const { memory, say } = desk(world, me);
  const talk: Talk = { world, me, voice: 'day', memory };
  const onFile = attachments.length ? onFiles(talk, attachments) : '';
  const said = body.trim()
    ? respond(talk, body, onFile !== '')
    : { text: '', replies: ['帮我找合伙人', '先不发'] };
  say([onFile, said.text].filter(Boolean).join('\n'), said.replies.slice(0, 4));
  return said.result ?? {};
}

const SITUATIONS: [RegExp, string][] = [
  [/时间|见面|见一面|约|几点/, '约时间'],
  [/谢/, '道谢'],
  [/退出|离开/, '退出'],
  [/分工|谁来/, '分工'],
  [/钱|股份|条件|分成/, '谈条件'],
  [/不同意|反对|不对/, '不同意'],
];

const valuesIn = (world: World, me: Member, { members }: Circle): Values => ({
  name: members.find((one) => one !== me)?.name ?? me.name,
  city: me.city,
  place: me.city,
  project: projectOf(world, me),
  day: weekday(new Date(world.now().getTime() + 2 * DAY)),
});

/** Writes a message for the member to send. `instruction` is what the member has typed so far. */
export function compose(world: World, me: Member, circle: Circle, instruction: string): string {
  const { memory } = desk(world, me);
  const isFirst = !circle.messages.some(({ by }) => by === me);
  const opening = circle.owner === me ? '发起人开场' : '新成员介绍';
  const situation =
    SITUATIONS.find(([words]) => words.test(instruction))?.[1] ?? (isFirst ? opening : '问进展');
  const { say } = texts.compose.find((one) => one.situation === situation)!;
  const values = { ...valuesIn(world, me, circle), ...(situation === opening && { name: me.name }) };
  return choose(memory, say, (text) => text, values, instruction)!.text;
}

/** Suggests a reply to a message. */
export function suggest(world: World, me: Member, circle: Circle, message: string): string {
  const { memory } = desk(world, me);
  const known = texts.suggest.find(({ words }) => words.some((word) => message.includes(word)));
  const { say } = known ?? texts.suggest.at(-1)!;
  return choose(memory, say, (text) => text, valuesIn(world, me, circle), message)!.text;
}
