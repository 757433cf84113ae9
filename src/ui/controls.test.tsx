/*
 * Renders the shared controls in a simulated browser page and checks what a member sees and which
 * callbacks run. The tables run one test body per row, with the row's first entry in the test
 * name. The tests of the notice replace the storage with a map, and those of the filter collect
 * two callbacks in one mock, so that the order and number of reports can be compared at once.
 */
import { act, fireEvent, render, screen } from '@testing-library/react';
import { type ComponentProps, createRef } from 'react';
import { Text } from 'react-native';
import { storage } from '../platform/storage';
import { Button, ButtonType } from './Button';
import { NoticeBar } from './bars/NoticeBar';
import { BannerSwiper } from './pictures/BannerSwiper';
import { RoundButton } from './RoundButton';
import { DropdownSelector, type DropdownSelectorHandle } from './search/DropdownSelector';
import { Touch } from './Touch';

const { primary, ghost, muted } = ButtonType;

// Each row gives the props, what the button shows and how many of one click get through. Loading
// replaces the title, and also own content, with a spinner. The muted type is the exception: it
// keeps its title even with `loading` set, and still ignores the click.
test.each<[string, ComponentProps<typeof Button>, shows: string, presses: number]>([
  ['enabled', { type: primary }, '邀请', 1],
  ['loading', { type: primary, loading: true }, 'spinner', 0],
  ['disabled', { type: ghost, disable: true }, '邀请', 0],
  ['muted, always inert', { type: muted, loading: true }, '邀请', 0],
  ['with own content', { content: <Text>own</Text> }, 'own', 1],
  ['with own content, loading', { content: <Text>own</Text>, loading: true }, 'spinner', 0],
])('button: %s', (_, props, shows, presses) => {
  const onPress = jest.fn();
  const { container } = render(<Button title="邀请" onPress={onPress} {...props} />);
  // A spinner has no text, so an empty button counts as "spinner" if it contains a progress bar.
  // With neither, the value is null and the test fails.
  expect(container.textContent || (screen.queryByRole('progressbar') && 'spinner')).toBe(shows);
  fireEvent.click(screen.getByRole('button'));
  expect(onPress).toHaveBeenCalledTimes(presses);
});

// Both halves of the key stroke are sent, because a control that reacted to each of them would
// switch on and straight off again.
test.each(['checkbox', 'radio', 'switch', 'tab'] as const)('the space key presses a %s once', (role) => {
  const onPress = jest.fn();
  render(<Touch role={role} onPress={onPress} />);
  fireEvent.keyDown(screen.getByRole(role), { key: ' ' });
  fireEvent.keyUp(screen.getByRole(role), { key: ' ' });
  expect(onPress).toHaveBeenCalledTimes(1);
});

// Zero and a missing count leave the bare title. Other counts follow the title directly, as a
// number or as a string.
test.each([
  [0, '动态'],
  [undefined, '动态'],
  [3, '动态3'],
  ['12', '动态12'],
])('the badge for %p unread messages', (unreadCount, text) => {
  render(<RoundButton title="动态" unreadCount={unreadCount} />);
  expect(screen.getByRole('button').textContent).toBe(text);
});

describe('a notice that can be closed', () => {
  // One day in milliseconds: 24 × 60 × 60 × 1000.
  const DAY = 86_400_000;
  const stored = new Map<string, string>();
  beforeEach(() => {
    stored.clear();
    jest.spyOn(storage, 'get').mockImplementation(async (key) => stored.get(key) ?? null);
    jest.spyOn(storage, 'set').mockImplementation(async (key, value) => void stored.set(key, value));
  });
  // The notice reads its storage asynchronously. The awaited `act` lets that promise settle, so
  // `seen` doesn't look too early.
  const show = async (props: ComponentProps<typeof NoticeBar>) => {
    const page = await act(async () => render(<NoticeBar title="通知" {...props} />));
    return { ...page, seen: () => !!screen.queryByText('通知') };
  };

  // A closed notice is still hidden after two days and back after four, so the limit lies between
  // them. A stored value that is no time counts as closed.
  test.each([
    ['never', undefined, true],
    ['two days ago', Date.now() - 2 * DAY, false],
    ['four days ago', Date.now() - 4 * DAY, true],
    ['at an unreadable time', 'x', false],
  ])('closed %s', async (_, closed, expected) => {
    if (closed) stored.set('key', String(closed));
    expect((await show({ show: true, storeKey: 'key' })).seen()).toBe(expected);
  });

  test('stays closed, also on the next screen', async () => {
    const onClose = jest.fn();
    // The first notice stays mounted. The second one has nothing in common with it but `stored`,
    // so it can know of the closing only from there.
    const first = await show({ show: true, storeKey: 'key', onClose });
    fireEvent.click(screen.getByRole('button', { name: '关闭通知' }));
    expect([first.seen(), onClose.mock.calls.length]).toEqual([false, 1]);
    expect((await show({ show: true, storeKey: 'key' })).seen()).toBe(false);
  });

  test('is shown if the time of closing can’t be read, and without a key always when the screen asks for it', async () => {
    jest.spyOn(storage, 'get').mockRejectedValue(new Error());
    const { seen, unmount } = await show({ show: true, storeKey: 'key' });
    expect(seen()).toBe(true);
    // Without this, the page would hold two close buttons and `getByRole` would throw.
    unmount();
    const plain = await show({ show: true });
    fireEvent.click(screen.getByRole('button', { name: '关闭通知' }));
    // Without a key, closing changes nothing by itself: the notice stays as long as `show` is
    // true, and nothing is written.
    expect([plain.seen(), stored.size]).toEqual([true, 0]);
  });
});

describe('the panel of a filter', () => {
  const panel = createRef<DropdownSelectorHandle>();
  const open = (selectedFirst?: string) => {
    // One mock receives the reports of both columns, tagged "first" or "second", so a report from
    // the wrong column fails too.
    const report = jest.fn();
    const data = [{ key: '江苏', values: ['苏州', '南京'] }, '海外'];
    render(
      <DropdownSelector
        ref={panel}
        data={data}
        defaultOption="全部"
        selectedFirst={selectedFirst}
        onSelecteFirst={(...choice) => report('first', ...choice)}
        onSelecteSecond={(...choice) => report('second', ...choice)}
      />,
    );
    return report;
  };

  test.each([
    ['全部', 'first'],
    ['海外', 'first'],
    ['南京', 'second'],
  ])('%s closes the panel and is reported once, even if pressed twice', (text, column) => {
    // "江苏" is preselected so that its second column, with "南京", is already there to be pressed.
    const report = open('江苏');
    fireEvent.click(screen.getByText(text));
    fireEvent.click(screen.getByText(text));
    expect(report.mock.calls).toEqual([[column, text, true]]);
  });

  test('an option with further options keeps the panel open', () => {
    const report = open();
    expect(screen.queryByText('苏州')).toBeNull();
    fireEvent.click(screen.getByText('江苏'));
    // The third argument `true` is absent here. It comes with the choices that close the panel.
    expect(report.mock.calls).toEqual([['first', '江苏']]);
  });

  test('the screen can close it without a choice', () => {
    const report = open();
    const after = jest.fn();
    act(() => panel.current?.close(after));
    expect([after.mock.calls.length, report.mock.calls.length]).toEqual([1, 0]);
  });
});

test('banners without a picture are left out, and a tap reports the entry', () => {
  const onBanner = jest.fn();
  const data = [{ cover: '' }, { cover: 'a.png', title: '晚餐', button_text: '报名' }];
  render(<BannerSwiper data={data} hasTextButton onBanner={onBanner} />);
  fireEvent.click(screen.getByText('报名'));
  // The callback gets the whole entry as its one argument, even though the tap lands on the text
  // button inside the banner.
  expect(onBanner.mock.calls).toEqual([[data[1]]]);
});
