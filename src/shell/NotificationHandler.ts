import { wechat } from '../platform/wechat';
import type { Place, Redirect } from '../store/records/common';
import { member } from './member';
import type { BranchName, Given, ParamsOf, RouteName, Steps } from './navigation';

export interface Link {
  /** A redirect, or its JSON text. It may come from outside the app. If it makes no sense, it is ignored. */
  redirect?: Redirect | string | null;
  /** The navigation of a screen or of the whole app. */
  navigator?: Steps | null;
  /** The caller's tab, `Launch`, or the name of another screen. */
  currentRoute?: string;
  needPopToTop?: boolean;
  /** Called from the launch screen: the page opens a moment later, after that screen has closed. */
  fromLaunch?: boolean;
}

interface Journey extends Link {
  redirect: Redirect;
  navigator: Steps;
}

const LAUNCH_DELAY = 400;

/** For each tab, the routes that links open in it although they belong to another tab. */
const allowed: Partial<Record<string, RouteName[]>> = {
  Home: [
    'HomeDetail',
    'WebPage',
    'IdeaDetail',
    'Moments',
    'MyIdea',
    'ImageEvent',
    'SourceList',
    'PositionDetail',
  ],
  VIPRoom: ['PositionDetail'],
  Idea: ['IdeaDetail', 'MyIdea', 'HomeDetail', 'ImageEvent'],
  Connection: [
    'EventDetail',
    'GroupDetail',
    'SystemMessage',
    'HomeDetail',
    'InteractionMessage',
    'MyIdea',
    'ContactHistory',
    'IdeaDetail',
    'WebPage',
    'BusHistory',
    'ImageEvent',
  ],
  Profile: [
    'HomeDetail',
    'CurrentProfile',
    'BusIntroduction',
    'BusHistory',
    'VerificationList',
    'MyIdea',
    'SocialBind',
    'Elite',
    'WebPage',
    'IdeaDetail',
    'Mission',
    'Invitation',
    'NeedList',
  ],
};

/** Guests can't open these two tabs: they would see the sign-in instead of the linked page. */
const forMembers = (tab: string | undefined) => tab === 'Connection' || tab === 'Profile';

const isAllowed = (tab: string | undefined, route: RouteName) =>
  tab !== undefined && Object.hasOwn(allowed, tab) && !!allowed[tab]?.includes(route);

function lead<Name extends RouteName>(
  journey: Journey,
  tab: string | undefined,
  route: Name,
  own: Partial<ParamsOf<Name>> = {},
) {
  const { redirect, navigator, currentRoute, needPopToTop, fromLaunch } = journey;
  const params = redirect.pid === undefined ? own : { ...own, pid: redirect.pid };
  const go = (switchFirst: boolean) => {
    if (switchFirst && (member.token || !forMembers(tab))) navigator.navigate(tab as BranchName);
    // The link may lack parameters. The page then shows an error.
    navigator.navigate(route, ...([params] as Given<Name>));
  };
  const elsewhere = tab !== currentRoute;
  if (fromLaunch) {
    setTimeout(go, LAUNCH_DELAY, tab !== undefined && elsewhere && tab !== 'Home');
    return;
  }
  const staysHere = isAllowed(currentRoute, route);
  const hasList = currentRoute !== undefined && Object.hasOwn(allowed, currentRoute);
  const open = () => go(tab !== undefined && elsewhere && !staysHere);
  if (needPopToTop || (elsewhere && hasList && !staysHere)) navigator.follow(open);
  else open();
}

/**
 * Returns the handler for a key that opens this route in this tab. The type only allows parameters that the
 * route has.
 */
const to =
  <Name extends RouteName, Own extends Partial<ParamsOf<Name>>>(
    tab: string | undefined,
    route: Name,
    params?: (redirect: Redirect) => Own & Record<Exclude<keyof Own, keyof ParamsOf<Name>>, never>,
  ) =>
  (journey: Journey) =>
    lead(journey, tab, route, params?.(journey.redirect));

const anywhere = undefined;

/**
 * The handlers by key. If a redirect contains several keys, the first in this order counts. The keys' values
 * don't matter.
 */
const keys: Record<Place, (journey: Journey) => void> = {
  check_idea: to('Idea', 'IdeaDetail', ({ idea_id }) => ({ ideaId: idea_id })),
  check_moment: to('Home', 'Moments'),
  check_user: to('Home', 'HomeDetail', ({ user_id }) => ({ userId: user_id })),
  check_event_group: to('Home', 'SourceList', ({ event_id }) => ({ sourceId: event_id })),
  check_friend_request: to('Connection', 'HomeDetail', ({ user_id }) => ({ userId: user_id })),
  check_clubs: to('Connection', 'GroupDetail', ({ club_id }) => ({ groupId: club_id })),
  check_events(journey) {
    const pictures = Object.hasOwn(journey.redirect, 'one_pager');
    const params = { eventId: journey.redirect.event_id };
    lead(journey, 'Connection', pictures ? 'ImageEvent' : 'EventDetail', params);
  },
  check_messages: to(anywhere, 'Connection'),
  check_notifications: to('Connection', 'InteractionMessage'),
  check_official_notifications: to('Connection', 'SystemMessage'),
  check_introductions: to('Connection', 'ContactHistory'),
  check_vip_purchase: to('Profile', 'Elite'),
  check_promo_purchase: to('Profile', 'Elite', () => ({ version: 'user_top_card' })),
  check_zuzuduvazu_purchase: to('Profile', 'BusIntroduction'),
  check_my_ideas: (journey) =>
    lead(journey, 'Profile', 'MyIdea', journey.currentRoute === 'Home' ? { showEdit: true } : {}),
  check_tasks: to('Profile', 'Mission'),
  check_ads: () => {},
  check_share: to('Profile', 'Invitation'),
  check_job_descriptions: to('Profile', 'NeedList', () => ({ isEditMode: false, noButton: true })),
  check_wechat: to('Profile', 'SocialBind'),
  check_verification: to('Profile', 'VerificationList'),
  check_profile_edit: to('Profile', 'CurrentProfile', ({ user_id }) => ({ userId: user_id })),
  check_project: (journey) =>
    lead(journey, journey.currentRoute, 'RecruitDetail', { recruitId: journey.redirect.project_id }),
  check_web(journey) {
    const { web_url: uri } = journey.redirect;
    if (uri && typeof uri === 'string') lead(journey, anywhere, 'WebPage', { uri });
  },
  check_zuzuduvazu_create: to(anywhere, 'BusHistory'),
  check_projects({ redirect: { pid }, navigator, fromLaunch }) {
    const go = () => navigator.navigate('Idea', { screen: 'Idea', params: { pid } });
    if (fromLaunch) setTimeout(go, LAUNCH_DELAY);
    else navigator.follow(go, false);
  },
  check_users: to(anywhere, 'Home'),
  check_ideas: to(anywhere, 'Idea'),
  check_moments: to('Home', 'Moments'),
  check_verticals: to('Home', 'SourceType'),
  check_kf({ redirect: { url, corp_id = '' } }) {
    if (url) wechat.openCustomerServiceChat({ url, corp_id }).then(console.log, console.warn);
  },
  check_jd: to(anywhere, 'PositionDetail', ({ jd_id }) => ({ id: jd_id })),
};

const placesInOrder = Object.keys(keys) as Place[];

function parse(redirect: Link['redirect']): Redirect | undefined {
  try {
    const record = typeof redirect === 'string' ? JSON.parse(redirect) : redirect;
    return record && typeof record === 'object' ? record : undefined;
  } catch {
    return undefined;
  }
}

export const NotificationHandler = {
  /** Opens the page to which a link from the server leads. */
  handleNotification({ redirect: given, navigator, ...rest }: Link): void {
    const redirect = parse(given);
    const key = redirect && placesInOrder.find((name) => Object.hasOwn(redirect, name));
    if (redirect && key && navigator) keys[key]({ ...rest, redirect, navigator });
  },
};
