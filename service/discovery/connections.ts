/*
 * Answers the requests about a member's friends, speed contacts and notices. Sent and received
 * contacts are two filtered views of one table per world, which is kept newest first; `introduce`
 * adds to its front and `answerIntroduction` changes the status in place. Reading received
 * contacts or notices goes through `readPage`, which also marks the rows of that page as seen, so
 * the counts from `status` fall as the member reads. Accepting a contact makes the two members
 * friends in `relations`, which the friend lists read.
 */
import type {
  ConnectionStatus,
  ContactInfoRecord,
  FriendRequestRecord,
  IntroductionRecord,
  NotificationRecord,
  SentIntroductionBody,
  SystemNotificationRecord,
} from '../../src/store/records/connection';
import type { ListBody, ResponseBody } from '../../src/store/request';
import { content } from '../content';
import { notices, notify } from '../notices';
import { relations } from '../relations';
import { type Call, orNotFound, paged, Refusal, type Routes, withBody } from '../route';
import { form, list, number } from '../shapes';
import { ago, face, summary, userRow } from '../show';
import { allowed, use } from '../uses';
import { latestFirst, type Member, type World } from '../world';

/** A speed contact. */
interface Introduction {
  id: number;
  from: Member;
  to: Member;
  text: string;
  at: Date;
  status: IntroductionRecord['status'];
  /** True if the receiver had blocked the sender. Only the sender sees it then. */
  lost?: boolean;
}

/**
 * Ids follow the order in the content, not the time, because they are given before sorting. A
 * contact from 5 hours ago starts as pending, one from 30 hours ago as already viewed. The sort
 * matters: later contacts are put at the front without sorting again.
 */
function sampleIntroductions(world: World): Introduction[] {
  const sample = content.service.introductions as {
    from: string;
    to: string;
    text: string;
    hours_ago: number;
  }[];
  return sample
    .map(
      ({ from, to, text, hours_ago }, index): Introduction => ({
        id: 98001 + index,
        from: world.member(from),
        to: world.member(to),
        text,
        at: world.hoursAgo(hours_ago),
        status: hours_ago < 24 ? 'pending' : 'viewed',
      }),
    )
    .sort(latestFirst(({ at }) => at));
}

/** The newest first. */
const introductions = (world: World) => world.table(sampleIntroductions);

/**
 * Everything on the receiver's side goes through this filter: the list, the count in `status` and
 * the lookup for an answer. A lost contact therefore can't be accepted or rejected by its id
 * either.
 */
const received = (world: World, member: Member) =>
  introductions(world).filter((one) => one.to === member && !one.lost);

/** Templates that members have saved for their next speed contact. */
const ownTemplates = () => new Map<Member, string[]>();

/**
 * The summary of the other member is spread first, so that `id` and the fields after it are those
 * of the contact.
 */
const sentRow = (call: Call, { id, to, text, at, status }: Introduction): IntroductionRecord => ({
  ...summary(call, to),
  id,
  content: text,
  created_at: ago(call.world, at),
  status,
  receiver_id: to.id,
  receiver_number: to.number,
  is_friend: relations(call.world).areFriends(call.member(), to),
});

const receivedRow = (call: Call, { id, from, text, at, status }: Introduction): IntroductionRecord => ({
  ...summary(call, from),
  id,
  content: text,
  created_at: ago(call.world, at),
  status,
  sender_id: from.id,
  can_add_friend:
    !relations(call.world).areFriends(call.member(), from) && allowed(call.world, call.member(), 'friends'),
});

function contactInfo(call: Call): ResponseBody<ContactInfoRecord> {
  const { world, query } = call;
  const me = call.member();
  const receiver = orNotFound(
    query.user_id ? world.memberById(query.user_id) : world.memberByNumber(query.number),
    '会员',
  );
  // Lost contacts are included here, so the sender gets no hint of having been blocked.
  const sent = introductions(world).filter((one) => one.from === me && one.to === receiver);
  return {
    data: {
      user: { ...userRow(call, receiver), slogan: receiver.bio },
      sender: { name: me.name, avatar: face(call, me) },
      // The app begins with the first one. A text of the member's own may address somebody else by name.
      templates: [...content.service.introduction_templates, ...(world.table(ownTemplates).get(me) ?? [])],
      alert_preferences: (content.service.alert_channels as { text: string; on: boolean }[]).map(
        ({ text, on }) => ({ content: text, status: on }),
      ),
      total_sent_introductions: sent.length,
      sent_introductions: sent.map((one) => sentRow(call, one)),
    },
  };
}

/**
 * Sends a speed contact and can save its text as a template. The checks on receiver and text come
 * before `once`, so a refused request uses up nothing and leaves no entry.
 */
function introduce(call: Call): SentIntroductionBody {
  const { world, query, once } = call;
  const me = call.member();
  const to = orNotFound(world.memberById(query.receiver_id), '会员');
  const text = call.written('content');
  if (!text.trim()) throw new Refusal(422, { error: '发送内容不能为空' });
  if (to === me) throw new Refusal(422, { error: '不能联系自己' });
  const introduction = once(() => {
    // Comes before the entry is built: if this throws, there is neither a contact nor a notice.
    // The block is looked up at this moment too and stored in `lost`, so lifting it later doesn't
    // deliver the contact.
    use(world, me, 'introductions');
    const introduction: Introduction = {
      id: world.newId(),
      from: me,
      to,
      text,
      at: world.now(),
      status: 'pending',
      lost: relations(world).blocks.has(to, me),
    };
    introductions(world).unshift(introduction);
    notify(world, me, to, '给你发来一条极速联系', { check_introductions: true });
    return introduction;
  });
  // Set outside `once`, so that the latest text also applies if `once` hands back a contact that
  // was created before.
  introduction.text = text;
  if (query.as_template) {
    const templates = world.table(ownTemplates);
    const all = [...(templates.get(me) ?? []), ...content.service.introduction_templates];
    // Saves a text only if it is neither a standard template nor one of the member's own. With [A]
    // saved, sending B gives [B, A], and sending A again changes nothing.
    if (!all.includes(text)) templates.set(me, [text, ...(templates.get(me) ?? [])]);
  }
  return { data: { receiver_number: to.number }, add_to_im: true };
}

/**
 * Looks only among the contacts that `me` has received, so the id of somebody else's contact is
 * not found, nor is an id that isn't a number, since NaN equals nothing.
 */
function answerIntroduction(call: Call, status: 'accepted' | 'rejected') {
  const me = call.member();
  const introduction = orNotFound(
    received(call.world, me).find(({ id }) => id === Number(call.params.id)),
    '极速联系',
  );
  introduction.status = status;
  if (status === 'accepted') relations(call.world).befriend(me, introduction.from);
}

/** Returns a page of rows and then marks them as seen. */
function readPage<Row, Shown>(
  call: Call,
  rows: Row[],
  show: (row: Row) => Shown,
  see: (row: Row) => void,
): ListBody<Shown> {
  const { data, meta } = paged(rows, call.query);
  // The rows must be built before `see` changes them. Otherwise a new contact would already show
  // as viewed the first time it is read. Entries on other pages stay unseen.
  const shown = data.map(show);
  data.forEach(see);
  return { data: shown, meta };
}

function status({ world, member }: Call): ResponseBody<ConnectionStatus> {
  const me = member();
  const { announcements, interactions } = notices(world);
  const counts = {
    pending_friends: relations(world)
      .requestsTo(me)
      .filter(({ state }) => state === 'pending').length,
    introductions: received(world, me).filter(({ status }) => status === 'pending').length,
    system_notifications: announcements.filter((one) => one.to === me && !one.viewed).length,
  };
  // Not part of the total: the tab has no entry for them that would explain its badge.
  const notifications = interactions.filter((one) => one.to === me && !one.viewed).length;
  // `reduce` needs no start value because `counts` has fixed entries and can't be empty. With 2
  // friend requests, 1 contact and 3 system notices the total is 6, however many notifications
  // there are.
  const total = Object.values(counts).reduce((sum, count) => sum + count);
  return { data: { ...counts, notifications, total } };
}

export const connectionRoutes: Routes = {
  'GET /users/friends': (call) => {
    const { data, meta } = paged(relations(call.world).friendsOf(call.member()), call.query);
    return { data: data.map((friend) => userRow(call, friend)), meta };
  },
  'GET /users/friends_search': (call) => ({
    data: relations(call.world)
      .friendsOf(call.member())
      .filter((friend) => friend.name.includes(call.written('name').trim()))
      .map((friend) => userRow(call, friend)),
  }),
  'GET /users/pending_requests': (call): ListBody<FriendRequestRecord> => {
    const me = call.member();
    const { data, meta } = paged(relations(call.world).requestsTo(me), call.query);
    // Answered requests are listed as well, with their state, whereas `status` counts only the
    // pending ones.
    return { data: data.map(({ by, state }) => ({ ...userRow(call, by), state })), meta };
  },

  'GET /introductions/received_introductions': (call) =>
    readPage(
      call,
      received(call.world, call.member()),
      (one) => receivedRow(call, one),
      (one) => {
        // Only a pending contact moves on to viewed. Without the condition, reading the list again
        // would overwrite an accepted or rejected status.
        if (one.status === 'pending') one.status = 'viewed';
      },
    ),
  'GET /introductions/sent_introductions': (call) => {
    const me = call.member();
    const sent = introductions(call.world).filter((one) => one.from === me);
    const { data, meta } = paged(sent, call.query);
    return { data: data.map((one) => sentRow(call, one)), meta };
  },
  'GET /introductions/templates': contactInfo,
  'POST /introductions': introduce,
  'POST /introductions/:id/accept_intro': (call) => answerIntroduction(call, 'accepted'),
  'POST /introductions/:id/reject_intro': (call) => answerIntroduction(call, 'rejected'),

  'GET /users/notifications': (call) =>
    readPage(
      call,
      notices(call.world).interactions.filter((one) => one.to === call.member()),
      ({ id, text, at, viewed, redirect }): NotificationRecord => ({
        id,
        text,
        created_at: ago(call.world, at),
        viewed,
        redirect,
      }),
      (one) => {
        one.viewed = true;
      },
    ),
  'GET /users/system_notifications': (call) =>
    readPage(
      call,
      notices(call.world).announcements.filter((one) => one.to === call.member()),
      ({ id, title, text, at, viewed, redirect }): SystemNotificationRecord => ({
        id,
        title,
        description: text,
        created_at: ago(call.world, at),
        viewed,
        redirect,
      }),
      (one) => {
        one.viewed = true;
      },
    ),
  'DELETE /users/archive_system_notifications': withBody(
    form({ ids: list(number, 10_000) }),
    ({ world, member, body }) => {
      const me = member();
      const ids = new Set(body.ids);
      const all = notices(world);
      // Ids that belong to another member's notices are ignored: for [5, 6], where 6 is somebody
      // else's, only 5 goes. The array is replaced, not changed in place, so code has to read it
      // from `notices` again afterwards.
      all.announcements = all.announcements.filter((one) => one.to !== me || !ids.has(one.id));
    },
  ),
  'GET /users/connection_status': status,
};
