import type {
  EventActionEntry,
  EventBody,
  EventListRecord,
  EventRecord,
  EventReviewRecord,
  EventStatus,
  ImageEventRecord,
  ReviewTagSets,
} from '../../src/store/records/event';
import type { FormAnswer, FormField } from '../../src/store/records/form';
import { content, type EventContent } from '../content';
import { announce } from '../notices';
import type { Project } from '../projects/projectPage';
import { handIn } from '../reviews';
import { type Call, Refusal } from '../route';
import { clock, dayAndTime, day as dayText, face, picture, summary, weekday } from '../show';
import type { Member, Stored, World } from '../world';

/** An event: people and projects meet at a place and time. */
export interface Meetup {
  id: number;
  club_id?: number;
  host: Member;
  title: string;
  text: string;
  schedule: EventContent['schedule'];
  cover: string;
  status: EventStatus;
  statusText: string;
  /** Only its organiser sees it so far. */
  hidden: boolean;
  start: Date;
  end: Date;
  city: string;
  venue: EventContent['venue'];
  maxUsers: number;
  maxProjects: number;
  registrants: Registrant[];
  /** What those have answered who haven't paid for their place yet. */
  unpaid: Map<Member, FormAnswer[]>;
  projects: Project[];
  /** Registration is open. */
  open: boolean;
  form: FormField[];
  /** Yuan for a place. */
  price?: number;
  /** Shown as a stack of these pictures. */
  posters?: string[];
  share?: string;
  questions: { seeking: string; hiring: string };
  /** What the code at the entrance says. */
  code: string;
  hint?: string;
  checkedIn: Set<Member>;
  /** Verdicts, each of which may be followed by one review with text. */
  verdicts: Map<Member, { id: number; reviewed: boolean }>;
  reviews: Review[];
  tags: { name: string; count: number }[];
  /** What the reviewers ask to change. */
  titleNote?: string;
  textNote?: string;
}

export interface Registrant {
  member: Member;
  answers: FormAnswer[];
}

interface Review {
  id: number;
  by: Member;
  text: string;
  photos: string[];
  at: Date;
}

/** All events, in the order of the sample. They begin and end by themselves. */
export function meetups(world: World): Meetup[] {
  const all = world.table(sampleMeetups);
  const now = world.now();
  for (const meetup of all) {
    if (meetup.status === 'recruiting' && meetup.start <= now) {
      Object.assign(meetup, { status: 'happening', statusText: '进行中', open: false });
    }
    if (meetup.status === 'happening' && meetup.end <= now) {
      Object.assign(meetup, { status: 'finished', statusText: '已结束' });
    }
  }
  return all;
}

function sampleMeetups(world: World): Meetup[] {
  let nextReview = 65001;
  return world.events.map((event) => {
    const { start, end, schedule } = times(world, event);
    const reviews = (event.reviews ?? []).map((review, index) => ({
      id: nextReview++,
      by: world.member(review.by),
      text: review.text,
      photos: review.photos,
      at: new Date(end.getTime() + (index + 1) * 5 * HOUR),
    }));
    return {
      id: event.id,
      club_id: world.club(event.club).id,
      host: world.member(event.host),
      title: event.title,
      text: event.text,
      schedule,
      cover: event.cover,
      status: event.status as EventStatus,
      statusText: event.status_text,
      hidden: event.status === 'rejected',
      start,
      end,
      city: event.city,
      venue: event.venue,
      maxUsers: event.max_users,
      maxProjects: event.max_projects,
      registrants: event.users.map((slug) => {
        const member = world.member(slug);
        const answers = [
          { title: '在做', answer: member.role_text },
          { title: '正在找', answer: member.seeking },
        ];
        return { member, answers };
      }),
      unpaid: new Map(),
      projects: event.projects.map((slug) => world.project(slug)),
      open: Boolean(event.can_rsvp),
      form: event.form ?? [],
      price: event.price,
      posters: event.posters,
      share: event.share,
      questions: event.alerts ?? QUESTIONS,
      code: event.checkin_code ?? `KM-${event.id}`,
      hint: event.hint,
      checkedIn: new Set(),
      verdicts: new Map(reviews.map(({ id, by }) => [by, { id, reviewed: true }])),
      reviews,
      tags: event.review_tags ?? [],
      titleNote: event.title_note,
      textNote: event.text_note,
    };
  });
}

const QUESTIONS = { seeking: '确定要报名这场活动吗？', hiring: '确定要带项目报名这场活动吗？' };

const HOUR = 3_600_000;

/** The sample counts days from the start of the service. An event under way has begun with the hour, whichever it is. */
function times(world: World, event: Stored<EventContent>) {
  const day = new Date(world.startedAt);
  day.setDate(day.getDate() + event.in_days);
  while (event.weekday !== undefined && day.getDay() !== event.weekday) day.setDate(day.getDate() + 1);
  const at = (text: string) => new Date(`${dayText(day)}T${text}`);
  const begun = new Date(world.startedAt).setMinutes(0, 0, 0);
  const late = event.status === 'happening' ? begun - at(event.start).getTime() : 0;
  const moved = (text: string) => new Date(at(text).getTime() + late);
  return {
    start: moved(event.start),
    end: moved(event.end),
    schedule: event.schedule.map(({ at, what }) => ({ at: clock(moved(at)), what })),
  };
}

export const isRegistered = (meetup: Meetup, member: Member | undefined) =>
  member !== undefined &&
  (meetup.registrants.some((one) => one.member === member) ||
    meetup.projects.some((project) => project.owner === member.slug));

/** Why a member can't sign up now; nothing when they can. */
export function closedTo(meetup: Meetup, member: Member | undefined): string | undefined {
  if (meetup.status === 'cancelled') return '这场活动已经取消了';
  if (isRegistered(meetup, member)) return '您已经报名这场活动了';
  if (meetup.registrants.length >= meetup.maxUsers) return '名额已经满了';
  return meetup.open && member !== meetup.host ? undefined : '现在不能报名这场活动';
}

export const mayRegister = (meetup: Meetup, member: Member | undefined) => !closedTo(meetup, member);

const mayCheckIn = (meetup: Meetup, member: Member | undefined) =>
  meetup.status === 'happening' && isRegistered(meetup, member) && !meetup.checkedIn.has(member as Member);

function mayReview(meetup: Meetup, member: Member | undefined) {
  const was =
    meetup.status === 'finished' ? isRegistered(meetup, member) : meetup.checkedIn.has(member as Member);
  return was && !meetup.verdicts.get(member as Member)?.reviewed;
}

const mayEdit = ({ host, status }: Meetup, member: Member | undefined) =>
  host === member && ['pending', 'recruiting', 'rejected'].includes(status);

export function meetupRow(call: Call, meetup: Meetup): EventListRecord {
  const { me } = call;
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
  const isNext = end.getTime() - start.getTime() < 24 * HOUR;
  return `${from} – ${isNext ? '次日' : weekday(end)} ${clock(end)}`;
}

/** The one thing that the page offers at its bottom. */
function button(meetup: Meetup, member: Member | undefined): EventActionEntry | undefined {
  const tags: ReviewTagSets = content.service.review_tags;
  if (mayCheckIn(meetup, member)) return { type: 'checkin', title: '扫码签到', hint: meetup.hint, tags };
  if (!mayReview(meetup, member)) return undefined;
  const verdict = meetup.verdicts.get(member as Member);
  return { type: 'review', title: '评价反馈有礼', tags, review_id: verdict?.id };
}

function actions(meetup: Meetup, member: Member | undefined): EventActionEntry[] {
  if (meetup.host === member) {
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

export function meetupRecord(call: Call, meetup: Meetup): EventRecord {
  const { me } = call;
  const { host, venue } = meetup;
  const own = host === me;
  const photos = venue.photos.map((name) => picture(call, 'photos', name));
  const schedule = meetup.schedule.map(({ at, what }) => `${at} ${what}`).join('\n');
  const [size, count] = [15, meetup.reviews.length];
  return {
    id: meetup.id,
    title: meetup.title,
    status: meetup.status,
    status_formatted: meetup.statusText,
    title_instruction: own ? meetup.titleNote : undefined,
    description_instruction: own ? meetup.textNote : undefined,
    // The organiser gets only what the form can take back.
    description: own || !schedule ? meetup.text : `${meetup.text}\n\n${schedule}`,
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
    registered_ideas: meetup.projects.map((project) => ({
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
    can_rsvp: mayRegister(meetup, me),
    rsvp_alert: meetup.questions,
    own_event: own,
    reviewable: mayReview(meetup, me),
    reviews: meetup.reviews.slice(0, size).map((review) => reviewRecord(call, review)),
    meta: { current_page: 1, total_pages: Math.ceil(count / size), total_count: count },
  };
}

/** An event as a stack of pictures, with the form to take part in it. */
export function posterRecord(call: Call, meetup: Meetup): ImageEventRecord {
  const { me } = call;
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

/** What other members may read of the answers: no files, and names without their ids. */
export const openAnswers = (answers: FormAnswer[]) =>
  answers.flatMap(({ title, answer }) =>
    typeof answer === 'string' && !/^https?:/.test(answer)
      ? [{ title, answer: answer.replace(/\^\d+$/, '') }]
      : [],
  );

/** How the viewer stands to the registration. */
export function registration(meetup: Meetup, member: Member | undefined) {
  if (isRegistered(meetup, member)) return { status: 'rsvped' as const, status_formatted: '已经报名' };
  const time = `${weekday(meetup.start)} ${clock(meetup.start)}`;
  return mayRegister(meetup, member)
    ? { status: meetup.status, status_formatted: `${time} · 立即报名` }
    : { status: meetup.status, status_formatted: meetup.statusText };
}

/** Takes the organiser's form; the event then waits for its review. */
export function takeMeetup(meetup: Meetup, body: EventBody) {
  if (!body.title?.trim() || !body.description?.trim()) {
    throw new Refusal(422, { error: '请写好活动名称和介绍' });
  }
  const start = new Date(body.start_at?.replace(' ', 'T'));
  const end = new Date(body.end_at?.replace(' ', 'T'));
  if (!(end > start)) throw new Refusal(422, { error: '结束时间应晚于开始时间' });
  Object.assign(meetup, {
    title: body.title,
    text: body.description,
    city: body.city,
    maxUsers: Number(body.max_users),
    maxProjects: Number(body.max_ideas),
    start,
    end,
    venue: {
      name: body.venue_name,
      address: body.venue_address,
      features: body.venue_features ?? [],
      photos: [...(body.venue_detail ?? [])].sort((a, b) => a.position - b.position).map(({ url }) => url),
    },
    status: 'pending',
    statusText: '审核中',
    hidden: true,
    titleNote: undefined,
    textNote: undefined,
  });
}

/** Has an event looked at; then members can register. */
export function submitMeetup(world: World, meetup: Meetup) {
  handIn(world, () => {
    Object.assign(meetup, { status: 'recruiting', statusText: '报名中', hidden: false, open: true });
    announce(world, meetup.host, '活动审核', `“${meetup.title}”已经通过审核，开始报名。`, {
      check_events: true,
      event_id: meetup.id,
    });
  });
}

export function newMeetup(world: World, host: Member, body: EventBody): Meetup {
  const id = world.newId();
  const meetup: Meetup = {
    id,
    club_id: world.clubs.find((club) => club.hosts.includes(host.slug))?.id,
    host,
    title: '',
    text: '',
    schedule: [],
    cover: 'speed-match',
    status: 'pending',
    statusText: '',
    hidden: true,
    start: world.now(),
    end: world.now(),
    city: host.city,
    venue: { name: '', address: '', features: [], photos: [] },
    maxUsers: 0,
    maxProjects: 0,
    registrants: [],
    unpaid: new Map(),
    projects: [],
    open: false,
    form: [],
    questions: QUESTIONS,
    code: `KM-${id}`,
    checkedIn: new Set(),
    verdicts: new Map(),
    reviews: [],
    tags: [],
  };
  takeMeetup(meetup, body);
  meetup.cover = meetup.venue.photos[0] ?? meetup.cover;
  return meetup;
}
