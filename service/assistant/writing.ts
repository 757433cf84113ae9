import { ASSISTANT_LIMITS as LIMITS } from '../../src/store/assistantLimits';
import type { AssistantTaskRow } from '../../src/store/records/assistant';
import type { AttachmentRow } from '../../src/store/records/attachment';
import { saysWhat, type Wish } from '../agent/talk/find';
import type { Talk } from '../agent/talk/memory';
import { reasonFor } from '../agent/talk/results';
import { choose, type Values } from '../agent/talk/say';
import { answer, hear, valuesFor } from '../agent/talk/talk';
import { inWords } from '../agent/talk/values';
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

/** What the assistant says to files: it reads their names and kinds, not what is in them. */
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
  // A file that has a name is called by it.
  const calling = say.filter((text) => text.includes('{file}'));
  const best = named && calling.length ? calling : say;
  const said = choose(memory, best, (text) => text, { file: named, count: files.length })?.text;
  if (said) return said;
  return named ? `《${named}》收到了。` : '收到了。';
}

const flow = ({ memory }: Talk, moment: Moment, values: Values) =>
  choose(memory, texts.flow.find((one) => one.moment === moment)!.say, (text) => text, values)?.text ?? '';

/** What the suggested replies ask for. */
const FITTING = /谁(比较)?合适/;
const OTHERS = /有谁|(还有|换).*(别人|别的人|其他人|一[个位]|谁)/;
const CHANGE = /改.*(草稿|公告)/;

/** Names the best person for the wish who wasn't named before; the invitation follows in the circle. */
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
    text: flow(talk, '找到人', { name, city, fact, count, reason: reasonFor(talk, best) }),
    replies: ['还有别人吗', '邀请', '改一下草稿'],
  };
}

/** One of the ways to answer a line of this meaning. */
const said = ({ memory }: Talk, id: string, values: Values, line: string) =>
  choose(memory, texts.talk.find((one) => one.id === id)?.say ?? [], (text) => text, values, line)?.text;

interface Said {
  text: string;
  replies: string[];
  result?: AssistantTaskRow['result'];
}

/** In a circle that is there already, only what was asked for changes; its other words are the owner's. */
function renewed({ title, description, conditions, wish }: Circle, draft: Draft): Draft {
  const before = inWords(wish?.want ?? []);
  const others = conditions.filter((one) => one !== before && !draft.asked.includes(one));
  const all = [...draft.asked, ...others].slice(0, LIMITS.conditions);
  return { ...draft, title, description, conditions: all };
}

/** Drafts a circle or writes its draft anew; for one that others can see it proposes what has changed. */
function offerCircle(talk: Talk, fresh: Draft): Said {
  const { world, me } = talk;
  const known = circles(world).all.find(
    ({ owner, kind, about, status }) =>
      owner === me &&
      kind === fresh.kind &&
      about === fresh.about &&
      (status === 'draft' || (status !== 'closed' && about !== '*')),
  );
  // Without a trade of its own, it may be about somebody else altogether.
  const { asked: _, ...draft } = known && fresh.about !== '*' ? renewed(known, fresh) : fresh;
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

/** Somebody for what was asked for last, else for the newest circle. */
function nameSomebody(talk: Talk): Said {
  const { world, me, memory } = talk;
  const circle = circles(world).all.findLast(({ owner, status }) => owner === me && status !== 'closed');
  const isAsked = memory.wish?.kind === 'people' && memory.wish.want.some(saysWhat);
  if (!isAsked && !circle) return { text: said(talk, 'memory_empty', {}, '') ?? '', replies: texts.replies };
  // The next question for somebody else is about the same.
  if (!isAsked) memory.wish = circle?.wish;
  return introduce(talk, memory.wish);
}

function respond(talk: Talk, line: string, hasFiles: boolean): Said {
  const { memory } = talk;
  const help = texts.help.find(
    ({ words }) => new RegExp(words, 'i').test(line) && !/^(先不|不发)/.test(line),
  );
  const helpful = help && choose(memory, help.say, (text) => text, {}, line);
  if (helpful) return { text: helpful.text, replies: help.replies ?? texts.replies };
  const before = memory.wish?.want ?? [];
  // The answer to the question whom they look for: 会做饭的.
  const asked = memory.asked && /^(会|懂|能)/.test(line) ? `找个${line}` : line;
  // Everybody who is sought here is a partner, so the word tells nothing of what they can do.
  const heard = hear(talk, asked.replaceAll('的合伙人', '的人'));
  const { intent, reading, search } = heard;
  if (search && search.wish.kind !== 'people') {
    // How much time a partner should have says nothing of a project or an evening.
    search.wish.want = search.wish.want.filter(({ group, said }) => group !== 'time' || line.includes(said));
  }
  const isAboutPeople = !memory.wish || memory.wish.kind === 'people';
  const asksWho = FITTING.test(line) || (isAboutPeople && OTHERS.test(line));
  if (asksWho && !reading.want.some(saysWhat)) return nameSomebody(talk);
  if (CHANGE.test(line) && !reading.want.length && !reading.bare.length) {
    return { text: flow(talk, '还差一句', {}), replies: ['在同一个城市', '远程也行', '先不发'] };
  }
  const draft = draftFrom(talk, heard, before);
  if (draft) return offerCircle(talk, draft);
  // The words beside a file may only point at it.
  if (hasFiles && intent.id === 'else') return { text: '', replies: texts.replies };
  const own = search ? undefined : said(talk, intent.id, valuesFor(talk, heard), line);
  // What only the host knows to say is said as plain text here.
  const isGrave = intent.id.startsWith('crisis');
  const { text, replies } = own ? { text: own, replies: isGrave ? [] : texts.replies } : answer(talk, heard);
  return { text: text.replaceAll('**', ''), replies };
}

/** Replies to a message in the talk with the assistant. Returns the result of the task. */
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
  day: weekday(new Date(world.now().getTime() + 2 * 24 * 3_600_000)),
});

/** A message for the member to send, after what they have begun to write. */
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

/** A reply to somebody's message. */
export function suggest(world: World, me: Member, circle: Circle, message: string): string {
  const { memory } = desk(world, me);
  const known = texts.suggest.find(({ words }) => words.some((word) => message.includes(word)));
  const { say } = known ?? texts.suggest.at(-1)!;
  return choose(memory, say, (text) => text, valuesIn(world, me, circle), message)!.text;
}
