/*
 * Books days on which a member or project is promoted, and follows each booking from the calendar
 * to its visitors. apply() takes the tickets at once and leaves the booking pending. review() then
 * accepts it or gives the tickets back. Accepted bookings are what ridesToday() returns on their
 * days, and countVisit() notes who opens them. The bookings share one table and the tickets are
 * the trainDays in standing(), so both must change together. Days are texts of year, month and
 * day, which sort like dates.
 */
import { DAY } from '../../src/shell/commonUtils/dates';
import { dayText } from '../../src/shell/commonUtils/dayText';
import type {
  ThroughTrainApplication,
  ThroughTrainPage,
  ThroughTrainRecord,
  ThroughTrainTicketRecord,
} from '../../src/store/records/payment';
import { content } from '../content';
import { announce } from '../notices';
import { needsOf } from '../recruit/needs';
import { handIn } from '../reviews';
import { type Call, orNotFound, paged, Refusal, type Routes, withBody } from '../route';
import { ago, dayAndTime, face, picture, summary, userRow } from '../show';
import { standing } from '../standing';
import type { Member, World } from '../world';
import { trainForm } from './forms';
import { products } from './offers';
import { hasBought } from './prices';

/**
 * Must be the product name used in the offers and the content. Purchases are recorded under it,
 * and hasBought() looks for it.
 */
const PRODUCT = 'through_train_day';

interface TrainContent {
  sections: { title: string; text: string }[];
  tip: string;
  hint: string;
  records: {
    by: string;
    text: string;
    state: ThroughTrainRecord['status'];
    state_text: string;
    /**
     * Counted from the start of the service. A negative number is a day that has passed.
     */
    in_days: number;
    viewers?: number;
    reason?: string;
  }[];
  /** Days that sample members have booked, counted from the start of the service. */
  booked: { by: string; in_days: number }[];
}

const train = content.service.through_train as TrainContent;

/**
 * A booking on the through-train, which promotes a member or a project in the list of partners on the chosen
 * days.
 */
interface Ride {
  /**
   * Also what the list of visitors is requested by, but only the booking's owner finds it.
   */
  id: number;
  by: Member;
  /** The id of the promoted project. Without it, the member is promoted. */
  project?: number;
  text: string;
  /**
   * Other members can't book these days unless the booking is rejected.
   */
  days: string[];
  sentAt: Date;
  video?: string;
  state: ThroughTrainRecord['status'];
  stateText: string;
  reason?: string;
  /** The members who have opened it, the latest first. */
  visits: { member: Member; at: Date }[];
}

/**
 * A count of 0 gives today and 1 tomorrow.
 */
const inDays = (world: World, count: number) => dayText(new Date(world.now().getTime() + count * DAY));

function sampleRides(world: World): Ride[] {
  // Each sample was sent a day before its ride, and at least a day ago. A ride of three days ago
  // (-3) was sent 4 days ago, and one in two days was sent 1 day ago.
  const sent = train.records.map((ride, index) => ({
    id: 94001 + index,
    by: world.member(ride.by),
    text: ride.text,
    days: [inDays(world, ride.in_days)],
    sentAt: world.hoursAgo(24 * Math.max(1 - ride.in_days, 1)),
    state: ride.state,
    stateText: ride.state_text,
    reason: ride.reason,
    visits: world.members
      .filter(({ slug }) => slug !== ride.by)
      .slice(0, ride.viewers ?? 0)
      .map((member, index) => ({ member, at: world.hoursAgo(2 + index * 3) })),
  }));
  // These only fill the calendar with days taken by others. They are accepted, so they are also
  // shown when their day comes, with the member's bio as the text.
  const others = train.booked.map(({ by, in_days }, index): Ride => {
    const member = world.member(by);
    return {
      id: 94101 + index,
      by: member,
      text: member.bio,
      days: [inDays(world, in_days)],
      sentAt: world.hoursAgo(30),
      state: 'accepted',
      stateText: '已通过',
      visits: [],
    };
  });
  return [...sent, ...others];
}

/** All applications, the newest first. */
const rides = (world: World) => world.table(sampleRides);

/** Returns the bookings that the list of partners shows today. */
export const ridesToday = (world: World) =>
  rides(world).filter(({ state, days }) => state === 'accepted' && days.includes(inDays(world, 0)));

/** Counts a visit to a member's or project's page if the through-train promotes it today. */
export function countVisit(world: World, visitor: Member | undefined, opened: Member | number) {
  // Visits by people who aren't logged in can't be listed, so they don't count.
  if (!visitor) return;
  for (const ride of ridesToday(world)) {
    // A booking for a project is matched by the project's id, and one without by the member
    // object. The owner's own visits are left out.
    if ((ride.project ?? ride.by) !== opened || ride.by === visitor) continue;
    const others = ride.visits.filter(({ member }) => member !== visitor);
    // An earlier visit is replaced, so each visitor appears once with the latest time, and
    // access_number counts people and not visits.
    ride.visits = [{ member: visitor, at: world.now() }, ...others];
  }
}

/** Returns the booked days from tomorrow on, except those of one booking. */
const taken = (world: World, except?: Ride) =>
  rides(world)
    .filter((ride) => ride.state !== 'rejected' && ride !== except)
    .flatMap(({ by, days }) => days.map((date) => ({ by, date })))
    .filter(({ date }) => date > inDays(world, 0));

const trainRecord = (ride: Ride): ThroughTrainRecord => ({
  id: ride.id,
  description: ride.text,
  submit_at: dayAndTime(ride.sentAt),
  deliver_date: ride.days.join('、'),
  video: ride.video ? { url: ride.video } : undefined,
  status: ride.state,
  status_format: ride.stateText,
  access_number: ride.visits.length,
  failed_reason: ride.reason,
});

function calendar(call: Call): { data: ThroughTrainTicketRecord } {
  const { world } = call;
  const me = call.member();
  // Includes bookings under review, so that no one else chooses their days in the meantime.
  const booked = taken(world);
  return {
    data: {
      user: {
        ...summary(call, me),
        is_vip: me.vip,
        zhima_verified: me.verified.realname === 'approved',
        verified: me.verified.role === 'approved',
        skills: me.skills,
        has_jd: needsOf(world).some(({ owner }) => owner === me),
      },
      tickets: standing(world, me).trainDays,
      product_name: PRODUCT,
      hint: train.hint,
      // Tomorrow at the earliest, because an application is reviewed first.
      starting_date: inDays(world, 1),
      coming_booked_dates: booked.map(({ date }) => date),
      coming_booked_dates_with_avatar: Object.fromEntries(
        booked.map(({ by, date }) => [date, face(call, by)]),
      ),
      own_booked_dates: booked.filter(({ by }) => by === me).map(({ date }) => date),
    },
  };
}

/**
 * Also handles a repeated or changed application, which updates its booking and settles the
 * difference in tickets. Nothing is taken before the last check has passed.
 */
function apply(call: Call<ThroughTrainApplication>) {
  const { world } = call;
  const me = call.member();
  const { deliver_dates: days, description, idea_id, video, ...forgotten } = call.body;
  forgotten satisfies Record<string, never>;
  if (!description.trim()) throw new Refusal(422, { error: '直通车内容不能为空' });
  const project = world.projects.find(({ id }) => id === idea_id);
  // The project is optional, but an unknown id is refused like someone else's project. Projects
  // name their owner by slug.
  if (idea_id !== undefined && (project?.owner !== me.slug || project.state !== 'accepted')) {
    throw new Refusal(422, { error: '只能展示自己已经通过审核的项目' });
  }
  if (days.length < 1 || days.length > 3) throw new Refusal(422, { error: '请选择一到三天' });
  // A repeated request gets its earlier booking again. A new one has no days yet and isn't in the
  // table until the end, so a refusal below leaves no trace in the records.
  const ride = call.once(() => newRide(world, me));
  // Leaves out this booking itself, or a member couldn't change the text and keep the days.
  const booked = taken(world, ride).filter(({ date }) => days.includes(date));
  // The length is checked first because every() is true for an empty list. If only some of the
  // days are the member's own, the general message below applies.
  if (booked.length && booked.every(({ by }) => by === me)) throw new Refusal(422, { info: OWN });
  if (booked.length) throw new Refusal(422, { error: '选择的日子已经被订走，请换一天' });
  // Tomorrow is the earliest day, the same limit that the calendar gives as starting_date.
  if (days.some((date) => date < inDays(world, 1))) {
    throw new Refusal(422, { error: '直通车要提前一天申请，请换一天' });
  }
  const balance = standing(world, me);
  // The tickets of a refused booking have been returned already.
  const tickets = balance.trainDays + (ride.state === 'rejected' ? 0 : ride.days.length);
  if (tickets < days.length) throw new Refusal(422, { info: '可用的车票不够，请先购买' });
  // With 0 tickets left and a booking of two days cut to one, 0 + 2 - 1 leaves 1.
  balance.trainDays = tickets - days.length;
  // Back to pending, since the new text needs a review too. The reason is cleared so that an
  // earlier refusal doesn't show any more.
  Object.assign(ride, {
    project: project?.id,
    text: description.trim(),
    days,
    video,
    state: 'pending',
    stateText: '审核中',
    reason: undefined,
  } satisfies Partial<Ride>);
  // A changed booking keeps its place in the list.
  if (!rides(world).includes(ride)) rides(world).unshift(ride);
  // review() reads the booking when it runs, so it judges the text and days as they are then.
  handIn(world, ride, () => review(world, ride));
}

const OWN = '选择的日子你已经订好了，可以在【开通记录】中查看';

/**
 * Starts without days, so apply() counts no tickets to give back for it.
 */
const newRide = (world: World, by: Member): Ride => ({
  id: world.newId(),
  by,
  text: '',
  days: [],
  sentAt: world.now(),
  state: 'pending',
  stateText: '',
  visits: [],
});

/** Reviews an application. One whose text contains a phone number is refused, and the tickets are returned. */
function review(world: World, ride: Ride) {
  const { by, days, text } = ride;
  const redirect = { check_zuzuduvazu_create: true };
  // Seven digits in a row count as a phone number. A date such as 2099-01-02 has at most four and
  // passes.
  if (/\d{7}/.test(text)) {
    const reason = '文字里有电话号码，请删除后重新提交';
    // This state frees the days in taken() and tells apply() that the tickets are back already. It
    // must go with the refund below, or tickets would be lost or counted twice.
    Object.assign(ride, { state: 'rejected', stateText: '未通过', reason });
    standing(world, by).trainDays += days.length;
    announce(world, by, '会员直通车', `你的直通车没有通过审核，车票已经退回。${reason}。`, redirect);
  } else {
    Object.assign(ride, { state: 'accepted', stateText: '已通过' });
    announce(world, by, '会员直通车', `你的直通车已经通过审核，${days.join('、')} 展示在首页。`, redirect);
  }
}

/** Returns the members who have opened a booking, the latest visit first. */
function viewers(call: Call) {
  const { world } = call;
  const me = call.member();
  // Looks among the member's own bookings only, so the id of someone else's is treated like an
  // unknown one.
  const ride = orNotFound(
    rides(world).find(({ id, by }) => id === Number(call.params.id) && by === me),
    '直通车记录',
  );
  const rows = ride.visits.map(({ member, at }) => ({
    ...userRow(call, member),
    last_visited_at: ago(world, at),
  }));
  return paged(rows, call.query);
}

export const throughTrainRoutes: Routes = {
  'GET /products/zuzuduvazu': (call): ThroughTrainPage => {
    // The page can also be read without logging in. Then me is missing, and the tip about the
    // first purchase is shown.
    const { world, me } = call;
    const { price, unit } = products.other.find(({ product }) => product === PRODUCT)!;
    return {
      data: {
        banner: picture(call, 'banners', 'train-intro'),
        sections: train.sections.map(({ title, text }) => ({ title, type: 'paragraph', description: text })),
      },
      // The discount is for the first purchase.
      purchase: {
        price: `${price}元`,
        unit,
        tip: me && hasBought(world, me, PRODUCT) ? undefined : train.tip,
      },
    };
  },
  'GET /zuzuduvazus/list_date': calendar,
  'POST /zuzuduvazus': withBody(trainForm, apply),
  'GET /zuzuduvazus/:id/list_zuzuduvazu_access_users': viewers,
  'GET /users/zuzuduvazus': (call) => {
    // Lists bookings in every state, so a refused one stays visible with its reason.
    const me = call.member();
    return paged(
      rides(call.world)
        .filter(({ by }) => by === me)
        .map(trainRecord),
      call.query,
    );
  },
};
