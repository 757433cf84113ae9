/*
 * Maps methods and paths to the handlers for the conversation, sidebar, profile, usage, tasks and
 * files, next to the routes of the circles. The handlers defined here go through `own` first, so
 * members without the assistant are refused before anything is read or changed. Sending a message
 * stores it and starts a task that writes the reply; the client gets the task's record and can ask
 * for it again or retry it by id. Profile changes are guarded by a version number.
 */
import { ASSISTANT_LIMITS as LIMITS } from '../../src/store/assistantLimits';
import type { AssistantNotifications, AssistantSidebarRow } from '../../src/store/records/assistant';
import { registered } from '../attachments';
import { type Call, notFound, type Routes, withBody } from '../route';
import { circleRecord, invitationRecord } from './circleRecords';
import { circleRoutes } from './circleRoutes';
import { type Circle, circles } from './circles';
import { taskRecord } from './desks';
import { type MessageForm, messageForm, portraitForm, readForm } from './forms';
import { attach, own, PAGE, PATH, page, refuse, sent, textIn } from './requests';
import { samples } from './texts';
import { reply } from './writing';

/**
 * Pending invitations stay out of the total: 2 unread messages in the conversation and 3 in
 * circles give 5, however many invitations wait.
 */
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
  // `map` returns a new array, so `reverse` doesn't disturb the order of the list passed in.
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

function send(call: Call<MessageForm>) {
  const { world, body } = call;
  const mine = own(call);
  const { request_id: request, ...content } = body;
  // The checks and changes all sit in the callback, so a request that `once` doesn't run again
  // adds no second message or task.
  return mine.once(request, content, () => {
    const { text, attachments } = sent(call);
    // The word "fail" makes the task fail, to show how that looks. A retry then succeeds.
    const task = mine.start('conversation', () => reply(world, mine.me, message), /\bfail\b/i.test(text));
    // The task's callback above uses this constant. It must not run before this line, or it would
    // throw a ReferenceError.
    const message = mine.add({ by: mine.me, body: text, attachments });
    attach(attachments);
    return { task: taskRecord(task), quota: mine.quota() };
  });
}

function taskOf(call: Call) {
  const mine = own(call);
  const task = mine.tasks.get(Number(call.params.id));
  // The lookup covers only the member's own desk, so an id that isn't found there, or isn't a
  // number, gives a 404.
  if (!task) throw refuse(404, 'task_not_found');
  return { mine, task };
}

/**
 * Lists the newest records first, unlike `page`. With ids 1 to 35, the first call returns 35 down
 * to 6 and `next_before_id` 6; the second returns 5 down to 1 and leaves that key out.
 */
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

/** A file can be opened by its sender and by the members of a circle in which it was sent. */
function attachment(call: Call) {
  const { me } = own(call);
  const found = registered(call.world).get(Number(call.params.id));
  // A function, so that the circles are searched only for a file that exists and belongs to
  // somebody else. `includes` compares objects, so messages must hold the registry's own row and
  // not a copy.
  const isShared = () =>
    circles(call.world).all.some(
      ({ members, messages }) =>
        members.includes(me) && messages.some(({ attachments }) => attachments.includes(found!.row)),
    );
  // Both cases give the same answer, so it doesn't reveal whether a file with this id exists.
  if (!found || (found.owner !== me && !isShared())) throw notFound('附件');
  return { attachment: found.row };
}

export const assistantRoutes: Routes = {
  ...circleRoutes,
  [`POST ${PATH}/connect`]: notifications,
  [`GET ${PATH}/notifications`]: notifications,
  [`GET ${PATH}/sidebar`]: sidebar,
  [`GET ${PATH}/conversation`]: (call) => page(call, own(call).messages),
  [`POST ${PATH}/conversation/messages`]: withBody(messageForm, send),
  [`POST ${PATH}/conversation/read`]: withBody(readForm, (call) => {
    const mine = own(call);
    // A late request with a lower id must not make messages unread again: after 12, a 9 leaves 12.
    mine.readUpTo = Math.max(mine.readUpTo, call.body.message_id);
  }),
  [`PATCH ${PATH}/profile`]: withBody(portraitForm, (call) => {
    const mine = own(call);
    const { profile, version } = call.body;
    if (version !== mine.profileVersion) throw refuse(409, 'version_conflict');
    // Fields that the body leaves out keep their stored text, while an empty string clears one.
    const { doing, offer, need } = { ...mine.profile, ...profile };
    mine.profile = {
      doing: textIn(doing, LIMITS.portrait),
      offer: textIn(offer, LIMITS.portrait),
      need: textIn(need, LIMITS.portrait),
    };
    // The next change must name the new number, so a client that still holds the old one gets the
    // 409 above.
    mine.profileVersion += 1;
  }),
  [`GET ${PATH}/usage`]: usage,
  [`GET ${PATH}/tasks/:id`]: (call) => taskRecord(taskOf(call).task),
  [`POST ${PATH}/tasks/:id/retry`]: (call) => {
    const { mine, task } = taskOf(call);
    mine.retry(task);
    return taskRecord(task);
  },
  [`GET ${PATH}/attachments/:id`]: attachment,
};
