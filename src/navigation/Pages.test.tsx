/*
 * Renders Pages with a navigator from createNavigator and small screens defined here, then checks
 * the title bar, going back, focus events, late or failing screens and tabs rendered in advance.
 * The last but one test renders TabBar by itself. Tests move between pages through the navigator's
 * steps inside act, so that effects have run before the checks. Results are read from the DOM,
 * from navigator.top() or from `heard`, a log which the screens and callbacks push to and which is
 * emptied before each test.
 */
import { act, fireEvent, render, screen } from '@testing-library/react';
import { useEffect, useState } from 'react';
import { Text } from 'react-native';
import { goBack } from '../platform/backHandler';
import { type Header, type ScreenProps, useHeader } from '../shell/navigation';
import { createNavigator } from '../shell/navigator';
import { onDemand } from '../shell/onDemand';
import { UserToken } from '../shell/UserToken';
import { Pages, type Route, type Routes } from './Pages';
import { type Tab, TabBar } from './TabBar';

const heard: string[] = [];

/**
 * Takes its header from the route's parameters, so a test chooses the header through the second
 * argument of navigate. Pressing the text logs the page's name and whether it is focused.
 */
function Page({ navigation, route: { name, params } }: ScreenProps) {
  useHeader((params as { header?: Header }).header ?? {});
  return <Text onPress={() => heard.push(`${name} ${navigation.isFocused()}`)}>{name}</Text>;
}

function Listener({ navigation }: ScreenProps) {
  // addListener returns the function that removes the listener, which the effect passes on as its
  // cleanup.
  useEffect(() => navigation.addListener('focus', () => heard.push('focus')), [navigation]);
  useEffect(() => navigation.addListener('blur', () => heard.push('blur')), [navigation]);
  return null;
}

function FirstTab(props: ScreenProps) {
  // A state initialiser runs while rendering, and only on the first render of a mounted component.
  // It therefore logs even on a hidden page, whose effects don't run, and a second 'drawn' would
  // mean that the page was mounted anew.
  useState(() => heard.push('drawn'));
  return <Listener {...props} />;
}

const stacks: Route['stacks'] = ['Home', 'Connection'];
const plain: Route = { stacks, screen: Page };

/**
 * Home and Connection always exist, and a test adds or replaces routes. The cast hides that the
 * other routes are undefined, so a test may only open pages that it has listed.
 */
function show(routes: Partial<Routes>) {
  const all = { Home: plain, Connection: plain, ...routes } as Routes;
  const navigator = createNavigator(all, { stack: 'Home', name: 'Home' });
  render(<Pages navigator={navigator} routes={all} />);
  return { navigator, steps: navigator.steps() };
}

beforeEach(() => {
  heard.length = 0;
});

test.each<[string, Header, string | undefined]>([
  ['the route table’s title for this stack', { title: 'own' }, '2度人脉动态'],
  ['a header title of the screen before it', { headerTitle: '动态通知' }, '动态通知'],
  ['also an empty one', { headerTitle: '' }, undefined],
])('the bar shows %s', (_, header, title) => {
  // Moments opens in the Home stack, so the bar's title for Home applies and the one for
  // Connection must not show. It wins over the screen's `title` but loses to `headerTitle`. An
  // empty headerTitle wins too, because ?? skips only null and undefined; no heading is then found
  // and the text is undefined.
  const { steps } = show({
    Moments: { ...plain, bar: { title: { Home: '2度人脉动态', Connection: '动态' } } },
  });
  act(() => steps.navigate('Moments', { header } as object));
  expect(screen.queryByRole('heading')?.textContent).toBe(title);
});

test('the bar shows the screen’s title and button, and the back arrow', () => {
  const { navigator, steps } = show({ Moments: { ...plain, bar: {} } });
  const button = { title: '完成', onPress: () => heard.push('done') };
  act(() => steps.navigate('Moments', { header: { title: '林知夏', button } } as object));
  expect(screen.getByRole('heading').textContent).toBe('林知夏');
  fireEvent.click(screen.getByText('完成'));
  expect(heard).toEqual(['done']);
  fireEvent.click(screen.getByLabelText('返回'));
  expect(navigator.top().name).toBe('Home');
});

test('a screen with unsaved changes handles the back arrow and the back key while it is in front', () => {
  const { navigator, steps } = show({ Moments: { ...plain, bar: {} } });
  act(() => steps.navigate('Moments', { header: { onBack: () => heard.push('asked') } } as object));
  fireEvent.click(screen.getByLabelText('返回'));
  // The arrow calls the screen's onBack directly, while the back key reaches it through the
  // handler that the page registers while focused. Each adds one 'asked', and neither closes the
  // page.
  goBack();
  expect(heard).toEqual(['asked', 'asked']);
  expect(navigator.top().name).toBe('Moments');
  // Covering the page ends its focus, which removes its handler. With no handler left, goBack
  // returns false.
  act(() => steps.push('Connection'));
  expect(goBack()).toBe(false);
});

test('a screen is told when it comes to the front, also if its code loads later', async () => {
  let arrive: (module: { default: typeof Listener }) => void = () => {};
  // Keeps the promise open until the test calls `arrive`. The loader has to run first, since until
  // then `arrive` is the empty function from the line above.
  const late = onDemand<ScreenProps>(() => new Promise((resolve) => (arrive = resolve)));
  const { steps } = show({ EliteHistory: { ...plain, screen: late } });
  act(() => steps.navigate('EliteHistory'));
  // The asynchronous act also lets promise callbacks finish. That matters because addListener
  // reports a focus that came before the listener in such a callback.
  await act(async () => arrive({ default: Listener }));
  expect(heard).toEqual(['focus']);
  act(() => steps.push('Connection'));
  act(() => steps.goBack());
  // Covering the page gives one 'blur' and allows the next 'focus' to be told, so coming back is
  // announced again, exactly once.
  expect(heard).toEqual(['focus', 'blur', 'focus']);
});

test('a screen whose code can’t be loaded offers to try again and to go back', async () => {
  jest.spyOn(console, 'error').mockImplementation();
  // The first load fails and later ones succeed, so the test passes only if trying again calls the
  // loader a second time instead of reusing the rejected promise.
  const load = jest.fn().mockRejectedValueOnce(new Error('offline')).mockResolvedValue({ default: Page });
  const { steps } = show({ EliteHistory: { ...plain, screen: onDemand(load) } });
  await act(async () => steps.navigate('EliteHistory'));
  // This route has no bar, so the back button comes from the header given to the boundary around
  // the screen.
  expect(screen.getByRole('button', { name: '返回' })).toBeTruthy();
  await act(async () => fireEvent.click(screen.getByText('点我重试')));
  expect(screen.getByText('EliteHistory')).toBeTruthy();
});

test('a malformed title only breaks its own page, which can still be closed', () => {
  jest.spyOn(console, 'error').mockImplementation();
  const { navigator, steps } = show({ Moments: { ...plain, bar: {} } });
  // React throws when it is asked to render a plain object as text. The bar lies inside the page's
  // outer boundary, whose own header has an empty title and still goes back.
  act(() => steps.navigate('Moments', { header: { title: { a: 1 } } } as object));
  fireEvent.click(screen.getByLabelText('返回'));
  expect(navigator.top().name).toBe('Home');
  expect(screen.getByText('Home')).toBeTruthy();
});

test('a guest who presses a tab for members is asked to sign in', () => {
  const icon = () => null;
  const tabs: Tab[] = [
    { name: 'Idea', label: '项目', icon },
    { name: 'Profile', label: '我的', icon, membersOnly: true },
  ];
  const navigate = jest.fn();
  render(<TabBar tabs={tabs} active="Home" navigation={{ navigate }} />);
  const press = () => {
    for (const tab of screen.getAllByRole('tab')) fireEvent.click(tab);
  };
  press();
  // The bar isn't rendered again after this. The second round reaches Profile because the token is
  // read at the moment of the press.
  UserToken.setToken('token');
  press();
  expect(navigate.mock.calls.flat()).toEqual(['Idea', 'Signup', 'Idea', 'Profile']);
});

test('the next tab is rendered in advance, and its effects run when it opens', () => {
  const all = { Launch: plain, Home: { ...plain, screen: FirstTab } } as unknown as Routes;
  const navigator = createNavigator(all, { stack: 'Launch', name: 'Launch' });
  // Home has no open pages yet, so its first page is rendered in a hidden Activity: 'drawn' is
  // logged, but no listener is added.
  render(<Pages navigator={navigator} routes={all} next={{ stack: 'Home', params: {} }} />);
  expect(heard).toEqual(['drawn']);
  act(() => navigator.steps().navigate('Tab'));
  // 'drawn' appears once, so the page rendered in advance is the one that opens, with its state
  // kept. Its listener is added before the page reports its focus.
  expect(heard).toEqual(['drawn', 'focus']);
});
