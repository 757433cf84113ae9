/*
 * Builds the replies about an event from the event and the member who is looking, who may be
 * undefined. Small rules on status, registrants, check-ins and verdicts decide what that viewer is
 * offered, and the list row, the page and the poster share them. The handlers use mayReview as
 * well, so the button and the refusal follow the same rule. The functions don't change the event,
 * and they expect a status that meetups has already brought up to date.
 */
import { dayText } from '../../src/shell/commonUtils/dayText';
import type {
  EventActionEntry,
  EventListRecord,
  EventRecord,
  EventReviewRecord,
  ImageEventRecord,
  ReviewTagSets,
} from '../../src/store/records/event';
import type { FormAnswer } from '../../src/store/records/form';
import { content } from '../content';
import type { Call } from '../route';
import { clock, dayAndTime, face, isShown, picture, summary, weekday } from '../show';
import type { Member } from '../world';
import { HOUR, isRegistered, type Meetup, mayRegister, type Review } from './meetups';

// Converts events to the records that the app reads.

const mayCheckIn = (meetup: Meetup, member: Member | undefined) =>
  meetup.status === 'happening' && isRegistered(meetup, member) && !meetup.checkedIn.has(member as Member);

/** Participants can write one review after they have been there. */
export function mayReview(meetup: Meetup, member: Member | undefined) {
  // Once the event has finished, being registered is enough, even without a check-in. Before that,
  // only a check-in counts, so a member can rate while the event is still going on. An undefined
  // member is in neither the set nor the map, which makes the casts harmless.
  const tookPart =
    meetup.status === 'finished' ? isRegistered(meetup, member) : meetup.checkedIn.has(member as Member);
  // A verdict alone doesn't end this right: reviewed stays false until the text arrives, so a
  // member who has only rated can still go on to write.
  return tookPart && !meetup.verdicts.get(member as Member)?.reviewed;
}

const mayEdit = ({ host, status }: Meetup, member: Member | undefined) =>
  host === member && ['pending', 'recruiting', 'rejected'].includes(status);

export function meetupRow(call: Call, meetup: Meetup): EventListRecord {
  const { me } = call;
  // Members and projects are added up here, for the places taken as well as for the limit: 12 of
  // 30 members and 3 of 5 projects appear as 15 of 35.
  return {
    id: meetup.id,
    cover: picture(call, 'events', meetup.cover),
    status: meetup.status,
    title: meetup.title,
    address: meetup.venue.address,
    start_at_formatted_cn: `${weekday(meetup.start)} ${clock(meetup.start)}`,
    end_at_formatted: dayAndTime(meetup.end),
    registered_total: meetup.registrants.length + meetup.projects.length,
    max_total: meetup.maxUsers + meetup.maxProjects,
    editable: mayEdit(meetup, me),
    reviewable: mayReview(meetup, me),
    checkinable: mayCheckIn(meetup, me),
    rsvped: isRegistered(meetup, me),
    one_pager: meetup.posters?.map((name) => picture(call, 'events', name)),
  };
}

function span({ start, end }: Meetup) {
  const from = `${weekday(start)} ${clock(start)}`;
  if (dayText(start) === dayText(end)) return `${from}–${clock(end)}`;
  // The days are known to differ here, so an end less than 24 hours after the start falls on the
  // next day. From 22:00 to 02:00 is 4 hours and gives “次日”; from Saturday 10:00 to Sunday 18:00
  // is 32 hours and gives the weekday.
  const isNext = end.getTime() - start.getTime() < 24 * HOUR;
  return `${from} – ${isNext ? '次日' : weekday(end)} ${clock(end)}`;
}

/** Returns the one action that the page offers in the button at its foot. */
function button(meetup: Meetup, member: Member | undefined): EventActionEntry | undefined {
  const tags: ReviewTagSets = content.service.review_tags;
  // Checking in comes first. Afterwards mayCheckIn is false and mayReview true, so the same button
  // turns into the one for reviewing. Its review_id stays undefined until the member has rated.
  if (mayCheckIn(meetup, member)) return { type: 'checkin', title: '扫码签到', hint: meetup.hint, tags };
  if (!mayReview(meetup, member)) return undefined;
  const verdict = meetup.verdicts.get(member as Member);
  return { type: 'review', title: '评价反馈有礼', tags, review_id: verdict?.id };
}

function actions(meetup: Meetup, member: Member | undefined): EventActionEntry[] {
  if (meetup.host === member) {
    // While recruiting, an organiser can edit or cancel. A pending or rejected event can be edited
    // or deleted, and one that is under way, finished or cancelled can only be deleted. Returning
    // here also means that an organiser is never offered to quit.
    const edit: EventActionEntry[] = mayEdit(meetup, member) ? [{ type: 'edit', title: '编辑活动' }] : [];
    return meetup.status === 'recruiting'
      ? [...edit, { type: 'cancel', title: '取消活动', reasons: content.service.cancel_reasons }]
      : [...edit, { type: 'delete', title: '删除活动' }];
  }
  return isRegistered(meetup, member) && meetup.status === 'recruiting'
    ? [{ type: 'quit', title: '取消报名' }]
    : [];
}

export function reviewRecord(call: Call, review: Review): EventReviewRecord {
  const images = review.photos.map((name) => picture(call, 'photos', name));
  return {
    id: review.id,
    user_id: review.by.id,
    user_name: review.by.name,
    user_avatar: face(call, review.by),
    comment: review.text,
    created_at_formatted: dayText(review.at),
    images,
    big_images: images,
  };
}

/** Points out the page's own button for registering, which is small. */
const HOW_TO_JOIN = '点下方头像旁的“+”报名';

export function meetupRecord(call: Call, meetup: Meetup): EventRecord {
  const { me } = call;
  const { host, venue } = meetup;
  const isHost = host === me;
  const photos = venue.photos.map((name) => picture(call, 'photos', name));
  // An event without a schedule gives an empty string, which the description below tests so that
  // it doesn't end in blank lines.
  const schedule = meetup.schedule.map(({ at, what }) => `${at} ${what}`).join('\n');
  // The page carries the first 15 reviews, and the total is rounded up: 32 reviews make 3 pages,
  // and none make 0. New reviews are put at the front of the list, so they show up here.
  const [size, count] = [15, meetup.reviews.length];
  return {
    id: meetup.id,
    title: meetup.title,
    status: meetup.status,
    status_formatted: meetup.statusText,
    title_instruction: isHost ? meetup.titleNote : undefined,
    description_instruction: isHost ? meetup.textNote : mayRegister(meetup, me) ? HOW_TO_JOIN : undefined,
    // The organiser edits the description in a form that has no schedule, so it isn't added for the organiser.
    description: isHost || !schedule ? meetup.text : `${meetup.text}\n\n${schedule}`,
    share: meetup.share ? { hint: meetup.share } : undefined,
    facilitator: { id: host.id, ...summary(call, host), exp: host.role_text },
    start_end_formatted: span(meetup),
    start_at_formatted: dayAndTime(meetup.start),
    end_at_formatted: dayAndTime(meetup.end),
    city: meetup.city,
    address: venue.address,
    venue_name: venue.name,
    venue: {
      name: venue.name,
      features: venue.features,
      images: photos,
      big_images: photos,
      user_id: host.id,
      user_name: host.name,
      user_avatar: face(call, host),
    },
    max_ideas: meetup.maxProjects,
    registered_ideas_total: meetup.projects.length,
    registered_ideas: meetup.projects
      .filter((project) => isShown(call, project))
      .map((project) => ({
        idea_id: project.id,
        idea_cover: picture(call, 'covers', project.cover),
      })),
    max_users: meetup.maxUsers,
    registered_users_total: meetup.registrants.length,
    registered_users: meetup.registrants.map(({ member }) => ({
      user_id: member.id,
      user_avatar: face(call, member),
    })),
    review_tags: meetup.tags,
    actions: actions(meetup, me),
    button: button(meetup, me),
    // Without this, the app tells members that they have registered already. The others learn the true reason from
    // the refusal.
    can_rsvp: !isHost && !isRegistered(meetup, me),
    rsvp_alert: meetup.questions,
    own_event: isHost,
    reviewable: mayReview(meetup, me),
    reviews: meetup.reviews.slice(0, size).map((review) => reviewRecord(call, review)),
    meta: { current_page: 1, total_pages: Math.ceil(count / size), total_count: count },
  };
}

/** Returns an event that consists of pictures, with its registration form. */
export function posterRecord(call: Call, meetup: Meetup): ImageEventRecord {
  const { me } = call;
  // Members who still have to pay aren't found here. Their answers come from unpaid instead, so
  // the form can show what they entered before.
  const mine = meetup.registrants.find(({ member }) => member === me);
  const count = meetup.registrants.length;
  return {
    id: meetup.id,
    one_pager: (meetup.posters ?? []).map((name) => picture(call, 'events', name)),
    registered_total_message: count ? `已有 ${count} 人报名，看看都有谁 >` : undefined,
    ...registration(meetup, me),
    form: meetup.form,
    form_data: mine?.answers ?? (me && meetup.unpaid.get(me)),
    rsvp_url: meetup.price ? call.url('/payments') : undefined,
  };
}

/**
 * Returns the part of a participant's answers that other members may read: no files, and names without their
 * ids.
 */
export const openAnswers = (answers: FormAnswer[]) =>
  answers.flatMap(({ title, answer }) =>
    typeof answer === 'string' && !/^https?:/.test(answer)
      ? [{ title, answer: answer.replace(/\^\d+$/, '') }]
      : [],
  );

/** Returns whether the viewer has registered, or else whether registering is possible. */
export function registration(meetup: Meetup, member: Member | undefined) {
  // This has to come first, because closedTo also gives a reason for members who are registered,
  // and they would then see the event's general status text.
  if (isRegistered(meetup, member)) return { status: 'rsvped' as const, status_formatted: '已经报名' };
  const time = `${weekday(meetup.start)} ${clock(meetup.start)}`;
  return mayRegister(meetup, member)
    ? { status: meetup.status, status_formatted: `${time} · 立即报名` }
    : { status: meetup.status, status_formatted: meetup.statusText };
}
