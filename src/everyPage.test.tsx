import { clearImmediate, setImmediate } from 'node:timers';
import { TextDecoder, TextEncoder } from 'node:util';
import { act, cleanup, render } from '@testing-library/react';
import axios, { type AxiosAdapter, AxiosError } from 'axios';
import { Component, type ReactNode } from 'react';
import { Provider } from 'react-redux';
import type { Service } from '../service/server';
import { paramsFor } from '../test/pageParams';
import { dialogs } from './platform/dialogs';
import { routes } from './routes';
import { http } from './shell/http';
import { member } from './shell/member';
import { NotificationHandler } from './shell/NotificationHandler';
import type { Navigation, RouteName } from './shell/navigation';
import { createNavigator } from './shell/navigator';
import { send, store } from './shell/store';
import { fetchUserDetail } from './store/actions/homeActions';
import type { MemberRecord } from './store/records/member';
import { bodyOf } from './store/request';
import { resetStore } from './store/rootReducer';
import { LayerHost } from './ui/layers/LayerHost';

// The service needs these, and the test environment lacks them.
const structuredClone = (value: unknown) => JSON.parse(JSON.stringify(value));
class BroadcastChannel {
  close() {}
}
Object.assign(globalThis, {
  TextDecoder,
  TextEncoder,
  setImmediate,
  clearImmediate,
  structuredClone,
  BroadcastChannel,
});
URL.canParse ??= (url) => /^\w+:/.test(String(url));
jest.mock('@fastify/websocket', () => async () => {});
// This package only works in a real browser.
jest.mock(
  'squire-rte',
  () =>
    class {
      constructor() {
        // biome-ignore lint/correctness/noConstructorReturn: whatever the page asks of it
        return new Proxy({}, { get: (_, name, editor) => () => (name === 'getHTML' ? '' : editor) });
      }
    },
);

let service: Service;
/** Changes every answer of the service before the app receives it. */
const unchanged = (body: unknown) => body;
let spoil = unchanged;
let asked = 0;
/** The path of a request that fails. */
let failing: string | undefined;
let waiting = 0;
/** Requests that the service has refused. */
let refused: string[] = [];
/** The paths from which the open page has loaded something. */
const loads = new Set<string>();
/** All links and menu entries from the answers, as JSON. */
const links = new Set<string>();

function collectLinks(value: unknown) {
  if (typeof value !== 'object' || value === null) return;
  const { redirect, route, params } = value as Record<string, unknown>;
  // These two links don't open a page: they belong to the tasks that share something.
  if (redirect && !/check_kinmora_(web|card)/.test(JSON.stringify(redirect)))
    links.add(JSON.stringify({ redirect }));
  if (typeof route === 'string') links.add(JSON.stringify({ route, params }));
  Object.values(value).forEach(collectLinks);
}

const adapter: AxiosAdapter = async (config) => {
  asked += 1;
  waiting += 1;
  const { pathname, search } = new URL(axios.getUri({ ...config, baseURL: undefined }), 'http://localhost');
  const { statusCode, body } = await service.http.inject({
    method: config.method?.toUpperCase() as 'GET',
    url: pathname + search,
    headers: { authorization: `Bearer ${member.token}`, 'content-type': 'application/json' },
    payload: config.data,
  });
  waiting -= 1;
  if (config.method === 'get') loads.add(pathname);
  if (pathname === failing) throw new AxiosError('Network Error', AxiosError.ERR_NETWORK, config as never);
  const answer = body.startsWith('{') ? JSON.parse(body) : null;
  // The public copy of an unpublished record is missing. The page then requests the record itself.
  if (statusCode >= 400 && !pathname.endsWith('/static'))
    refused.push(`${config.method} ${pathname}: ${statusCode}`);
  if (spoil === unchanged) collectLinks(answer);
  const data = answer && spoil(answer);
  return { data, status: statusCode, statusText: '', headers: {}, config };
};
http.defaults.adapter = adapter;
axios.defaults.adapter = adapter;

let failure: unknown;
class Boundary extends Component<{ children: ReactNode }> {
  override state = { failed: false };
  static getDerivedStateFromError = () => ({ failed: true });
  override componentDidCatch(error: unknown) {
    failure = error;
  }
  override render() {
    return this.state.failed ? null : this.props.children;
  }
}

const navigation = new Proxy({} as Navigation, {
  get: (_, step) => (step === 'isFocused' ? () => true : step === 'addListener' ? () => () => {} : () => {}),
});

/** What the last page has shown. */
let text = '';
let ownRecord: MemberRecord | undefined;

/** Opens a page and returns what is wrong with it. */
async function show(name: RouteName, params: object = paramsFor(name, ownRecord)): Promise<string[]> {
  failure = undefined;
  store.dispatch(resetStore());
  const { screen: Screen } = routes[name];
  await act(async () => void (await Screen.preload?.()));
  render(
    <Provider store={store}>
      <Boundary>
        <LayerHost>
          <Screen navigation={navigation} route={{ key: '1', name, params }} />
        </LayerHost>
      </Boundary>
    </Provider>,
  );
  for (let calm = 0; calm < 3; calm += waiting ? 0 : 1)
    await act(async () => new Promise((done) => setImmediate(done)));
  text = document.body.textContent ?? '';
  const odd = /.{0,25}(undefined|null|NaN|\[object).{0,25}/.exec(text);
  cleanup();
  for (const dialog of dialogs.get()) dialog.close();
  const stack = (failure as Error | undefined)?.stack?.split('\n').slice(0, 3);
  if (stack) return [`${name}: ${stack.join(' ')}`];
  return odd ? [`${name} shows "${odd[0]}"`] : [];
}

/** Returns a function that changes all values at this depth of a body. */
const at =
  (depth: number, change: (value: unknown) => unknown) =>
  (value: unknown): unknown => {
    if (depth === 0) return change(value);
    const deeper = at(depth - 1, change);
    if (Array.isArray(value)) return value.map(deeper);
    if (typeof value !== 'object' || value === null) return value;
    return Object.fromEntries(Object.entries(value).map(([key, field]) => [key, deeper(field)]));
  };
const nothing = () => null;
const wrong = (value: unknown) => (typeof value === 'string' ? 5 : 'x');

/** Each test opens more than a hundred pages, perhaps on a busy machine. */
const PATIENCE = 120_000;

beforeAll(async () => {
  jest.spyOn(console, 'error').mockImplementation(() => {});
  jest.spyOn(console, 'warn').mockImplementation(() => {});
  const { createService } = require('../service/server') as typeof import('../service/server');
  service = await createService();
  const me = service.world.member('lin-zhixia');
  await member.enter({ token: service.world.signIn(me), id: String(me.id), number: String(me.number) });
  ownRecord = bodyOf(await send(fetchUserDetail(me.id)))?.data;
  // After a change, compiling the pages takes longer than all tests.
  for (const { screen } of Object.values(routes)) await screen.preload?.();
}, PATIENCE);

afterAll(() => service.http.close());

/** The pages that send requests. Others are left out after the first test. */
let asking = Object.keys(routes) as RouteName[];

test.each([0, 1, 2, 3, 4, 5])(
  'every page can be rendered if all values at level %s of the answers are null',
  async (depth) => {
    // In the first test the answers are unchanged.
    spoil = depth ? at(depth, nothing) : unchanged;
    expect(await showAll()).toEqual([]);
  },
  PATIENCE,
);

test(
  'no page looks empty because a request has failed',
  async () => {
    spoil = unchanged;
    const failures: string[] = [];
    for (const name of asking) {
      loads.clear();
      await show(name);
      const usual = text;
      for (failing of [...loads]) {
        await show(name);
        // The notice of a chat and the popular searches may be missing.
        if (
          !['Chat', 'SearchIdea'].includes(name) &&
          text.length < usual.length / 2 &&
          !text.includes('点我重试')
        )
          failures.push(`${name} without ${failing} only shows "${text}"`);
      }
      failing = undefined;
    }
    expect(failures).toEqual([]);
  },
  PATIENCE,
);

test('an opportunity whose link lacks the id can’t be loaded', async () => {
  await show('PositionDetail', {});
  expect(text).toContain('点我重试');
});

test(
  'every link and menu entry in the answers opens a page whose data can be loaded',
  async () => {
    spoil = unchanged;
    expect(links.size).toBeGreaterThan(30);
    const failures: string[] = [];
    for (const text of [...links]) {
      const { redirect, route, params = {} } = JSON.parse(text);
      const navigator = createNavigator(routes, { stack: 'Home', name: 'Home' });
      const steps = navigator.steps();
      if (redirect)
        NotificationHandler.handleNotification({ redirect, navigator: steps, currentRoute: 'Home' });
      else steps.navigate(route, params);
      const page = navigator.top();
      refused = [];
      const faults = await show(page.name, page.params);
      if (page.name === 'Home') faults.push('leads nowhere');
      failures.push(...[...faults, ...refused].map((fault) => `${text} → ${page.name}: ${fault}`));
    }
    expect(failures).toEqual([]);
  },
  PATIENCE,
);

// The pages may show errors here. The tests only fail if an error isn't caught, or if a page never finishes.
test.each([1, 2, 3, 4, 5])(
  'no page causes an uncaught error if all values at level %s have the wrong type',
  async (depth) => {
    spoil = at(depth, wrong);
    await showAll();
  },
  PATIENCE,
);

async function showAll() {
  const failures: string[] = [];
  const quiet = new Set<RouteName>();
  for (const name of asking) {
    asked = 0;
    failures.push(...(await show(name)));
    if (!asked) quiet.add(name);
  }
  asking = asking.filter((name) => !quiet.has(name));
  return failures;
}
