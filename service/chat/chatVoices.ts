import type { KMMessage, MessageExt } from '../../src/store/records/message';
import { type BodyType, EMMessageBodyType, KMMessageBodyStatus } from '../../src/store/types/imMessageTypes';
import { kindOf } from '../../src/store/types/messageKinds';
import { type ChatContent, content } from '../content';
import type { Call } from '../route';
import { face, picture } from '../show';
import type { Member, World } from '../world';
import { chats, type Sent, travelling } from './chats';

/** The kinds of messages in the sample chats. */
const TYPES: Record<string, BodyType> = {
  text: EMMessageBodyType.EMMessageBodyTypeText,
  image: EMMessageBodyType.EMMessageBodyTypeImage,
  wechat: EMMessageBodyType.KMMessageBodyTypeWechat,
  phone: EMMessageBodyType.KMMessageBodyTypePhone,
  introduction: EMMessageBodyType.KMMessageBodyTypeIntroduction,
};

type Line = Omit<ChatContent['messages'][number], 'by' | 'gap_minutes'>;

/** Returns a message of a sample person in the form that the socket sends. */
function written(call: Call, by: Member, to: Member, line: Line, id: string, timestamp: number): Sent {
  const { chatId } = chats(call.world);
  const photo = line.photo && picture(call, 'photos', line.photo);
  const ext: MessageExt = {
    ...cardOf(line, by),
    senderNickName: by.name,
    senderAvatar: face(call, by),
    receiverId: chatId(to),
    receiverNickName: to.name,
    receiverAvatar: face(call, to),
  };
  const message = {
    messageId: id,
    to: chatId(to),
    timestamp,
    text: kindOf(TYPES[line.type]).words || line.text,
    ext,
    body: photo ? { type: TYPES.image, imageRemoteUrl: photo, thumbnailRemoteUrl: photo } : undefined,
  };
  return travelling(message as Partial<KMMessage>, id, chatId(by));
}

const CARD_STATES: Record<string, MessageExt['status']> = {
  accepted: KMMessageBodyStatus.KMMessageBodyStatusAccepted,
  refused: KMMessageBodyStatus.KMMessageBodyStatusRefused,
};

function cardOf({ type, state, text }: Line, by: Member): MessageExt {
  if (type === 'introduction') return { type: TYPES.introduction, intr: text };
  if (type !== 'wechat' && type !== 'phone') return {};
  return {
    type: TYPES[type],
    status: CARD_STATES[state ?? ''] ?? KMMessageBodyStatus.KMMessageBodyStatusPending,
    account: type === 'wechat' ? (by.contacts.wechat?.value ?? `km_${by.slug.replace(/-/g, '_')}`) : by.phone,
    isAnswer: false,
  };
}

const spoken = (world: World) => world.table(makeSpoken);
function makeSpoken(_world: World) {
  return new Map<string, number>();
}

/**
 * Returns a sample person's next answer. After the written ones, some people ask for the WeChat id and others
 * send a picture, so that a new member sees both.
 */
function nextLine(world: World, contact: Member, to: Member): Line | undefined {
  const key = `${contact.id}:${to.id}`;
  const met = content.chats.some(
    ({ members }) => members.includes(contact.slug) && members.includes(to.slug),
  );
  // The first answer is a greeting, so it is skipped for members who have chatted before.
  const said = spoken(world).get(key) ?? (met ? 1 : 0);
  spoken(world).set(key, said + 1);
  if (said < contact.replies.length) return { type: 'text', text: contact.replies[said] };
  if (said > contact.replies.length) return undefined;
  const photo = world.projects.find(({ owner }) => owner === contact.slug)?.photos[0];
  return photo && contact.id % 2 === 0 ? { type: 'image', photo } : { type: 'wechat' };
}

/** Answers for a sample person, unless somebody is signed in as that person. */
export function answerFor(call: Call, contact: Member, to: Member) {
  const all = chats(call.world);
  if (all.isPlayed(contact)) return;
  const line = nextLine(call.world, contact, to);
  if (!line) return;
  all.later(() => {
    if (all.isPlayed(contact)) return;
    contact.activeAt = call.world.now();
    // Like the app, never dates an answer before the message that it answers.
    const time = Math.max(Date.now(), all.wroteAt(to, contact) + 1);
    all.deliver(to, written(call, contact, to, line, `m${call.world.newId()}`, time));
  }, all.pace.reply);
}

/** Sends the sample chats to a device on which the member has just signed in. */
export function bringHistory(call: Call, member: Member) {
  content.chats.forEach((talk, index) => {
    if (talk.members.includes(member.slug)) bringTalk(call, member, talk, `sample-${index}`);
  });
}

function bringTalk(call: Call, member: Member, talk: ChatContent, id: string) {
  const { world } = call;
  const received = talk.messages.filter(({ by }) => by !== member.slug);
  const unread = received.slice(received.length - (talk.unread[member.slug] ?? 0));
  const other = world.member(talk.members.find((slug) => slug !== member.slug)!);
  let time = world.hoursAgo(talk.last_hours_ago).getTime();
  for (const [index, line] of [...talk.messages.entries()].reverse()) {
    const by = world.member(line.by);
    const sent = written(call, by, by === member ? other : member, line, `${id}-${index}`, time);
    // A message that failed to be sent exists only on its sender's device.
    if (line.state !== 'failed') chats(world).deliver(member, { ...sent, isRead: !unread.includes(line) });
    time -= line.gap_minutes * 60_000;
  }
}
