/*
 * Serves the requests on partner circles and changes the shared circle objects in place. Apart
 * from answering an invitation and leaving, each handler first passes a guard: `circleFor` admits
 * members and pending invitees, `joined` only members, `openCircle` only members of an active
 * circle, and `ownedCircle` only the owner. Sending and drafting also run under a request id, so a
 * repeat gets the first answer.
 */
import { ASSISTANT_LIMITS as LIMITS } from '../../src/store/assistantLimits';
import type { CircleChanges } from '../../src/store/records/assistant';
import { limitOf } from '../limits';
import { type Call, orNotFound, type Routes, withBody } from '../route';
import { circleRecord, matchRecord } from './circleRecords';
import { type Circle, circleFor, circles } from './circles';
import { taskRecord } from './desks';
import {
  answerForm,
  type CircleForm,
  circleForm,
  type DraftForm,
  draftForm,
  invitationForm,
  type MessageForm,
  messageForm,
  readForm,
} from './forms';
import { attach, own, PATH, page, refuse, sent, textIn } from './requests';
import { compose, suggest } from './writing';

function seen(call: Call): Circle {
  own(call);
  return circleFor(call);
}

/** Returns the circle if the member has joined it. People who are only invited can't read the messages. */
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

function sendInCircle(call: Call<MessageForm>) {
  const mine = own(call);
  // `once` compares the remaining content as text. With the circle's id in it, reusing a request
  // id for another circle is refused with 409.
  const { request_id: request, ...content } = call.body;
  // The circle is checked inside `once`, so a repeat gets its first answer even if the circle was
  // paused since. If the work throws, nothing is stored and the id can be tried again.
  return mine.once(request, { ...content, circle: call.params.id }, () => {
    const circle = openCircle(call);
    const { text, attachments } = sent(call);
    const { id } = circles(call.world).write(circle, mine.me, text, attachments);
    attach(attachments);
    // Comes after `write`, because the replier is picked by message count: with 5 messages and 2
    // sample people, 5 % 2 = 1 takes the second.
    circles(call.world).answer(circle, mine.me, text);
    return { message_id: id };
  });
}

function draft(call: Call<DraftForm>) {
  const { world, body } = call;
  const mine = own(call);
  const { request_id: request, ...content } = body;
  return mine.once(request, { ...content, circle: call.params.id }, () => {
    const circle = openCircle(call);
    const message = circle.messages.find(({ id }) => id === body.message_id);
    if (body.kind === 'suggestion') {
      const { body: line } = orNotFound(message, '消息');
      // The response holds a queued task without a text. The text is made three steps later (2,700
      // ms at the default 900), and only then is 1 credit charged.
      return taskRecord(mine.start('suggestion', () => ({ text: suggest(world, mine.me, circle, line) })));
    }
    const { instruction } = body;
    return taskRecord(mine.start('compose', () => ({ text: compose(world, mine.me, circle, instruction) })));
  });
}

/** Changes only the texts that the request contains. */
function rewrite(circle: Circle, texts: Omit<CircleChanges, 'status'>) {
  const { title, description, owner_introduction, conditions, ...forgotten } = texts;
  // If a new text is added to `CircleChanges` but not handled here, this line doesn't compile.
  forgotten satisfies Record<string, never>;
  const most = LIMITS.circle;
  // An empty title keeps the old one, while the description and introduction can be emptied.
  if (title !== undefined) circle.title = textIn(title, most.title) || circle.title;
  if (description !== undefined) circle.description = textIn(description, most.description);
  if (owner_introduction !== undefined)
    circle.introduction = textIn(owner_introduction, most.owner_introduction);
  // A missing list leaves the conditions alone, but an empty one is truthy, passes this line and
  // clears them.
  if (!conditions) return;
  circle.conditions = conditions
    .map((one) => textIn(one, LIMITS.condition))
    .filter(Boolean)
    .slice(0, LIMITS.conditions);
}

function ownedCircle(call: Call): Circle {
  const circle = circleFor(call);
  if (circle.owner !== call.member()) throw refuse(403, 'circle_forbidden');
  return circle;
}

function edit(call: Call<CircleForm>) {
  const { world } = call;
  const { version, status, ...texts } = call.body;
  const { me } = own(call);
  const circle = ownedCircle(call);
  // Each edit raises the version. If two editors both hold version 3, the first makes it 4 and the
  // second is refused instead of overwriting that change.
  if (version !== circle.version) throw refuse(409, 'version_conflict');
  // The texts of a closed circle can still be corrected, but not its status.
  if (circle.status === 'closed' && status) throw refuse(409, 'circle_not_active');
  // Must be worked out before the status changes below. Resuming a paused circle isn't a
  // beginning, since paused circles already count towards the limit.
  const begins = status === 'active' && circle.status === 'draft';
  const isOther = (one: Circle) => one.owner === me && one !== circle;
  const others = circles(world).all.filter((one) => isOther(one) && /active|paused/.test(one.status));
  if (begins && others.length >= limitOf(me, 'circles')) throw refuse(409, 'assistant_circle_limit');
  const conditions = String(circle.conditions);
  rewrite(circle, texts);
  if (status && status !== 'draft') circle.status = status;
  // Closing also ends the invitees' access, because `circleFor` admits them only while their
  // invitation is pending.
  if (circle.status === 'closed') {
    for (const invitation of circle.invitations)
      if (invitation.state === 'pending') invitation.state = 'revoked';
  }
  circle.version += 1;
  // New conditions on a draft or paused circle start no search. A completed search charges the
  // owner 5 credits.
  const seeksOthers = circle.status === 'active' && String(circle.conditions) !== conditions;
  if (begins || seeksOthers) circles(world).match(circle);
  return circleRecord(call, circle);
}

function invite(call: Call<{ invitee_id: number }>) {
  const { world, body } = call;
  own(call);
  const circle = ownedCircle(call);
  if (circle.status !== 'active') throw refuse(409, 'circle_not_active');
  const person = orNotFound(world.memberById(body.invitee_id), '会员');
  // Only a pending invitation blocks another, so somebody who declined can be asked again.
  const isAsked = circle.invitations.some(({ to, state }) => to === person && state === 'pending');
  if (!circle.members.includes(person) && !isAsked) circles(world).ask(circle, person);
  return {};
}

function respond(call: Call<{ decision: 'accept' | 'decline' }>) {
  const { me } = own(call);
  const all = circles(call.world);
  const id = Number(call.params.id);
  const state = call.body.decision === 'accept' ? 'accepted' : 'declined';
  // The app may repeat the request if the answer was lost.
  const isRepeat = all.all.some(({ invitations }) =>
    invitations.some((one) => one.id === id && one.to === me && one.state === state),
  );
  if (isRepeat) return {};
  // Expired invitations and closed circles are left out here and end in 409, as does declining
  // after accepting. The repeat check must come first, because an answered invitation is no longer
  // pending.
  const found = all.pendingFor(me).find(({ invitation }) => invitation.id === id);
  if (!found) throw refuse(409, 'invitation_closed');
  if (state === 'accepted') all.join(found.circle, me, found.invitation);
  else found.invitation.state = state;
  return {};
}

function leave(call: Call) {
  const { me } = own(call);
  // Doesn't use `circleFor`, which would refuse somebody who has already left with 403.
  const circle = orNotFound(
    circles(call.world).all.find(({ id }) => id === Number(call.params.id)),
    '合伙圈',
  );
  if (circle.owner === me) throw refuse(409, 'circle_forbidden');
  // Somebody who has already left gets the same answer.
  circle.members = circle.members.filter((one) => one !== me);
  return {};
}

/** The operations on partner circles. */
export const circleRoutes: Routes = {
  [`POST ${PATH}/invitations/:id/respond`]: withBody(answerForm, respond),
  [`GET ${PATH}/circles/:id`]: (call) => circleRecord(call, seen(call)),
  [`PATCH ${PATH}/circles/:id`]: withBody(circleForm, edit),
  [`GET ${PATH}/circles/:id/messages`]: (call) => page(call, joined(call).messages),
  [`POST ${PATH}/circles/:id/messages`]: withBody(messageForm, sendInCircle),
  [`GET ${PATH}/circles/:id/matches`]: (call) => {
    const circle = ownedCircle(call);
    return {
      matches: circle.matches.map((one) => matchRecord(call, circle, one)),
      matching_status: circle.matching,
    };
  },
  [`POST ${PATH}/circles/:id/drafts`]: withBody(draftForm, draft),
  [`POST ${PATH}/circles/:id/invitations`]: withBody(invitationForm, invite),
  [`POST ${PATH}/circles/:id/leave`]: leave,
  [`POST ${PATH}/circles/:id/read`]: withBody(readForm, (call) => {
    const { me } = own(call);
    const { readUpTo } = circleFor(call);
    // Keeps the highest id: after 120, a late report of 95 changes nothing, so read messages don't
    // become unread again.
    readUpTo.set(me, Math.max(readUpTo.get(me) ?? 0, call.body.message_id));
  }),
};
