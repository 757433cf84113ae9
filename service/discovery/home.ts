import type {
  Ad,
  HomeFeedPage,
  NavEntry,
  PartnerRow,
  ProfileNotice,
  PromotedListing,
  Promotion,
} from '../../src/store/records/home';
import { content, type OpenContent } from '../content';
import { ridesToday } from '../membership/throughTrain';
import { unseenNotifications } from '../projects/momentNotifications';
import { published } from '../projects/projects';
import { listingRecord } from '../recruit/listings';
import { needsOf } from '../recruit/needs';
import { listings } from '../recruit/recruits';
import { relations } from '../relations';
import type { Call, Routes } from '../route';
import { gate, link, picture, projectSummary, skillRecords, userRow } from '../show';
import { topCard, toppedMembers } from '../standing';
import type { Member } from '../world';
import { greeting, lineOfTheDay } from './greeting';
import { suitability } from './likeness';
import { themeRoute } from './search';

const PER_PAGE = 10;

/**
 * The page that each member has reached in the list of partners, since the app sends no page numbers, and the
 * order of the list when the member began.
 */
const readings = () => new Map<Member, { page: number; order: Member[] }>();

/** Ids that a member has removed from the partner list. */
const hiddenRows = () => new Map<Member, Set<number>>();

/**
 * Returns a filter for the list of partners. Promoted members are left out, because they have a place of their
 * own. Members see themselves only while they use a top card.
 */
function shownTo({ world, me }: Call) {
  const promoted = new Set([
    ...content.service.promoted.map((one) => one.person),
    ...ridesToday(world).flatMap(({ by, project }) => (project ? [] : [by.slug])),
  ]);
  const hidden = me && world.table(hiddenRows).get(me);
  return (member: Member) =>
    (member !== me || topCard(world, member) !== undefined) &&
    member.steps.profile &&
    !promoted.has(member.slug) &&
    !hidden?.has(member.id) &&
    !(me && relations(world).blocks.has(me, member));
}

/** How many suitable members are listed above those who use a top card. */
const FOUND_FIRST = 3;

/** The order of the list: some suitable members first, then those with a top card, then all others. */
function partners(call: Call): Member[] {
  const { world, me } = call;
  const fits = new Map(world.members.map((member) => [member, suitability(me?.wanted ?? [], member)]));
  const fitting = world.members.filter(shownTo(call)).sort((a, b) => fits.get(b)! - fits.get(a)!);
  const topped = toppedMembers(world).filter(shownTo(call));
  // Who uses a top card looks for its place, not for partners.
  if (me && topped.includes(me)) return [...new Set([...topped, ...fitting])];
  const found = fitting.filter((member) => fits.get(member)! >= 1).slice(0, FOUND_FIRST);
  return [...new Set([...found, ...topped, ...fitting])];
}

function ads(call: Call): Ad[] {
  const sample = content.service.feed_ads as {
    title: string;
    label: string;
    cover: string;
    action: string;
    open: OpenContent;
  }[];
  return sample.map((ad, index) => ({
    type: 'Ad',
    id: 99001 + index,
    description: ad.title,
    label: ad.label,
    image: picture(call, 'ads', ad.cover),
    action: ad.action,
    redirect: link(call.world, ad.open),
  }));
}

/** The promoted members and projects: first those booked for today, then those of the sample. */
function promotions(call: Call): Promotion[] {
  const { world } = call;
  const ofMember = (member: Member, description: string): Promotion => ({
    ...userRow(call, member),
    type: 'Zuzuduvazu',
    description,
  });
  const ofProject = (slug: string, description: string) =>
    published(world, [slug]).map(
      (project): Promotion => ({
        ...projectSummary(call, project),
        type: 'Zuzuduvazu',
        idea_id: project.id,
        description,
        comments_count: project.comments.length,
        followers_count: project.followers,
      }),
    );
  const booked = ridesToday(world).flatMap(({ by, project, text, video }) => {
    const slug = world.projects.find(({ id }) => id === project)?.slug;
    const places = slug ? ofProject(slug, text) : [ofMember(by, text)];
    return places.map((place) => ({ ...place, video: video ? { cover: '', url: video } : undefined }));
  });
  const sample = (content.service.promoted as (OpenContent & { text: string })[]).flatMap(
    ({ person, project, text }) => {
      if (person) return [ofMember(world.member(person), text)];
      return project ? ofProject(project, text) : [];
    },
  );
  return [...booked, ...sample];
}

/** Returns one page of members. While there are any, it also contains a promotion and an advertisement. */
function feedRows(call: Call, order: Member[], page: number): PartnerRow[] {
  const hidden = call.me && call.world.table(hiddenRows).get(call.me);
  const rows: PartnerRow[] = order
    .slice((page - 1) * PER_PAGE, page * PER_PAGE)
    .filter(shownTo(call))
    .map((member) => userRow(call, member));
  const promotion = promotions(call)[page - 1];
  const ad = ads(call)[page - 1];
  if (ad && !hidden?.has(ad.id)) rows.splice(7, 0, ad);
  if (promotion) rows.splice(2, 0, promotion);
  return rows;
}

/** The listing promoted above the list. */
function promotedListing(call: Call): PromotedListing | undefined {
  const { world } = call;
  const place = (content.service.promoted as (OpenContent & { text: string })[]).find((one) => one.listing);
  const listing =
    place?.listing && listings(world).find((one) => one.id === world.listing(place.listing!).id);
  if (!listing) return undefined;
  const record = listingRecord(call, listing);
  return {
    id: record.id,
    avatar: record.banner,
    title: record.title,
    vertical: record.vertical,
    sub_vertical: record.sub_vertical,
    partner_model: record.partner_model,
    partner_geo: record.partner_geo,
    total_views: record.total_views,
    total_applys: record.total_applys,
    highlights: place.text,
    video: record.video ? { cover: record.banner, url: record.video } : undefined,
  };
}

const MENU_ROUTES: Record<string, Pick<NavEntry, 'route' | 'params'>> = {
  people_search: { route: 'SearchUser', params: { filterMode: true } },
  project_search: { route: 'SearchIdea', params: {} },
  clubs: { route: 'Group', params: {} },
  opportunities: { route: 'PositionIndex', params: {} },
  groups: { route: 'SourceType', params: {} },
};

const menu = (call: Call): NavEntry[] =>
  (content.service.shortcuts as { title: string; icon: string; open: OpenContent }[]).map(
    ({ title, icon, open }) => ({
      title,
      icon: { uri: picture(call, 'shortcuts', icon) },
      ...(open.theme ? themeRoute(open.theme) : MENU_ROUTES[open.page ?? '']),
    }),
  );

/** Asks members who want fewer than three skills to choose more. */
function skillDetails({ world }: Call, { wanted }: Member): HomeFeedPage['skill_details'] {
  if (wanted.length >= 3) return undefined;
  const choice = new Set([...wanted, ...content.service.popular_skills]);
  return {
    current_skills: skillRecords(world, wanted),
    popular_skills: skillRecords(world, [...choice]),
    lack_of_skills: 'other',
  };
}

/** Returns the question about what the member's profile lacks most. */
function profileNotice(me: Member): ProfileNotice {
  const { general, unverified, untagged } = content.service.question_cards;
  const card = me.verified.realname !== 'approved' ? unverified : me.wanted.length === 0 ? untagged : general;
  return {
    question: card.question,
    answer: card.answer,
    button_text: card.button,
    button_link: card.open as ProfileNotice['button_link'],
  };
}

/** Each field makes the app show one notice over the list. */
const reminders = ({ world }: Call, me: Member) => ({
  wechat_subscribe_remind: !me.linked.wechat,
  incompleteProfileText: me.bio ? undefined : content.service.prompts.profile_incomplete,
  jdAlert: me.kind === 'founder' && !needsOf(world).some((need) => need.owner === me),
  unread_moment_notifications: unseenNotifications(world, me),
});

function firstPage(call: Call): HomeFeedPage {
  const { world, me } = call;
  const order = partners(call);
  if (me) world.table(readings).set(me, { page: 1, order });
  const { search, notice_texts, options, banners } = content.service;
  return {
    data: feedRows(call, order, 1),
    login: Boolean(me),
    ...gate(call),
    ...greeting(call),
    total_user_count: world.members.length,
    navs: menu(call),
    banners: (banners as { cover: string; label: string; open: OpenContent }[]).map(
      ({ cover, label, open }) => ({
        label,
        cover: picture(call, 'banners', cover),
        redirect: link(world, open),
      }),
    ),
    project: promotedListing(call),
    notice_text: lineOfTheDay(call, notice_texts),
    top_search: search.people_placeholder,
    hot_searches: search.people_hot,
    investor_searches: options.investor_search,
    ...(me && {
      skill_details: skillDetails(call, me),
      personal_info_complete_notice: profileNotice(me),
      ...reminders(call, me),
    }),
  };
}

function nextPage(call: Call): HomeFeedPage {
  const { world } = call;
  const me = call.member();
  const { page: last, order } = world.table(readings).get(me) ?? { page: 1, order: partners(call) };
  const page = last + 1;
  world.table(readings).set(me, { page, order });
  return {
    data: feedRows(call, order, page),
    more_data: order.length > page * PER_PAGE,
    ...gate(call),
    ...reminders(call, me),
  };
}

function hide({ world, member, params }: Call) {
  const me = member();
  const hidden = world.table(hiddenRows);
  hidden.set(me, new Set(hidden.get(me)).add(Number(params.id)));
}

export const homeRoutes: Routes = {
  'GET /users': firstPage,
  'GET /users/next_users': nextPage,
  'PUT /users/:id/dislike_user': hide,
};
