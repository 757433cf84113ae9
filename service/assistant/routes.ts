import { ASSISTANT_LIMITS as LIMITS } from '../../src/store/assistantLimits';
import type {
  AssistantMessagePageRow,
  AssistantNotifications,
  AssistantSidebarRow,
} from '../../src/store/records/assistant';
import type { AttachmentRow } from '../../src/store/records/attachment';
import { entryOf } from '../agent/entry';
import { registered } from '../attachments';
import { type Call, notFound, orNotFound, Refusal, type Routes } from '../route';
import { type Circle, circleFor, circleRecord, circles, invitationRecord, matchRecord } from './circles';
import { type Desk, desk, type Message, taskRecord } from './desks';
import { samples } from './texts';
import { compose, reply, suggest } from './writing';

const PAGE = 30;

const refuse = (status: number, error: string) => new Refusal(status, { error });

function own(call: Call): Desk {
  const me = call.member();
  if (entryOf(me) !== 'ai_assistant') throw refuse(403, 'ai_assistant_unavailable');
  return desk(call.world, me);
}

function notifications(call: Call): AssistantNotifications {
  const mine = own(call);
  const all = circles(call.world);
  const unread = all.all.reduce((sum, circle) => sum + all.unread(circle, mine.me), 0);
  return {
    entry_enabled: true,
    unread: {
      conversation: mine.unread,
      circles: unread,
      total: mine.unread + unread,
      invitations: all.pendingFor(mine.me).length,
    },
    quota: mine.quota(),
  };
}

function sidebar(call: Call): AssistantSidebarRow {
  const { me, profile, profileVersion } = own(call);
  const { all, pendingFor } = circles(call.world);
  const rows = (list: Circle[]) => list.map((circle) => circleRecord(call, circle)).reverse();
  const portrait = samples.portrait[me.slug];
  return {
    profile,
    profile_version: profileVersion,
    profile_background: { ...profile, background: portrait?.background ?? me.role_text },
    owned: rows(all.filter(({ owner }) => owner === me)),
    joined: rows(all.filter(({ owner, members }) => owner !== me && members.includes(me))),
    invitations: pendingFor(me).map((one) => invitationRecord(call, one)),
  };
}

function page({ query, ...call }: Call, messages: Message[]): AssistantMessagePageRow {
  const me = call.member();
  const before = Number(query.before) || Number.POSITIVE_INFINITY;
  const older = messages.filter(({ id }) => id < before);
  const shown = older.slice(-PAGE);
  return {
    messages: shown.map(({ id, by, body, attachments, replies, at }) => ({
      id,
      role: by === me ? 'user' : by ? 'member' : 'assistant',
      body,
      attachments,
      suggested_replies: replies,
      created_at: at.toISOString(),
      user_id: by?.id,
    })),
    removed_message_ids: [],
    next_before: older.length > PAGE ? shown[0]!.id : null,
  };
}

/** What the member sends: their text and files that are theirs and complete. */
function sent({ world, body, ...call }: Call): { text: string; attachments: AttachmentRow[] } {
  const me = call.member();
  const text = String(body.text ?? '').trim();
  const ids: unknown[] = Array.isArray(body.attachment_ids) ? body.attachment_ids.slice(0, 5) : [];
  const attachments = ids.map((id) => {
    const found = registered(world).get(Number(id));
    if (found?.owner !== me || !['ready', 'attached'].includes(found.row.status)) {
      throw refuse(422, 'attachment_unavailable');
    }
    return found.row;
  });
  if ((!text && !attachments.length) || text.length > LIMITS.message) throw refuse(422, 'invalid_message');
  return { text, attachments };
}

const attach = (rows: AttachmentRow[]) => {
  for (const row of rows) row.status = 'attached';
};

function send(call: Call) {
  const { world, body } = call;
  const mine = own(call);
  const { request_id: request, ...content } = body;
  return mine.once(request, content, () => {
    const { text, attachments } = sent(call);
    // A message with this word shows how a failure looks; another try answers it.
    const task = mine.start('conversation', () => reply(world, mine.me, message), /\bfail\b/i.test(text));
    const message = mine.add({ by: mine.me, body: text, attachments });
    attach(attachments);
    return { task: taskRecord(task), quota: mine.quota() };
  });
}

function seen(call: Call): Circle {
  own(call);
  return circleFor(call);
}

/** Whoever is only invited can't read what is said inside. */
function joined(call: Call): Circle {
  const circle = seen(call);
  if (!circle.members.includes(call.member())) throw refuse(403, 'circle_forbidden');
  return circle;
}

function openCircle(call: Call): Circle {
  const circle = joined(call);
  if (circle.status !== 'active') throw refuse(409, 'circle_not_active');
  return circle;
}

function sendInCircle(call: Call) {
  const mine = own(call);
  const { request_id: request, ...content } = call.body;
  return mine.once(request, { ...content, circle: call.params.id }, () => {
    const circle = openCircle(call);
    const { text, attachments } = sent(call);
    const { id } = circles(call.world).write(circle, mine.me, text, attachments);
    attach(attachments);
    circles(call.world).answer(circle, mine.me, text);
    return { message_id: id };
  });
}

function draft(call: Call) {
  const { world, body } = call;
  const mine = own(call);
  const { request_id: request, ...content } = body;
  return mine.once(request, { ...content, circle: call.params.id }, () => {
    const circle = openCircle(call);
    const message = circle.messages.find(({ id }) => id === Number(body.message_id));
    if (body.kind === 'suggestion') {
      const { body: line } = orNotFound(message, '消息');
      return taskRecord(mine.start('suggestion', () => ({ text: suggest(world, mine.me, circle, line) })));
    }
    const instruction = String(body.instruction ?? '');
    return taskRecord(mine.start('compose', () => ({ text: compose(world, mine.me, circle, instruction) })));
  });
}

const textIn = (value: unknown, most: number) =>
  String(value ?? '')
    .trim()
    .slice(0, most);

/** Takes over those of the circle's texts that the request names. */
function rewrite(circle: Circle, { title, description, owner_introduction, conditions }: Call['body']) {
  const most = LIMITS.circle;
  if (title !== undefined) circle.title = textIn(title, most.title) || circle.title;
  if (description !== undefined) circle.description = textIn(description, most.description);
  if (owner_introduction !== undefined)
    circle.introduction = textIn(owner_introduction, most.owner_introduction);
  if (!Array.isArray(conditions)) return;
  circle.conditions = conditions
    .map((one: unknown) => textIn(one, LIMITS.condition))
    .filter(Boolean)
    .slice(0, LIMITS.conditions);
}

function ownedCircle(call: Call): Circle {
  const circle = circleFor(call);
  if (circle.owner !== call.member()) throw refuse(403, 'circle_forbidden');
  return circle;
}

function edit(call: Call) {
  const { world, body } = call;
  const { me } = own(call);
  const circle = ownedCircle(call);
  if (Number(body.version) !== circle.version) throw refuse(409, 'version_conflict');
  // What a closed circle says can still be put right.
  if (circle.status === 'closed' && body.status) throw refuse(409, 'circle_not_active');
  const begins = body.status === 'active' && circle.status === 'draft';
  const isOther = (one: Circle) => one.owner === me && one !== circle;
  const busy = circles(world).all.some((one) => isOther(one) && /active|paused/.test(one.status));
  if (begins && busy && !me.vip) throw refuse(409, 'assistant_circle_limit');
  const conditions = String(circle.conditions);
  rewrite(circle, body);
  if (['active', 'paused', 'closed'].includes(body.status)) circle.status = body.status;
  if (circle.status === 'closed') {
    for (const invitation of circle.invitations)
      if (invitation.state === 'pending') invitation.state = 'revoked';
  }
  circle.version += 1;
  const seeksOthers = circle.status === 'active' && String(circle.conditions) !== conditions;
  if (begins || seeksOthers) circles(world).match(circle);
  return circleRecord(call, circle);
}

function invite(call: Call) {
  const { world, body } = call;
  own(call);
  const circle = ownedCircle(call);
  if (circle.status !== 'active') throw refuse(409, 'circle_not_active');
  const person = orNotFound(world.memberById(body.invitee_id), '会员');
  const isAsked = circle.invitations.some(({ to, state }) => to === person && state === 'pending');
  if (!circle.members.includes(person) && !isAsked) circles(world).ask(circle, person);
  return {};
}

function respond(call: Call) {
  const { me } = own(call);
  const all = circles(call.world);
  const id = Number(call.params.id);
  const state = call.body.decision === 'accept' ? 'accepted' : 'declined';
  // A connection that breaks brings the same answer twice.
  const isRepeat = all.all.some(({ invitations }) =>
    invitations.some((one) => one.id === id && one.to === me && one.state === state),
  );
  if (isRepeat) return {};
  const found = all.pendingFor(me).find(({ invitation }) => invitation.id === id);
  if (!found) throw refuse(409, 'invitation_closed');
  if (state === 'accepted') all.join(found.circle, me, found.invitation);
  else found.invitation.state = state;
  return {};
}

function leave(call: Call) {
  const { me } = own(call);
  const circle = orNotFound(
    circles(call.world).all.find(({ id }) => id === Number(call.params.id)),
    '合伙圈',
  );
  if (circle.owner === me) throw refuse(409, 'circle_forbidden');
  // Who has left already may ask once more: the first answer was lost.
  circle.members = circle.members.filter((one) => one !== me);
  return {};
}

function taskOf(call: Call) {
  const mine = own(call);
  const task = mine.tasks.get(Number(call.params.id));
  if (!task) throw refuse(404, 'task_not_found');
  return { mine, task };
}

function usage(call: Call) {
  const mine = own(call);
  const before = Number(call.query.before_id) || Number.POSITIVE_INFINITY;
  const older = mine.usage.filter(({ id }) => id < before).reverse();
  const records = older.slice(0, PAGE);
  return {
    records,
    ...(older.length > PAGE && { next_before_id: records.at(-1)!.id }),
    quota: mine.quota(),
  };
}

/** A file can be opened by whoever sent it, and by everybody in the circle where it was sent. */
function attachment(call: Call) {
  const { me } = own(call);
  const found = registered(call.world).get(Number(call.params.id));
  const isShared = () =>
    circles(call.world).all.some(
      ({ members, messages }) =>
        members.includes(me) && messages.some(({ attachments }) => attachments.includes(found!.row)),
    );
  if (!found || (found.owner !== me && !isShared())) throw notFound('附件');
  return { attachment: found.row };
}

const PATH = '/micro/ai_assistant';

export const assistantRoutes: Routes = {
  [`POST ${PATH}/connect`]: notifications,
  [`GET ${PATH}/notifications`]: notifications,
  [`GET ${PATH}/sidebar`]: sidebar,
  [`GET ${PATH}/conversation`]: (call) => page(call, own(call).messages),
  [`POST ${PATH}/conversation/messages`]: send,
  [`POST ${PATH}/conversation/read`]: (call) => {
    const mine = own(call);
    mine.readUpTo = Math.max(mine.readUpTo, Number(call.body.message_id) || 0);
  },
  [`PATCH ${PATH}/profile`]: (call) => {
    const mine = own(call);
    const { profile, version } = call.body;
    if (Number(version) !== mine.profileVersion) throw refuse(409, 'version_conflict');
    const { doing, offer, need } = { ...mine.profile, ...profile };
    mine.profile = {
      doing: textIn(doing, LIMITS.portrait),
      offer: textIn(offer, LIMITS.portrait),
      need: textIn(need, LIMITS.portrait),
    };
    mine.profileVersion += 1;
  },
  [`GET ${PATH}/usage`]: usage,
  [`GET ${PATH}/tasks/:id`]: (call) => taskRecord(taskOf(call).task),
  [`POST ${PATH}/tasks/:id/retry`]: (call) => {
    const { mine, task } = taskOf(call);
    mine.retry(task);
    return taskRecord(task);
  },
  [`GET ${PATH}/attachments/:id`]: attachment,
  [`POST ${PATH}/invitations/:id/respond`]: respond,
  [`GET ${PATH}/circles/:id`]: (call) => circleRecord(call, seen(call)),
  [`PATCH ${PATH}/circles/:id`]: edit,
  [`GET ${PATH}/circles/:id/messages`]: (call) => page(call, joined(call).messages),
  [`POST ${PATH}/circles/:id/messages`]: sendInCircle,
  [`GET ${PATH}/circles/:id/matches`]: (call) => {
    const circle = ownedCircle(call);
    return {
      matches: circle.matches.map((one) => matchRecord(call, circle, one)),
      matching_status: circle.matching,
    };
  },
  [`POST ${PATH}/circles/:id/drafts`]: draft,
  [`POST ${PATH}/circles/:id/invitations`]: invite,
  [`POST ${PATH}/circles/:id/leave`]: leave,
  [`POST ${PATH}/circles/:id/read`]: (call) => {
    const { me } = own(call);
    const { readUpTo } = circleFor(call);
    readUpTo.set(me, Math.max(readUpTo.get(me) ?? 0, Number(call.body.message_id) || 0));
  },
};
