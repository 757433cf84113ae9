/*
 * Serves the pages and actions of recruiting listings, which live in one table of the world and
 * are changed in place. A member's form passes through takeListing, which sets the status to
 * pending_approve, and then submit, whose callback makes it active or pending_fq once the review
 * is passed. The status steers the rest: recommended shows active listings, and action, topBar and
 * bottomButton derive the owner's and visitors' buttons from it. Refreshing and applying use
 * action and bottomButton as their check too, so a button and its route agree.
 */
import { DAY } from '../../src/shell/commonUtils/dates';
import { dayText } from '../../src/shell/commonUtils/dayText';
import type {
  MyRecruitRecord,
  PriceOption,
  RecruitBody,
  RecruitDetailBody,
  RecruitListBody,
  RecruitListRecord,
  RecruitRecord,
  RecruitStatus,
} from '../../src/store/records/recruit';
import { content } from '../content';
import { announce, notify } from '../notices';
import { postPreview, postsAbout } from '../projects/posts';
import { tabFields } from '../projects/projects';
import { handIn } from '../reviews';
import { type Call, notFound, paged, Refusal, type Routes, withBody } from '../route';
import { answersForm } from '../shapes';
import { ago, picture } from '../show';
import { limitText } from '../uses';
import type { World } from '../world';
import { applicant, applicantList, texts } from './applicants';
import { listingForm, videoForm } from './forms';
import { takeListing } from './listingForm';
import { needsOf } from './needs';
import { type Listing, listingById, listings, listingsOf } from './recruits';

const STATUS_TEXTS: Record<RecruitStatus, string> = {
  pending_approve: '审核中',
  pending_edit: '需要修改',
  pending_fq: '待付款',
  active: '已上架',
  inactive: '已下架',
};

/**
 * Compares calendar days rather than elapsed hours, so a refresh late one evening doesn't block
 * another early the next morning. A listing without a date matches no day.
 */
const sameDay = (a: Date | undefined, b: Date) => a !== undefined && dayText(a) === dayText(b);

/** The fields that are part of both the list and the listing's page. */
const summary = (call: Call, listing: Listing) => ({
  id: listing.id,
  title: listing.title,
  slogan: listing.slogan,
  banner: picture(call, 'listings', listing.banner),
  video: listing.video,
  vertical: listing.vertical,
  sub_vertical: listing.sub_vertical,
  partner_model: listing.partner_model,
  partner_geo: listing.partner_geo,
});

function row(call: Call, listing: Listing): RecruitListRecord {
  return {
    ...summary(call, listing),
    lifted_at: listing.liftedAt && `${ago(call.world, listing.liftedAt)}刷新`,
    total_applys_message: listing.applicants.length ? `${listing.applicants.length}人已报名` : undefined,
  };
}

/** Returns what the owner can do next. */
function action(world: World, listing: Listing): Pick<MyRecruitRecord, 'action' | 'action_formatted'> {
  // The order matters: an unpaid listing isn't active either, so the second check would offer
  // editing instead of payment if it came first. The refresh route accepts nothing but 'lift',
  // which makes these lines its rule as well.
  if (listing.status === 'pending_fq') return { action: 'fq', action_formatted: '去付款' };
  if (listing.status !== 'active') return { action: 'edit', action_formatted: '编辑' };
  if (sameDay(listing.liftedAt, world.now())) {
    return { action: 'today_lifted', action_formatted: '今日已刷新' };
  }
  return { action: 'lift', action_formatted: '刷新' };
}

/** Returns the row for a listing in the list of the member's own projects and listings. */
export const myListingRow = (call: Call, listing: Listing): MyRecruitRecord => ({
  ...row(call, listing),
  project: true,
  status: listing.status,
  status_formatted: [STATUS_TEXTS[listing.status], listing.note].filter(Boolean).join('：'),
  ...action(call.world, listing),
});

function recommended(call: Call): RecruitListBody {
  const { world, me } = call;
  // Gives 1 while the paid time runs and 0 after it or without it. The clock is read on each
  // request, so a place at the top ends without any clean-up.
  const topped = (listing: Listing) => Number((listing.toppedUntil?.getTime() ?? 0) > world.now().getTime());
  const lifted = (listing: Listing) => listing.liftedAt?.getTime() ?? 0;
  // The filter returns a new array, so sorting leaves the shared table in its order. Two topped
  // listings differ by 0, and the later refresh then decides; one that was never refreshed counts
  // as 0 and comes last in its group.
  const rows = listings(world)
    .filter((listing) => listing.status === 'active')
    .sort((a, b) => topped(b) - topped(a) || lifted(b) - lifted(a))
    .map((listing) => row(call, listing));
  // True as well for someone who owns no project, because the reminder below is meant for a member
  // with a project but without a hiring need.
  const seeksPartner =
    needsOf(world).some(({ owner, type }) => owner === me && type === 'hiring') ||
    !world.projects.some((project) => project.owner === me?.slug);
  return {
    ...paged(rows, call.query),
    ...tabFields(call),
    tab0Title: '快招募',
    tab1Title: '找合伙',
    tab2Title: '找代理',
    alertTextOnHiring: me && !seeksPartner ? '你的项目还没有招募合伙人，要现在发布吗？' : undefined,
    jd_options: content.service.options.need,
  };
}

// The page of a listing

/** The products that put a listing at the top of the list. Their names end with the listing's id. */
const topProducts = (listing: Listing): PriceOption[] => [
  { title: '7 天', name: `recruit_top_7_${listing.id}` },
  { title: '30 天', name: `recruit_top_30_${listing.id}` },
];

/** Returns the state of the paid place at the top, which only the owner sees. */
function topBar(world: World, listing: Listing): Partial<RecruitRecord> {
  const left = (listing.toppedUntil?.getTime() ?? 0) - world.now().getTime();
  if (left > 0) {
    // Rounds up, so 36 hours left are shown as 2 days and the last hour still as 1.
    const days = Math.ceil(left / DAY);
    return {
      top_action: 'topped',
      top_title: '置顶中',
      top_enabled: false,
      top_notification: `还会在最前面 ${days} 天`,
    };
  }
  // An unpaid listing is published by buying the first top product. For listing 12 that is
  // recruit_top_7_12.
  if (listing.status === 'pending_fq') {
    return {
      top_action: 'fq',
      top_title: '去付款',
      top_enabled: true,
      top_notification: '付款后立即上架',
      top_fq_name: topProducts(listing)[0]?.name,
    };
  }
  // A listing under review, sent back for changes or taken down still shows this button, but
  // disabled.
  return {
    top_action: 'fq',
    top_title: '开通置顶',
    top_enabled: listing.status === 'active',
    top_notification: '排到快招募的最前面',
  };
}

/**
 * The first match wins. An applicant keeps seeing 'applied' after the listing closes, and the
 * owner gets 'edit' whatever the status. The apply route goes ahead on 'apply' alone, so a change
 * here also changes who can apply.
 */
function bottomButton({ me }: Call, listing: Listing): Partial<RecruitRecord> {
  if (listing.owner === me) return { bottom_action: 'edit', bottom_title: '编辑' };
  if (listing.applicants.some(({ member }) => member === me)) {
    return { bottom_action: 'applied', bottom_title: '已报名' };
  }
  if (listing.status !== 'active') return { bottom_action: 'recruiting', bottom_title: '暂停报名' };
  return { bottom_action: 'apply', bottom_title: '我要报名' };
}

export function listingRecord(call: Call, listing: Listing): RecruitRecord {
  const { world, me, url } = call;
  const isOwner = listing.owner === me;
  // In postsAbout, 'Project' stands for a listing and 'Idea' for the project linked to it. Posts
  // by people other than the owner are dropped. Those about the listing come first, so the single
  // preview below prefers them, while total_moments counts both kinds.
  const news = [
    ...postsAbout(world, 'Project', listing.id),
    ...(listing.project_id ? postsAbout(world, 'Idea', listing.project_id) : []),
  ].filter((post) => post.by === listing.owner);
  const photos = (names: string[]) => names.map((name) => picture(call, 'photos', name));
  return {
    ...summary(call, listing),
    user_id: listing.owner.id,
    status: listing.status,
    status_formatted: STATUS_TEXTS[listing.status],
    share_url: url(`/?check_project=1&project_id=${listing.id}`),
    product: listing.product,
    customer: listing.customer,
    highlights: listing.highlights,
    start_year: listing.start_year,
    hq_city: listing.hq_city,
    current_scale: listing.current_scale,
    partner_money_min: listing.partner_money_min,
    partner_money_max: listing.partner_money_max,
    is_initial: listing.status !== 'active' && listing.status !== 'inactive',
    initial_period: listing.initial_period,
    ...(isOwner && topBar(world, listing)),
    ...bottomButton(call, listing),
    form: content.service.forms.recruit_apply,
    total_views: listing.views,
    total_applys: listing.applicants.length,
    new_applys: isOwner && !listing.seen,
    access_apply_list: isOwner,
    moments: news.slice(0, 1).map((post) => postPreview(call, post)),
    total_moments: news.length,
    new_moments: false,
    create_moment: isOwner && !news.length,
    bp: listing.bp,
    licenses: photos(listing.licenses),
    licenses_small: photos(listing.licenses),
    press_releases: listing.press.map(({ title }) => ({ title, url: url('/pages/about') })),
    onepagers: photos(listing.onepagers),
    faqs: listing.questions.map(({ title, answer }) => ({ title, slide: picture(call, 'answers', answer) })),
  };
}

/**
 * Compares member objects by identity, not by id. Editing, deleting, refreshing, the video routes
 * and the list of applicants get their listing here; applying can't, as it is for others.
 */
function ownListing({ world, member, params }: Call): Listing {
  const listing = listingById(world, params.id);
  if (listing.owner !== member()) throw new Refusal(403, { error: '只能修改自己的招募' });
  return listing;
}

/** Starts the review of a listing. A new one must be paid for after it before it is published. */
function submit(world: World, listing: Listing) {
  // A paid listing that is edited goes back to active after its review without another payment. An
  // unpaid one stops at pending_fq, and the notice then adds that payment is still due.
  const { paid } = listing;
  handIn(world, listing, () => {
    listing.status = paid ? 'active' : 'pending_fq';
    announce(
      world,
      listing.owner,
      '快招募审核',
      `“${listing.title}”已经通过审核${paid ? '' : '，付款后就会上架'}。`,
      { check_project: true, project_id: listing.id },
    );
  });
}

function create({ world, member, body, once }: Call<RecruitBody>) {
  const owner = member();
  // The object lacks the fields that the form fills, which the cast hides from the compiler.
  // takeListing therefore has to run before other code reads the listing.
  const listing = once(
    () =>
      ({
        id: world.newId(),
        owner,
        questions: [],
        press: [],
        views: 0,
        applicants: [],
        seen: true,
        paid: false,
      }) as Partial<Listing> as Listing,
  );
  // takeListing throws when the title is blank or there are no detail pictures. Running it first
  // keeps such a listing out of both the review and the table.
  takeListing(listing, body);
  submit(world, listing);
  // When once hands back a listing that is already in the table, this check prevents a second row.
  // New ones go to the front.
  if (!listings(world).includes(listing)) listings(world).unshift(listing);
  return { message: '招募已提交，审核通过后会通知你' };
}

export const listingRoutes: Routes = {
  'GET /projects': recommended,
  'GET /projects/my': (call) =>
    paged(
      listingsOf(call.world, call.member()).map((listing) => myListingRow(call, listing)),
      call.query,
    ),
  'POST /projects': withBody(listingForm, create),
  'GET /projects/:id': (call): RecruitDetailBody => {
    const listing = listingById(call.world, call.params.id);
    const isOwner = listing.owner === call.me;
    // Until it is published, a listing looks missing to everyone but its owner. One taken down can
    // still be opened.
    if (!isOwner && listing.status !== 'active' && listing.status !== 'inactive') throw notFound('招募');
    // Counted before the record is built, so total_views includes this visit. The owner's own
    // visits don't count.
    if (!isOwner) listing.views++;
    return {
      data: listingRecord(call, listing),
      price_options: topProducts(listing),
      options: content.service.options.recruit,
    };
  },
  'PUT /projects/:id': withBody(listingForm, (call) => {
    const listing = ownListing(call);
    // An active listing drops out of the recommended list here, until the review is passed. If the
    // form is refused, takeListing throws before it changes anything.
    takeListing(listing, call.body);
    submit(call.world, listing);
    return { data: listingRecord(call, listing) };
  }),
  'DELETE /projects/:id': (call) => {
    const listing = ownListing(call);
    // splice changes the array in place, so listings has to return the table itself, not a copy.
    listings(call.world).splice(listings(call.world).indexOf(listing), 1);
  },
  'PUT /projects/:id/retop': (call) => {
    const listing = ownListing(call);
    // Refuses a second refresh on the same day, and any refresh of a listing that isn't active.
    if (action(call.world, listing).action !== 'lift') {
      throw new Refusal(422, { info: limitText(listing.owner, 'refreshes') });
    }
    listing.liftedAt = call.world.now();
  },
  'POST /projects/:id/update_video': withBody(videoForm, (call) => {
    // The video is set without submit, so the listing keeps its status.
    ownListing(call).video = call.body.video;
  }),
  'DELETE /projects/:id/remove_video': (call) => {
    delete ownListing(call).video;
  },
  'PUT /projects/:id/apply': withBody(answersForm, (call) => {
    const listing = listingById(call.world, call.params.id);
    // The check belongs inside once. After the first run the member is among the applicants, and a
    // repeat of the same request would be refused as already applied.
    const application = call.once(() => {
      if (bottomButton(call, listing).bottom_action !== 'apply') {
        throw new Refusal(422, { info: '现在不能报名' });
      }
      const added = applicant(call);
      listing.applicants.unshift(added);
      listing.seen = false;
      notify(call.world, added.member, listing.owner, '报名了你的快招募', {
        check_project: true,
        project_id: listing.id,
      });
      return added;
    });
    // Stays outside once, so when once returns the earlier application, its answers are replaced
    // by those just sent.
    application.answers = texts(call.body.form_data);
  }),
  'GET /projects/:id/partners': (call) => {
    const listing = ownListing(call);
    // Opening the list clears the owner's new_applys mark, which the next application sets again.
    listing.seen = true;
    // Pass the listing's own array, not a copy. The export finds its earlier address by comparing
    // this array by identity, and a copy would get a new address each time.
    return applicantList(call, {
      title: listing.title,
      form: content.service.forms.recruit_apply,
      applicants: listing.applicants,
    });
  },
};
