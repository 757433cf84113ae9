/*
 * Tests when the assistant's host asks for the member's entry, when it loads the assistant's code
 * and when it shows it. The entry, the app's state and the clock are replaced, so each test moves
 * time forward and counts the calls. The variables entry and app are read at the moment of each
 * call, which lets a test change them halfway.
 */
import { act, render } from '@testing-library/react';
import { AppState, type AppStateStatus } from 'react-native';
import { aiEntry } from '../shell/aiEntry';
import type { RouteName } from '../shell/navigation';
import { AssistantHost } from './AssistantHost';

/**
 * Jest moves the mock calls above the imports and lets their factories use outer variables only if
 * the names begin with mock.
 */
const mockRuntime = { connect: async () => {}, refreshNotifications: async () => {} };
let mockLoaded: string[];
// The factory runs at the first import of the module, so the list records when code is really
// loaded. A static import in the host would run it before beforeEach has created the list.
jest.mock('../assistant/core', () => {
  mockLoaded.push('core');
  return { assistantRuntime: mockRuntime };
});
jest.mock('../assistant', () => {
  mockLoaded.push('screen');
  return { __esModule: true, default: () => 'assistant' };
});

const props = { routeKey: '', followed: 0, onCover: () => {}, onUpgrade: () => {}, createProfile: jest.fn() };
const host = (routeName: RouteName, tabRoot = true) => (
  <AssistantHost {...props} routeName={routeName} tabRoot={tabRoot} />
);
/**
 * Advances the fake clock and lets pending promises finish inside act, so React has applied its
 * updates before the next check. With 0 it runs only what is already due.
 */
const settle = (ms = 0) => act(() => jest.advanceTimersByTimeAsync(ms));

let entry: ReturnType<typeof aiEntry.get>;
let look: jest.SpiedFunction<typeof aiEntry.look>;
let app: AppStateStatus;
let toFront: (state: AppStateStatus) => void;

beforeEach(() => {
  jest.useFakeTimers();
  mockLoaded = [];
  entry = 'cafe_host';
  jest.spyOn(aiEntry, 'get').mockImplementation(() => entry);
  look = jest
    .spyOn(aiEntry, 'look')
    .mockImplementation(async () => (entry === 'ai_assistant' ? {} : undefined));
  jest.spyOn(AppState, 'currentState', 'get').mockImplementation(() => app);
  app = 'active';
  // Keeps the latest listener, so a test can report the return to the front itself.
  jest.spyOn(AppState, 'addEventListener').mockImplementation((_, listener) => {
    toFront = listener;
    return { remove() {} } as ReturnType<typeof AppState.addEventListener>;
  });
});
afterEach(() => {
  jest.restoreAllMocks();
  jest.useRealTimers();
});

test('nothing is requested during the launch, and members without the assistant don’t load its code', async () => {
  const { rerender, container } = render(host('Launch', false));
  await settle(60_000);
  expect(look).not.toHaveBeenCalled();
  rerender(host('Home'));
  await settle(30_000);
  // One call at once, then one after 15 and one after 30 seconds.
  expect(look).toHaveBeenCalledTimes(3);
  expect(container.textContent).toBe('');
  // Jest keeps a mocked module for the whole file, so its factory records only the first load.
  // This check therefore has to run before a test that loads the assistant.
  expect(mockLoaded).toEqual([]);
});

test('the assistant is only shown on the first page of a tab, and loads its news regularly', async () => {
  entry = 'ai_assistant';
  const connect = jest.spyOn(mockRuntime, 'connect');
  const refresh = jest.spyOn(mockRuntime, 'refreshNotifications');
  const { rerender, container } = render(host('Home'));
  await settle();
  expect(container.textContent).toBe('assistant');
  expect(connect).toHaveBeenCalledTimes(1);
  await settle(15_000);
  // The first round connects; the next one, 15 seconds later, finds the entry open and only
  // refreshes.
  expect(refresh).toHaveBeenCalledTimes(1);
  rerender(host('HomeDetail', false));
  await settle();
  expect(container.textContent).toBe('');
});

test('the app sends no requests in the background, and one as soon as it returns', async () => {
  render(host('Home'));
  await settle();
  app = 'background';
  await settle(60_000);
  // The single call dates from before the app went to the background; four periods have passed
  // without another.
  expect(look).toHaveBeenCalledTimes(1);
  app = 'active';
  toFront('active');
  await settle();
  expect(look).toHaveBeenCalledTimes(2);
});
