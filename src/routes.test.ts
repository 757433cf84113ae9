/*
 * Describes the rules of the navigator by running it on the app's real route table. Most cases
 * start in the tabs, take some steps and compare the current stack, written as one line of text.
 * The longer tests follow forms that have to survive an expired sign-in or a notification, and
 * there the order of steps matters, since each check builds on the state left by the one before.
 * The expected results depend on the stacks and ids in `routes`, so a change there can break them.
 */
import { routes } from './routes';
import type { Inner, Steps } from './shell/navigation';
import { createNavigator } from './shell/navigator';

function start(tab: 'Tab' | 'Profile' = 'Tab') {
  const navigator = createNavigator(routes, { stack: 'Launch', name: 'Launch' });
  const steps = navigator.steps();
  steps.navigate(tab);
  /** Returns the current stack and its pages, each with the ids from its parameters. */
  const where = () => {
    const { stack, pages } = navigator.get();
    // Writes the values of the parameters behind the name: HomeDetail with `userId` 1 reads
    // "HomeDetail 1". The number 1 and the text "1" look the same here.
    const names = pages[stack]?.map(({ name, params }) => [name, ...Object.values(params)].join(' '));
    return `${stack}: ${names?.join(', ')}`;
  };
  return { navigator, steps, where };
}

const member = (userId: number | string) => ['HomeDetail', { userId }] as const;

test.each<[string, (steps: Steps) => void, string]>([
  ['a route that the stack has opens there', (to) => to.navigate('Elite'), 'Home: Home, Elite'],
  [
    'an open page is shown again with the new parameters, and what lay above it is gone',
    (to) => {
      to.navigate('SourceList', { sourceId: 1 });
      to.navigate('Elite');
      // SourceList is recognised by its `sourceId`, so the added title updates the open page, and
      // Elite above it is closed.
      to.navigate('SourceList', { sourceId: 1, title: 'x' });
    },
    'Home: Home, SourceList 1 x',
  ],
  [
    'another record gets a page of its own; the same one doesn’t, whether its id is a number or a text',
    (to) => {
      to.navigate(...member(1));
      to.navigate(...member(2));
      // After two steps the pages are Home, HomeDetail 1 and HomeDetail 2. The text "1" matches
      // the first of the two, so the navigator returns to it and drops HomeDetail 2.
      to.navigate(...member('1'));
    },
    'Home: Home, HomeDetail 1',
  ],
  [
    'a push always makes a new page',
    (to) => {
      to.push(...member(1));
      to.push(...member(1));
    },
    'Home: Home, HomeDetail 1, HomeDetail 1',
  ],
  ['a tab by its name', (to) => to.navigate('VIPRoom'), 'VIPRoom: PositionIndex'],
  [
    'a page inside a tab',
    (to) => to.navigate('Profile', { screen: 'CurrentProfile', params: { userId: 7 } }),
    'Profile: Profile, CurrentProfile 7',
  ],
  ['a route of another tab only', (to) => to.navigate('Setting'), 'Profile: Profile, Setting'],
  ['a route of another branch only', (to) => to.navigate('SignupTwo'), 'Signup: Login, SignupTwo'],
  ['a single page in another branch', (to) => to.reset('SignupThree', { pid: '7' }), 'Signup: SignupThree 7'],
  ['an unknown name', (to) => to.navigate('constructor' as 'Home'), 'Home: Home'],
  [
    'an unknown page inside a tab',
    (to) => to.navigate('Profile', { screen: 'Nothing' } as unknown as Inner),
    'Home: Home',
  ],
  [
    'several pages back at once, but never past the first',
    (to) => {
      to.push('EliteHistory');
      to.push('Elite');
      to.push('BusTicket', { product_name: 'vip_month' });
      // Takes away BusTicket and Elite and leaves Home and EliteHistory. The pop of 9 further down
      // meets only two pages above Home and must stop at Home.
      to.pop(2);
      to.push('Elite');
      to.pop(9);
    },
    'Home: Home',
  ],
])('%s', (_, take, end) => {
  const { steps, where } = start();
  take(steps);
  expect(where()).toBe(end);
});

test('tabs keep their pages until the branch is left', () => {
  const { steps, where } = start();
  steps.navigate('EliteHistory');
  steps.navigate('Idea');
  steps.navigate('Home');
  expect(where()).toBe('Home: Home, EliteHistory');
  // Signup is in another branch, so this step ends the tabs' memory, whereas the change to Idea
  // and back above kept EliteHistory open.
  steps.navigate('Signup');
  steps.navigate('Tab');
  expect(where()).toBe('Home: Home');
});

test('a form on which the sign-in expired is kept for the member, but closed for a guest', () => {
  const isForm = (name: string) => name === 'ComposeIdea';
  const navigator = createNavigator(routes, { stack: 'Idea', name: 'Idea' }, { isForm });
  const steps = navigator.steps();
  const open = () => navigator.get().pages[navigator.get().stack]?.map(({ name }) => name);
  const expire = () => {
    steps.navigate('MyIdea');
    steps.navigate('ComposeIdea');
    // Lies above the form and isn't a form by `isForm`, so it must be gone after `resume`, just
    // like MyIdea below the form.
    steps.navigate('BPUpload', { callBack: () => {} });
    steps.navigate('Signup');
    steps.navigate('Login');
    steps.navigate('ResetPassword');
  };
  expire();
  steps.resume();
  // The other pages are closed, because their data may have been cleared at the sign-out.
  expect(open()).toEqual(['Idea', 'ComposeIdea']);
  expire();
  // Entering the tabs without `resume` is the way of a guest. It gives the form up for good, so
  // the later `resume` finds nothing to restore.
  steps.navigate('Tab');
  expect(open()).toEqual(['Home']);
  steps.navigate('Signup');
  steps.resume();
  expect(open()).toEqual(['Home']);
});

test('a form from which a notification leads away returns by Back, by its tab, and never after it was sent', () => {
  const isForm = (name: string) => /Contact$|ComposeIdea/.test(name);
  const navigator = createNavigator(routes, { stack: 'Connection', name: 'Connection' }, { isForm });
  const steps = navigator.steps();
  const open = () => {
    const { stack, pages } = navigator.get();
    return [stack, ...(pages[stack] ?? []).slice(1).map(({ name }) => name)].join(' ');
  };
  const messages = () => steps.follow(() => steps.navigate('Connection'));
  steps.navigate('EliteHistory');
  steps.navigate('Contact', { userId: 7 });
  // The page object itself is kept. Comparing by identity proves that this very page returns, and
  // not a new one of the same name with empty fields.
  const form = navigator.top();

  // Back closes what the notification has opened, and then shows the form.
  steps.follow(() => steps.navigate('Idea', { screen: 'IdeaDetail', params: { ideaId: 1 } }));
  expect(open()).toBe('Idea IdeaDetail');
  steps.navigate('Elite');
  steps.goBack();
  expect(open()).toBe('Idea IdeaDetail');
  steps.goBack();
  // EliteHistory lay below the form before the notification and doesn't come back with it.
  expect(open()).toBe('Connection Contact');
  expect(navigator.top()).toBe(form);

  // A notification can also lead to the first page of the same tab.
  messages();
  expect(open()).toBe('Connection');
  steps.navigate('AddressBook');
  steps.goBack();
  // Going back from AddressBook only closes that page. The form returns with the next step back,
  // from the first page of the tab.
  expect(open()).toBe('Connection');
  navigator.back();
  expect(navigator.top()).toBe(form);
  messages();
  steps.navigate('Home');
  steps.navigate('Connection');
  // Here no step back is needed: leaving for Home and choosing the tab again brings the form up.
  expect(navigator.top()).toBe(form);

  steps.follow(() => steps.navigate('Connection', { screen: 'Connection' }), false);
  expect(open()).toBe('Connection');
  navigator.back();
  expect(navigator.top()).toBe(form);

  // A form above another one, and a form that was opened while another one waits.
  steps.navigate('ComposeIdea');
  messages();
  navigator.back();
  // Two forms directly above each other return together and in their order.
  expect(open()).toBe('Connection Contact ComposeIdea');
  steps.goBack();
  messages();
  steps.navigate('ComposeIdea');
  messages();
  navigator.back();
  // Now two forms wait separately, and the later one returns first. Contact follows only after
  // ComposeIdea is closed and one more step back is taken.
  expect(open()).toBe('Connection ComposeIdea');
  steps.goBack();
  navigator.back();
  expect(navigator.top()).toBe(form);

  messages();
  // The waiting form closes itself by its own key, as a form can after sending. It no longer
  // counts as open, so the step back leads from Connection to Home instead of to the form.
  navigator.steps(form.key).goBack();
  expect([navigator.isOpen(form.key), navigator.back(), open()]).toEqual([false, true, 'Home']);
});

test('a page that is closed or covered can only change itself', () => {
  const { navigator, steps, where } = start();
  steps.push('EliteHistory');
  // These steps are bound to the key of EliteHistory, not to whatever page is on top.
  const history = navigator.steps(navigator.top().key);
  steps.push('Elite');
  history.setParams({ used: 1 });
  expect(where()).toBe('Home: Home, EliteHistory 1, Elite');
  history.goBack();
  // The first call removed EliteHistory from below Elite. The second comes from a page that is
  // already closed and must not take Elite away.
  history.goBack();
  expect(where()).toBe('Home: Home, Elite');
});

test('the back key leads to the page before, to the first tab and out of the app', () => {
  const { navigator, steps, where } = start('Profile');
  steps.push('Setting');
  expect([navigator.back(), where()]).toEqual([true, 'Profile: Profile']);
  expect([navigator.back(), where()]).toEqual([true, 'Home: Home']);
  // False tells the caller that nothing was left to go back to, so the platform may close the app.
  expect(navigator.back()).toBe(false);
});

test('a navigator with one stack opens all pages there and reports when the member leaves it', () => {
  const onLeave = jest.fn();
  const first = { stack: 'Home', name: 'HomeDetail', params: { userId: 1 } } as const;
  const navigator = createNavigator(routes, first, { only: ['Home'], onLeave });
  const steps = navigator.steps();
  steps.navigate('Profile', { screen: 'Elite', params: { entry: 'friends' } });
  steps.navigate('Setting');
  steps.navigate('Signup');
  // Elite is also in the Home stack, so it opens there although Profile was asked for. Setting and
  // the sign-in have no page in that stack, and those steps change nothing.
  expect(navigator.get().pages.Home?.map(({ name }) => name)).toEqual(['HomeDetail', 'Elite']);
  steps.goBack();
  expect(onLeave).not.toHaveBeenCalled();
  steps.goBack();
  expect(onLeave).toHaveBeenCalledTimes(1);
});
