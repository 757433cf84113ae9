/*
 * Follows links through the real notification handler and a real navigator with the app's own
 * routes, and then looks at where the member ends up. The main table runs a link from several
 * starting tabs and reduces each outcome to one sign, so a change in the handler or in the stacks
 * of a route shows up as a changed cell. The other tests cover links to a tab's first page,
 * competing keys, malformed input, guests and the delay at launch.
 */
import { routes } from './routes';
import { type Link, NotificationHandler } from './shell/NotificationHandler';
import type { BranchName } from './shell/navigation';
import { createNavigator } from './shell/navigator';
import { UserToken } from './shell/UserToken';

const ids = {
  idea_id: 1,
  user_id: '2',
  event_id: 3,
  club_id: 4,
  project_id: 5,
  web_url: 'https://x',
  jd_id: 6,
};

// Set anew before each test, because the test for guests clears the token.
beforeEach(() => UserToken.setToken('token'));

/** Follows the link from a tab with one more page open above its first. */
function follow(tab: string, link: Partial<Link>) {
  const navigator = createNavigator(routes, { stack: 'Launch', name: 'Launch' });
  const steps = navigator.steps();
  if (tab !== 'Launch') {
    steps.navigate(tab as BranchName);
    steps.push('EliteHistory');
  }
  // `link` is spread last, so a test can replace `currentRoute`, even with undefined.
  NotificationHandler.handleNotification({ navigator: steps, currentRoute: tab, ...link });
  const { stack, pages } = navigator.get();
  // The top page is spread into the result, so `name` and `params` are those of the page the
  // member sees, while `names` lists the whole stack from its first page up.
  return { stack, names: pages[stack]?.map(({ name }) => name), ...navigator.top() };
}

// One column for each current tab: Home, Idea, VIPRoom, Connection and Profile, and one for a call without a
// tab on Home. "+" means above the open page, "-" above the first page of the same tab. A letter names the tab
// in which the page opens, above its first one.
const H = 'Home';
const I = 'Idea';
const C = 'Connection';
const P = 'Profile';
test.each([
  ['check_idea', 'IdeaDetail', { ideaId: 1 }, ['+', '+', I, '+', '+', I]],
  ['check_moment', 'Moments', {}, ['+', H, H, H, H, '-']],
  ['check_user', 'HomeDetail', { userId: '2' }, ['+', '+', H, '+', '+', '-']],
  ['check_event_group', 'SourceList', { sourceId: 3 }, ['+', H, H, H, H, '-']],
  ['check_friend_request', 'HomeDetail', { userId: '2' }, ['+', '+', C, '+', '+', C]],
  ['check_clubs', 'GroupDetail', { groupId: 4 }, [C, C, C, '+', C, C]],
  ['check_events', 'EventDetail', { eventId: 3 }, [C, C, C, '+', C, C]],
  ['check_notifications', 'InteractionMessage', {}, [C, C, C, '+', C, C]],
  ['check_official_notifications', 'SystemMessage', {}, [C, C, C, '+', C, C]],
  ['check_introductions', 'ContactHistory', {}, [C, C, C, '+', C, C]],
  ['check_vip_purchase', 'Elite', {}, [P, P, P, P, '+', P]],
  ['check_promo_purchase', 'Elite', { version: 'user_top_card' }, [P, P, P, P, '+', P]],
  ['check_zuzuduvazu_purchase', 'BusIntroduction', {}, [P, P, P, P, '+', P]],
  ['check_my_ideas', 'MyIdea', { showEdit: true }, ['+', '+', P, '+', '+', P]],
  ['check_tasks', 'Mission', {}, [P, P, P, P, '+', P]],
  ['check_share', 'Invitation', {}, [P, P, P, P, '+', P]],
  ['check_job_descriptions', 'NeedList', { isEditMode: false, noButton: true }, [P, P, P, P, '+', P]],
  ['check_wechat', 'SocialBind', {}, [P, P, P, P, '+', P]],
  ['check_verification', 'VerificationList', {}, [P, P, P, P, '+', P]],
  ['check_profile_edit', 'CurrentProfile', { userId: '2' }, [P, P, P, P, '+', P]],
  ['check_project', 'RecruitDetail', { recruitId: 5 }, ['+', '+', '+', '+', '+', '-']],
  ['check_web', 'WebPage', { uri: 'https://x' }, ['+', '-', '-', '+', '+', '-']],
  ['check_zuzuduvazu_create', 'BusHistory', {}, [C, C, C, '+', '+', C]],
  ['check_moments', 'Moments', {}, ['+', H, H, H, H, '-']],
  ['check_verticals', 'SourceType', {}, ['+', H, H, H, H, '-']],
  ['check_jd', 'PositionDetail', { id: 6 }, ['+', '-', '+', '-', '-', '-']],
])('%s opens %s', (key, route, params, places) => {
  // The value false shows that the presence of a key counts, not its value. `pid` is there to
  // check that it reaches the opened page.
  const redirect = { ...ids, [key]: false, pid: 'ad' };
  const callers = ['Home', 'Idea', 'VIPRoom', 'Connection', 'Profile', ''];
  const found = callers.map((tab) => {
    // The empty entry stands for the call without a tab. It still starts on Home, but its
    // undefined `currentRoute` hides that from the handler.
    const link = tab ? {} : { currentRoute: undefined, needPopToTop: true };
    const end = follow(tab || 'Home', { redirect, ...link });
    expect(end.name).toBe(route);
    if (tab === 'Home') expect(end.params).toEqual({ ...params, pid: 'ad' });
    // Looks at the pages between the first and the last. If the open page survived, it must be the
    // only one there; if not, the new page must lie directly above the first.
    expect(end.names?.slice(1, -1)).toEqual(end.names?.includes('EliteHistory') ? ['EliteHistory'] : []);
    // From Home, the pages "Home, EliteHistory, IdeaDetail" give "+" and "Home, Moments" would
    // give "-". An end in the stack Idea gives "Idea", whatever lies in it.
    if (end.stack !== (tab || 'Home')) return end.stack;
    return end.names?.includes('EliteHistory') ? '+' : '-';
  });
  expect(found).toEqual(places);
});

test.each([
  ['check_users', 'Home', 'Home'],
  ['check_messages', 'Connection', 'Connection'],
  ['check_ideas', 'Idea', 'Idea'],
  ['check_projects', 'Idea', 'Idea'],
])('%s shows the first page of %s', (key, stack) => {
  for (const tab of ['Home', 'Idea', 'Profile']) {
    const end = follow(tab, { redirect: { [key]: 1, pid: 'ad' } });
    // The exact list of names shows that the page opened above the first is gone, even where the
    // link leads to the current tab.
    expect(end).toMatchObject({ stack, names: [stack], params: { pid: 'ad' } });
  }
});

test('the handler’s order decides which key of a link counts, and check_ads opens nothing', () => {
  const routeOf = (redirect: object | string) => follow('Home', { redirect: redirect as never }).name;
  // `check_idea` wins although it is written second, so the order of keys in the link has no
  // influence.
  expect(routeOf({ check_user: 1, user_id: 2, check_idea: 1 })).toBe('IdeaDetail');
  // This line and the next place `check_ads` in the handler's order: it comes before
  // `check_share`, which it stops here, and after `check_tasks`, which still opens Mission.
  expect(routeOf({ check_share: 1, check_ads: 1 })).toBe('EliteHistory');
  expect(routeOf({ check_ads: 1, check_tasks: 1 })).toBe('Mission');
  expect(routeOf({ check_events: 1, one_pager: false })).toBe('ImageEvent');
  expect(routeOf(JSON.stringify({ check_idea: 1 }))).toBe('IdeaDetail');
  expect(follow('Idea', { redirect: { check_my_ideas: 1 } }).params).toEqual({});
});

// Covers broken JSON, JSON that isn't an object with a known key, and `constructor`, which a plain
// lookup would find on any ordinary object. The page that was open must stay on top.
test.each<unknown>([
  null,
  undefined,
  '',
  '{',
  'null',
  '7',
  '[]',
  '"check_idea"',
  {},
  { constructor: 1 },
  { check_it: 1 },
])('%j opens nothing', (redirect) =>
  expect(follow('Home', { redirect: redirect as never }).name).toBe('EliteHistory'),
);

test('for a guest, a page opens in a tab that guests can use, if possible', () => {
  UserToken.setToken('');
  // A member on Idea is taken to Connection by this link, as the table shows. EventDetail is also
  // in the stack of Idea, so a guest stays there. InteractionMessage exists only in Connection, so
  // the next link has no other choice.
  expect(follow('Idea', { redirect: { check_events: 1, event_id: 3 } }).stack).toBe('Idea');
  expect(follow('Idea', { redirect: { check_notifications: 1 } }).stack).toBe('Connection');
});

test('a link of the launch ad waits until the launch screen is about to leave', () => {
  jest.useFakeTimers();
  const navigator = createNavigator(routes, { stack: 'Launch', name: 'Launch' });
  const ad = { navigator: navigator.steps(), currentRoute: 'Launch', needPopToTop: true, fromLaunch: true };
  NotificationHandler.handleNotification({ ...ad, redirect: { check_vip_purchase: 1 } });
  // Stops one millisecond short of the 400 that the handler waits, so both a shorter and a longer
  // delay would fail.
  jest.advanceTimersByTime(399);
  expect(navigator.top().name).toBe('Launch');
  jest.advanceTimersByTime(1);
  // The empty object matches whatever page comes first. The array still fixes the count: Elite
  // lies directly above the first page of Profile.
  expect(navigator.get()).toMatchObject({ stack: 'Profile', pages: { Profile: [{}, { name: 'Elite' }] } });
});
