import { swallowSecondTap } from '../platform/swallowClick';
import { createWatchers } from '../platform/watchers';
import type { BranchName, RouteName, Steps } from './navigation';

/**
 * The stacks in their order, each with its branch and its first page. Switching to another branch closes all
 * pages of the current one.
 */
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

/** The forms from which the member was led away. They stay rendered, so that they keep what was typed. */
interface Waiting {
  readonly stack: StackName;
  readonly pages: Pages;
  /** The key of the page to which a notification has led. When the member goes back there, the forms return. */
  readonly below?: string;
}

/** The state of the navigation: the current stack, and the pages of all stacks opened so far. */
export interface Place {
  readonly stack: StackName;
  readonly pages: Readonly<Partial<Record<StackName, Pages>>>;
  /** The latest is the last. */
  readonly waiting: readonly Waiting[];
  /** How many links from outside have been followed. */
  readonly followed: number;
}

export interface RouteRules {
  /** The stacks in which the route can be opened. */
  stacks: readonly StackName[];
  /** The parameters that identify the record on the page. Another record opens a new page. */
  id?: readonly string[];
}

interface Limits {
  /** The stacks that this navigator can use. By default all. */
  only?: readonly StackName[];
  /** Called when the member goes back from the first page. */
  onLeave?: () => void;
  /** Whether a new page of this route can be opened now. */
  admits?: (name: RouteName) => boolean;
  /** Whether the page is a form, which is kept if the sign-in expires or the member opens a notification. */
  isForm?: (name: RouteName) => boolean;
}

export type Navigator = ReturnType<typeof createNavigator>;

let lastKey = 0;

function newPage(name: RouteName, params: object = {}): Page {
  lastKey += 1;
  return { key: `${name}-${lastKey}`, name, params: { ...params } };
}

/** Returns the same object if no parameter changes, so that the page isn't rendered again. */
const withParams = (page: Page, params: object): Page =>
  Object.entries(params).some(([key, value]) => page.params[key] !== value)
    ? { ...page, params: { ...page.params, ...params } }
    : page;

/** Holds the state of the navigation and changes it. */
export function createNavigator(
  routes: Record<RouteName, RouteRules>,
  start: { stack: StackName; name: RouteName; params?: object },
  {
    only = Object.keys(stacks) as StackName[],
    onLeave,
    admits = () => true,
    isForm = () => false,
  }: Limits = {},
) {
  let place: Place = {
    stack: start.stack,
    pages: { [start.stack]: [newPage(start.name, start.params)] },
    waiting: [],
    followed: 0,
  };
  const watchers = createWatchers();
  /** Whether a link from outside is being followed. */
  let following = false;
  /** First pages that have been created for stacks that aren't open yet. */
  let coming: Partial<Record<StackName, Page>> = {};

  function change(next: Place) {
    const before = top();
    place = next;
    coming = {};
    // The second tap of a double tap would press what is at the same place on the new page.
    if (top().key !== before.key) swallowSecondTap();
    watchers.tell();
  }

  /**
   * Returns the first page of a stack that isn't open yet. The page can be rendered in advance, and is used if
   * that stack opens next.
   */
  function comingPage(stack: StackName, params?: object): Page {
    coming[stack] ??= newPage(stacks[stack].first, params);
    return coming[stack];
  }
  const pagesOf = (stack: StackName): Pages => place.pages[stack] ?? [comingPage(stack)];
  const top = () => pagesOf(place.stack).at(-1) as Page;

  /** Returns the waiting forms and those among these pages, which are about to close. */
  function withForms(stack: StackName, pages: Pages): Place['waiting'] {
    const forms = pages.filter(({ name }) => isForm(name));
    return forms.length ? [...place.waiting, { stack, pages: forms }] : place.waiting;
  }

  const isInBranch = (stack: StackName) => stacks[stack].branch === stacks[place.stack].branch;

  /** Makes a stack the current one, with these pages. */
  function show(stack: StackName, pages: Pages, waiting = waitingAfter(stack)) {
    const open = isInBranch(stack) && place.pages;
    change({ ...place, stack, pages: { ...open, [stack]: pages }, waiting });
  }

  /** Forms wait during a sign-in, but not for a guest. */
  function waitingAfter(stack: StackName): Place['waiting'] {
    if (isInBranch(stack)) return place.waiting;
    return stack === 'Signup' ? withForms(place.stack, pagesOf(place.stack)) : [];
  }

  /** Shows waiting forms again, above the pages that their stack has now. */
  function bringBack(forms: Waiting) {
    const others = place.waiting.filter((other) => other !== forms);
    show(forms.stack, [...pagesOf(forms.stack), ...forms.pages], others);
  }

  const holds = (stack: StackName, name: string): name is RouteName =>
    Object.hasOwn(routes, name) && routes[name as RouteName].stacks.includes(stack);

  /**
   * Returns the stack in which to open a route: the current one if it contains the route, otherwise the first
   * that does.
   */
  const holderOf = (name: string) =>
    holds(place.stack, name) ? place.stack : only.find((stack) => holds(stack, name));

  /** Returns the stack for the name of a tab or branch. */
  const stackNamed = (name: string) =>
    only.find((stack) => stack === name) ??
    [place.stack, ...only].find((stack) => stacks[stack].branch === name);

  /** Whether a page shows the record that the parameters identify. Ids can be numbers or strings. */
  const shows = (page: Page, params: Params) =>
    (routes[page.name].id ?? []).every(
      (key) => params[key] === undefined || String(page.params[key]) === String(params[key]),
    );

  function add(stack: StackName, name: RouteName, params?: object) {
    if (admits(name)) show(stack, [...pagesOf(stack), newPage(name, params)]);
  }

  /** Returns to a page that shows this record, or opens a new one. */
  function open(stack: StackName, name: RouteName, params: object) {
    const pages = pagesOf(stack);
    const at = pages.findLastIndex((page) => page.name === name && shows(page, params as Params));
    const found = pages[at];
    if (!found) return add(stack, name, params);
    const waiting = following ? withForms(stack, pages.slice(at + 1)) : undefined;
    show(stack, [...pages.slice(0, at), withParams(found, params)], waiting);
  }

  function navigate(name: RouteName | BranchName, params: object = {}) {
    const inner = params as { screen?: string; params?: object };
    if (inner.screen) {
      // If this navigator doesn't have that tab, the page opens in the current stack.
      const stack = stackNamed(name) ?? place.stack;
      if (holds(stack, inner.screen)) open(stack, inner.screen, inner.params ?? {});
      return;
    }
    if (holds(place.stack, name)) return open(place.stack, name, params);
    const tab = stackNamed(name);
    if (tab) {
      const form = place.waiting.findLast(({ stack }) => stack === tab);
      if (form && isInBranch(tab) && !following) return bringBack(form);
      const [first, ...others] = pagesOf(tab) as [Page, ...Page[]];
      return show(tab, [withParams(first, params), ...others]);
    }
    const holder = holderOf(name);
    if (holder) open(holder, name as RouteName, params);
  }

  /** Returns the position of a page, or nothing if it has been closed. */
  function find(key: string) {
    for (const stack of Object.keys(place.pages) as StackName[]) {
      const at = pagesOf(stack).findIndex((page) => page.key === key);
      if (at >= 0) return { stack, at };
    }
  }

  const update = (stack: StackName, pages: Pages) =>
    change({ ...place, pages: { ...place.pages, [stack]: pages } });

  const isWaiting = (key: string) =>
    place.waiting.some(({ pages }) => pages.some((page) => page.key === key));

  /** Replaces or closes a waiting form, for example when it has been sent meanwhile. */
  function changeWaiting(key: string, next?: (page: Page) => Page) {
    if (!isWaiting(key)) return;
    const waiting = place.waiting.map((forms) => ({
      ...forms,
      pages: forms.pages.flatMap((page) => (page.key !== key ? page : next ? next(page) : [])),
    }));
    change({ ...place, waiting: waiting.filter(({ pages }) => pages.length > 0) });
  }

  function leave(key: string, count: number) {
    const found = find(key);
    if (!found) return changeWaiting(key);
    if (found.at === 0) return onLeave?.();
    const pages = pagesOf(found.stack);
    const after = found.at + 1;
    update(found.stack, [...pages.slice(0, Math.max(1, after - count)), ...pages.slice(after)]);
    const form = place.waiting.at(-1);
    if (form?.below && !find(form.below)) bringBack(form);
  }

  function exchange(key: string, next: (page: Page) => Page) {
    const stack = find(key)?.stack;
    if (!stack) return changeWaiting(key, next);
    update(
      stack,
      pagesOf(stack).map((page) => (page.key === key ? next(page) : page)),
    );
  }

  function follow(lead: () => void, popsToTop = true) {
    const { stack } = place;
    const [first, ...others] = pagesOf(stack) as [Page, ...Page[]];
    if (popsToTop) {
      const pages = { ...place.pages, [stack]: [first] };
      change({ ...place, pages, waiting: withForms(stack, others) });
    }
    following = true;
    lead();
    following = false;
    const below = top().key;
    const waiting = place.waiting.map((form, index, { length }) =>
      index === length - 1 ? { ...form, below } : form,
    );
    change({ ...place, waiting, followed: place.followed + 1 });
  }

  return {
    get: () => place,
    top,
    comingPage,
    watch: watchers.watch,
    /** Whether the page can still be seen again. */
    isOpen: (key: string) => !!find(key) || isWaiting(key),

    /**
     * Returns the functions for opening and closing pages, relative to the page with this key. Without a key,
     * that is the current page.
     */
    steps(key?: string): Steps {
      const pageKey = () => key ?? top().key;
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
        replace: (name: RouteName, params?: object) => exchange(pageKey(), () => newPage(name, params)),
        setParams: (params) => exchange(pageKey(), (page) => withParams(page, params)),
        goBack: () => leave(pageKey(), 1),
        pop: (count = 1) => leave(pageKey(), count),
        resume() {
          const form = place.waiting.at(-1);
          if (form) bringBack(form);
          else navigate('Tab');
        },
        follow,
        isFirstRouteInParent: () => find(pageKey())?.at === 0,
        isFocused: () => pageKey() === top().key,
      };
    },

    /**
     * Handles the back key: returns to the page before, then to a waiting form, then to the first tab. Returns
     * false if the app should close.
     */
    back(): boolean {
      const { stack } = place;
      const first = only.find(isInBranch) ?? stack;
      const form = place.waiting.at(-1);
      if (pagesOf(stack).length === 1 && form && isInBranch(form.stack)) bringBack(form);
      else if (pagesOf(stack).length === 1 && first !== stack) show(first, pagesOf(first));
      else if (pagesOf(stack).length === 1 && !onLeave) return false;
      else leave(top().key, 1);
      return true;
    },
  };
}
