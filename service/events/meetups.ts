import { dayText } from '../../src/shell/commonUtils/dayText';
import type { EventBody, EventStatus } from '../../src/store/records/event';
import type { FormAnswer, FormField } from '../../src/store/records/form';
import type { EventContent } from '../content';
import { announce } from '../notices';
import { handIn } from '../reviews';
import { Refusal } from '../route';
import { clock } from '../show';
import type { Member, Project, Stored, World } from '../world';

/** An event at which people and projects meet. The app's records call it "event". */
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
  /** Whether only its organiser and participants can see it, because it is being reviewed. */
  hidden: boolean;
  start: Date;
  end: Date;
  city: string;
  venue: EventContent['venue'];
  maxUsers: number;
  maxProjects: number;
  registrants: Registrant[];
  /** The answers of members who still have to pay for their place. */
  unpaid: Map<Member, FormAnswer[]>;
  projects: Project[];
  /** Whether members can register. */
  open: boolean;
  form: FormField[];
  /** Price of a place in yuan. */
  price?: number;
  /** Pictures that are shown instead of the usual page. */
  posters?: string[];
  share?: string;
  questions: { seeking: string; hiring: string };
  /** The content of the QR code at the entrance. */
  code: string;
  hint?: string;
  checkedIn: Set<Member>;
  /** Each participant's rating, and whether a review with text has followed. */
  verdicts: Map<Member, { id: number; reviewed: boolean }>;
  reviews: Review[];
  tags: { name: string; count: number }[];
  /** The reviewers' remarks about title and text. */
  titleNote?: string;
  textNote?: string;
}

export interface Registrant {
  member: Member;
  answers: FormAnswer[];
}

export interface Review {
  id: number;
  by: Member;
  text: string;
  photos: string[];
  at: Date;
}

/** Returns all events in the order of the sample, and updates those that have begun or ended meanwhile. */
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

export const HOUR = 3_600_000;

/**
 * Returns the times of a sample event. `in_days` counts from the start of the service. An event that is under
 * way is moved so that it began at the last full hour.
 */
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

/** Returns why a member can't register now, or nothing if they can. */
export function closedTo(meetup: Meetup, member: Member | undefined): string | undefined {
  if (meetup.status === 'cancelled') return '这场活动已经取消了';
  if (isRegistered(meetup, member)) return '您已经报名这场活动了';
  if (meetup.status === 'happening') return '活动已经开始，不能再报名了';
  if (meetup.registrants.length >= meetup.maxUsers) return '名额已经满了';
  return meetup.open && !meetup.hidden && member !== meetup.host ? undefined : '现在不能报名这场活动';
}

export const mayRegister = (meetup: Meetup, member: Member | undefined) => !closedTo(meetup, member);

/** Fills an event from the organiser's form. It then has to be reviewed. */
export function takeMeetup(meetup: Meetup, body: EventBody) {
  const { title, description: text, city, max_users, max_ideas, start_at, end_at, ...place } = body;
  const { venue_name: name, venue_address: address, venue_features, venue_detail, ...forgotten } = place;
  // The compiler reports any field of the form that isn't listed above.
  forgotten satisfies Record<string, never>;
  if (!title.trim() || !text.trim()) throw new Refusal(422, { error: '请写好活动名称和介绍' });
  const start = new Date(start_at.replace(' ', 'T'));
  const end = new Date(end_at.replace(' ', 'T'));
  if (!(end > start)) throw new Refusal(422, { error: '结束时间应晚于开始时间' });
  Object.assign(meetup, {
    title,
    text,
    city,
    maxUsers: Number(max_users),
    maxProjects: Number(max_ideas),
    start,
    end,
    venue: {
      name,
      address,
      features: venue_features,
      photos: [...venue_detail].sort((a, b) => a.position - b.position).map(({ url }) => url),
    },
    status: 'pending',
    statusText: '审核中',
    hidden: true,
    titleNote: undefined,
    textNote: undefined,
  } satisfies Partial<Meetup>);
}

/** Starts the review of an event. After it, members can register. */
export function submitMeetup(world: World, meetup: Meetup) {
  handIn(world, meetup, () => {
    Object.assign(meetup, { status: 'recruiting', statusText: '报名中', hidden: false, open: true });
    announce(world, meetup.host, '活动审核', `“${meetup.title}”已经通过审核，开始报名。`, {
      check_events: true,
      event_id: meetup.id,
    });
  });
}

export function newMeetup(world: World, host: Member): Meetup {
  const id = world.newId();
  return {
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
}
