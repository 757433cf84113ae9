/*
 * Answers the requests about events, from creating and listing them to registering, checking in,
 * rating and reviewing. A handler finds its event through eventById or ownEvent, changes that
 * object in place and builds the reply with the record functions. The lookup goes through meetups,
 * which first brings statuses up to date with the clock, so the checks here can rely on them. A
 * participant passes through register, possibly checkIn, then judge, and finally review, which
 * needs the id that judge returned.
 */
import type { EventListBody } from '../../src/store/records/event';
import { groupMembers, joinGroup } from '../discovery/groups';
import { projectById } from '../projects/projectPage';
import { projectRow } from '../projects/projects';
import { type Call, notFound, paged, Refusal, type Routes, withBody } from '../route';
import { face, isShown, picture, userRow } from '../show';
import {
  checkInForm,
  eventForm,
  type Registration,
  type ReviewBody,
  registrationForm,
  reviewForm,
  verdictForm,
} from './forms';
import {
  mayReview,
  meetupRecord,
  meetupRow,
  openAnswers,
  posterRecord,
  registration,
  reviewRecord,
} from './meetupRecords';
import {
  closedTo,
  isRegistered,
  type Meetup,
  mayRegister,
  meetups,
  newMeetup,
  submitMeetup,
  takeMeetup,
} from './meetups';

/** During the review, only the organiser and those already registered see the event. */
const visible = ({ me }: Call, meetup: Meetup) =>
  !meetup.hidden || meetup.host === me || isRegistered(meetup, me);

/** Coming events by their start, then past ones with the latest first. */
export function eventList(call: Call, clubId?: number): EventListBody {
  const now = call.world.now().getTime();
  const rows = meetups(call.world)
    .filter((meetup) => visible(call, meetup) && (clubId === undefined || meetup.club_id === clubId))
    .sort((a, b) => {
      // An event is past only when its end lies before now, so one that is under way stays among
      // the coming ones. Between two past events the factor -1 turns the order round: one that
      // began on the 9th precedes one from the 2nd.
      const past = [a, b].map(({ end }) => end.getTime() < now);
      if (past[0] !== past[1]) return past[0] ? 1 : -1;
      return (a.start.getTime() - b.start.getTime()) * (past[0] ? -1 : 1);
    });
  return {
    ...paged(
      rows.map((meetup) => meetupRow(call, meetup)),
      call.query,
    ),
    action: { title: '发起活动' },
  };
}

function eventById(call: Call): Meetup {
  const meetup = meetups(call.world).find(({ id }) => id === Number(call.params.id));
  // A hidden event gets the same answer as an unknown id, so the reply doesn't reveal that it
  // exists. An id that isn't a number becomes NaN, which matches no event.
  if (!meetup || !visible(call, meetup)) throw notFound('活动');
  return meetup;
}

function ownEvent(call: Call): Meetup {
  const member = call.member();
  const meetup = eventById(call);
  if (meetup.host !== member) throw new Refusal(403, { error: '只有发起人可以修改活动' });
  return meetup;
}

/**
 * Registers a member for an event or a user group. For an event, that is alone, with a project, or through the
 * event's form.
 */
function register(call: Call<Registration>) {
  const { world, body, once } = call;
  const member = call.member();
  // A group ends the request here. Only when joinGroup returns nothing is the id looked up among
  // the events.
  const joined = joinGroup(call);
  if (joined) return joined;
  const meetup = eventById(call);
  once(() => {
    // closedTo also refuses members who are registered already, so running this check again after
    // the same request had registered them would turn them away.
    const closed = closedTo(meetup, member);
    if (closed) throw new Refusal(422, { info: closed });
  });
  if (meetup.price && !body.form_data) throw new Refusal(422, { info: '这场活动要先付款，请从活动海报报名' });
  if (body.idea_id) {
    const project = projectById(world, body.idea_id);
    if (project.owner !== member.slug || project.state !== 'accepted') {
      throw new Refusal(422, { info: '只能用自己通过审核的项目报名' });
    }
    if (meetup.projects.length >= meetup.maxProjects) throw new Refusal(422, { info: '项目席位已满' });
    meetup.projects.push(project);
    return { data: { idea_id: project.id, idea_cover: picture(call, 'covers', project.cover) } };
  }
  const answers = body.form_data ?? [];
  // Members in unpaid aren't registrants, so for them isRegistered stays false and they take up no
  // place. Sending the form again replaces their earlier answers.
  if (meetup.price) meetup.unpaid.set(member, answers);
  else {
    const others = meetup.registrants.filter((one) => one.member !== member);
    meetup.registrants = [...others, { member, answers }];
  }
  return { data: { user_id: member.id, user_avatar: face(call, member) } };
}

function quit(call: Call) {
  const member = call.member();
  const meetup = eventById(call);
  const alone = meetup.registrants.some((one) => one.member === member);
  const project = meetup.projects.find(({ owner }) => owner === member.slug);
  // Somebody who is listed both alone and with a project gives up their own place first, and a
  // second call removes the project. The id in the reply tells which of the two it was.
  if (project && !alone) {
    meetup.projects.splice(meetup.projects.indexOf(project), 1);
    return { data: { idea_id: project.id } };
  }
  meetup.registrants = meetup.registrants.filter((one) => one.member !== member);
  return { data: { user_id: member.id } };
}

function checkIn(call: Call<{ code: string }>) {
  const member = call.member();
  const meetup = eventById(call);
  if (!isRegistered(meetup, member)) throw new Refusal(422, { info: '报名以后才能签到' });
  if (meetup.status !== 'happening') throw new Refusal(422, { info: '活动进行的时候才能签到' });
  if (call.body.code !== meetup.code) throw new Refusal(422, { error: '二维码不对，请扫描活动现场的二维码' });
  meetup.checkedIn.add(member);
}

function judge(call: Call<{ tags: string[] }>) {
  const member = call.member();
  const meetup = eventById(call);
  if (!mayReview(meetup, member)) throw new Refusal(422, { info: '参加过活动以后才能评价' });
  const verdict = meetup.verdicts.get(member) ?? { id: call.world.newId(), reviewed: false };
  // Tags count only with a member's first rating, and the Set ignores repeats: ['a', 'a', 'b']
  // adds one to a and one to b. Rating again before the review returns the same id and counts
  // nothing.
  if (!meetup.verdicts.has(member)) {
    for (const name of new Set(call.body.tags)) {
      const tag = meetup.tags.find((one) => one.name === name);
      if (tag) tag.count++;
      else meetup.tags.push({ name, count: 1 });
    }
  }
  meetup.verdicts.set(member, verdict);
  return { data: { review_id: verdict.id } };
}

function review(call: Call<ReviewBody>) {
  const member = call.member();
  const meetup = eventById(call);
  const { review_id, comment, detail = [] } = call.body;
  const verdict = meetup.verdicts.get(member);
  // Without a verdict the left side is undefined, which never equals a numeric review_id, so
  // verdict exists after this line.
  if (verdict?.id !== review_id) throw notFound('评价');
  if (!comment.trim()) throw new Refusal(422, { error: '评论不能为空' });
  verdict.reviewed = true;
  const photos = detail.map(({ url }) => url);
  // The entry is created without text and filled in after once, so the text and photos of the
  // current request end up in whichever entry once returns.
  const written = call.once(() => {
    const written = { id: call.world.newId(), by: member, text: '', photos, at: call.world.now() };
    meetup.reviews.unshift(written);
    return written;
  });
  Object.assign(written, { text: comment, photos });
  return { data: reviewRecord(call, written) };
}

export const eventRoutes: Routes = {
  'GET /events': (call) => eventList(call),
  'POST /events': withBody(eventForm, (call) => {
    const host = call.member();
    const meetup = call.once(() => newMeetup(call.world, host));
    // This throws on an unacceptable form before the event joins the list, so a refused form
    // leaves no empty event there.
    takeMeetup(meetup, call.body);
    meetup.cover = meetup.venue.photos[0] ?? meetup.cover;
    if (!meetups(call.world).includes(meetup)) meetups(call.world).push(meetup);
    submitMeetup(call.world, meetup);
    return { data: meetupRecord(call, meetup) };
  }),
  'GET /events/:id': (call) => {
    const meetup = eventById(call);
    return { data: call.query.new_version ? posterRecord(call, meetup) : meetupRecord(call, meetup) };
  },
  'PUT /events/:id': withBody(eventForm, (call) => {
    const meetup = ownEvent(call);
    takeMeetup(meetup, call.body);
    submitMeetup(call.world, meetup);
    return { data: { ...meetupRecord(call, meetup), ...meetupRow(call, meetup) } };
  }),
  'DELETE /events/:id': (call) => {
    const all = meetups(call.world);
    // ownEvent throws before splice runs, so a wrong id or somebody else's event removes nothing.
    all.splice(all.indexOf(ownEvent(call)), 1);
  },
  'DELETE /events/:id/cancel': (call) => {
    Object.assign(ownEvent(call), { status: 'cancelled', statusText: '已取消', open: false });
  },

  'GET /events/:id/users': (call) => {
    const group = groupMembers(call);
    if (group) return group;
    const meetup = eventById(call);
    const rows = meetup.registrants.map(({ member, answers }) => ({
      ...userRow(call, member),
      user_id: member.id,
      form_data: openAnswers(answers),
    }));
    // The order of the spreads matters: registration sets status, and 'open' replaces it if the
    // viewer may register. Otherwise false is spread, which adds nothing.
    return {
      ...paged(rows, call.query),
      ...registration(meetup, call.me),
      ...(mayRegister(meetup, call.me) && { status: 'open' }),
      form: meetup.form,
    };
  },
  'GET /events/:id/ideas': (call) =>
    paged(
      eventById(call)
        .projects.filter((project) => isShown(call, project))
        .map((project) => projectRow(call, project)),
      call.query,
    ),
  'GET /events/:id/next_reviews': (call) =>
    paged(
      eventById(call).reviews.map((one) => reviewRecord(call, one)),
      call.query,
    ),
  'PUT /events/:id/register': withBody(registrationForm, register),
  'DELETE /events/:id/quit': quit,
  'PUT /events/:id/checkin': withBody(checkInForm, checkIn),
  'PUT /events/:id/post_review': withBody(verdictForm, judge),
  'PUT /events/:id/post_comment': withBody(reviewForm, review),
};
