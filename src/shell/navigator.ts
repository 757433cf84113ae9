import { createWatchers } from '../platform/watchers';
import type { BranchName, RouteName, Steps } from './navigation';

/** The stacks in their order, each with its branch and first page. Leaving a branch discards its pages. */
export const stacks = {
  Launch: { branch: 'Launch', first: 'Launch' },
  Home: { branch: 'Tab', first: 'Home' },
  Idea: { branch: 'Tab', first: 'Idea' },
  VIPRoom: { branch: 'Tab', first: 'PositionIndex' },
  Connection: { branch: 'Tab', first: 'Connection' },
  Profile: { branch: 'Tab', first: 'Profile' },
  Signup: { branch: 'Signup', first: 'Login' },
} as const;

export type StackName = keyof typeof stacks;

type Params = Record<string, unknown>;

export interface Page {
  readonly key: string;
  readonly name: RouteName;
  readonly params: Params;
}

type Pages = readonly Page[];

/** Where the app stands: the stack in front, and the pages of every stack that has been shown. */
export interface Place {
  readonly stack: StackName;
  readonly pages: Readonly<Partial<Record<StackName, Pages>>>;
}

export interface RouteRules {
  /** The stacks that hold the route. */
  stacks: readonly StackName[];
  /** The parameters that name the record on the page: another record gets a page of its own. */
  id?: readonly string[];
}

interface Limits {
  /** The only stacks of a navigator that stands beside the app's own. */
  only?: readonly StackName[];
  /** Called for a step back from the first page. */
  onLeave?: () => void;
  /** Whether a new page of this route may be opened now. */
  admits?: (name: RouteName) => boolean;
}

export type Navigator = ReturnType<typeof createNavigator>;

let lastKey = 0;

function newPage(name: RouteName, params: object = {}): Page {
  lastKey += 1;
  return { key: `${name}-${lastKey}`, name, params: { ...params } };
}

/** The same page where there is nothing new, so that it isn't drawn again. */
const withParams = (page: Page, params: object): Page =>
  Object.entries(params).some(([key, value]) => page.params[key] !== value)
    ? { ...page, params: { ...page.params, ...params } }
    : page;

/** Keeps the place of the app and changes it by the steps that screens take. */
export function createNavigator(
  routes: Record<RouteName, RouteRules>,
  start: { stack: StackName; name: RouteName; params?: object },
  { only = Object.keys(stacks) as StackName[], onLeave, admits = () => true }: Limits = {},
) {
  let place: Place = {
    stack: start.stack,
    pages: { [start.stack]: [newPage(start.name, start.params)] },
  };
  const watchers = createWatchers();
  /** The first pages of stacks that aren't open yet. */
  let coming: Partial<Record<StackName, Page>> = {};

  function change(next: Place) {
    place = next;
    coming = {};
    watchers.tell();
  }

  /** The page with which a stack will open if the next step leads there, so that it can be drawn before. */
  function comingPage(stack: StackName, params?: object): Page {
    coming[stack] ??= newPage(stacks[stack].first, params);
    return coming[stack];
  }
  const pagesOf = (stack: StackName): Pages => place.pages[stack] ?? [comingPage(stack)];
  const top = () => pagesOf(place.stack).at(-1) as Page;

  /** Brings a stack to the front with these pages. */
  function show(stack: StackName, pages: Pages) {
    const stays = stacks[stack].branch === stacks[place.stack].branch;
    change({ stack, pages: { ...(stays && place.pages), [stack]: pages } });
  }

  const holds = (stack: StackName, name: string): name is RouteName =>
    Object.hasOwn(routes, name) && routes[name as RouteName].stacks.includes(stack);

  /** The stack in which a route opens: the one in front, or else the first that has it. */
  const holderOf = (name: string) =>
    holds(place.stack, name) ? place.stack : only.find((stack) => holds(stack, name));

  /** The stack that the name of a tab or a branch leads to. */
  const stackNamed = (name: string) =>
    only.find((stack) => stack === name) ??
    [place.stack, ...only].find((stack) => stacks[stack].branch === name);

  /** Whether a page shows the record that the parameters name. Links bring ids as texts, lists as numbers. */
  const shows = (page: Page, params: Params) =>
    (routes[page.name].id ?? []).every(
      (key) => params[key] === undefined || String(page.params[key]) === String(params[key]),
    );

  function add(stack: StackName, name: RouteName, params?: object) {
    if (admits(name)) show(stack, [...pagesOf(stack), newPage(name, params)]);
  }

  /** Goes back to the page that shows this, or opens one. */
  function open(stack: StackName, name: RouteName, params: object) {
    const pages = pagesOf(stack);
    const at = pages.findLastIndex((page) => page.name === name && shows(page, params as Params));
    const found = pages[at];
    if (!found) add(stack, name, params);
    else show(stack, [...pages.slice(0, at), withParams(found, params)]);
  }

  function navigate(name: RouteName | BranchName, params: object = {}) {
    const inner = params as { screen?: string; params?: object };
    if (inner.screen) {
      // A navigator without that tab opens the page itself.
      const stack = stackNamed(name) ?? place.stack;
      if (holds(stack, inner.screen)) open(stack, inner.screen, inner.params ?? {});
      return;
    }
    if (holds(place.stack, name)) return open(place.stack, name, params);
    const tab = stackNamed(name);
    if (tab) {
      const [first, ...others] = pagesOf(tab) as [Page, ...Page[]];
      return show(tab, [withParams(first, params), ...others]);
    }
    const holder = holderOf(name);
    if (holder) open(holder, name as RouteName, params);
  }

  /** Where a page stands; nothing when it has been left. */
  function find(key: string) {
    for (const stack of Object.keys(place.pages) as StackName[]) {
      const at = pagesOf(stack).findIndex((page) => page.key === key);
      if (at >= 0) return { stack, at };
    }
  }

  const update = (stack: StackName, pages: Pages) =>
    change({ ...place, pages: { ...place.pages, [stack]: pages } });

  function leave(key: string, count: number) {
    const found = find(key);
    if (!found) return;
    if (found.at === 0) return onLeave?.();
    const pages = pagesOf(found.stack);
    const after = found.at + 1;
    update(found.stack, [...pages.slice(0, Math.max(1, after - count)), ...pages.slice(after)]);
  }

  function exchange(key: string, next: (page: Page) => Page) {
    const stack = find(key)?.stack;
    if (stack)
      update(
        stack,
        pagesOf(stack).map((page) => (page.key === key ? next(page) : page)),
      );
  }

  return {
    get: () => place,
    top,
    comingPage,
    watch: watchers.watch,

    /** The steps as one page takes them; without a key as the page in front does. */
    steps(key?: string): Steps {
      const own = () => key ?? top().key;
      return {
        navigate,
        push(name: RouteName, params?: object) {
          const stack = holderOf(name);
          if (stack) add(stack, name, params);
        },
        reset(name: RouteName, params?: object) {
          const stack = holderOf(name);
          if (stack) show(stack, [newPage(name, params)]);
        },
        replace: (name: RouteName, params?: object) => exchange(own(), () => newPage(name, params)),
        setParams: (params) => exchange(own(), (page) => withParams(page, params)),
        goBack: () => leave(own(), 1),
        pop: (count = 1) => leave(own(), count),
        popToTop: () => update(place.stack, pagesOf(place.stack).slice(0, 1)),
        isFirstRouteInParent: () => find(own())?.at === 0,
        isFocused: () => own() === top().key,
      };
    },

    /** The back key: to the page before, then to the first tab. False when the app is to be left. */
    back(): boolean {
      const { stack } = place;
      const first = only.find((other) => stacks[other].branch === stacks[stack].branch) ?? stack;
      if (pagesOf(stack).length === 1 && first !== stack) show(first, pagesOf(first));
      else if (pagesOf(stack).length === 1 && !onLeave) return false;
      else leave(top().key, 1);
      return true;
    },
  };
}
