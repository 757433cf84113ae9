import { createContext, useContext, useEffect, useRef } from 'react';
import type { BranchName, RouteName, RouteParams, TabName } from './routeParams';

export type {
  BranchName,
  IdentityType,
  ProofMode,
  RouteName,
  RouteParams,
  TagMode,
} from './routeParams';

/** The parameters of a route. `pid` is the id of the announcement whose link opened it. */
export type ParamsOf<Name extends RouteName> = RouteParams[Name] & { pid?: string };

/** The parameters as function arguments, which are optional if the page needs none. */
export type Given<Name extends RouteName> =
  Record<never, never> extends RouteParams[Name] ? [params?: ParamsOf<Name>] : [params: ParamsOf<Name>];

/** Names a page to open in a tab or branch. */
export type Inner = {
  [Name in RouteName]: { screen: Name; params?: ParamsOf<Name> };
}[RouteName];

/**
 * The functions for opening and closing pages. They take the names of routes, so that screens needn't import
 * each other.
 */
export interface Steps {
  /**
   * Opens a route in the current stack or, if that doesn't contain it, in the first one that does. If the page
   * is already open, it is shown again with the new parameters, unless it shows another record. For a tab or
   * branch, `{ screen, params }` names the page to open in it. Unknown names are ignored.
   */
  navigate<Name extends RouteName>(name: Name, ...params: Given<Name>): void;
  navigate(branch: BranchName | TabName, inner?: Inner | ParamsOf<'Home'>): void;
  /**
   * Leads into the tabs after a sign-in: back to the form on which the earlier sign-in has expired, or else to the
   * first tab.
   */
  resume(): void;
  /** Always opens a new page, even if the same one is open. */
  push<Name extends RouteName>(name: Name, ...params: Given<Name>): void;
  goBack(): void;
  /** Closes this many pages of the stack. */
  pop(count?: number): void;
  /**
   * Runs `lead`, which opens the page of a link from outside. Closes all pages of the stack before, except the
   * first one. A form that closes thereby returns when the member goes back.
   */
  follow(lead: () => void, popsToTop?: boolean): void;
  /** Replaces all pages of the stack by this one. */
  reset<Name extends RouteName>(name: Name, ...params: Given<Name>): void;
  /** Replaces this page by another one. */
  replace<Name extends RouteName>(name: Name, ...params: Given<Name>): void;
  /** Changes some of the page's parameters. */
  setParams(params: object): void;
  isFirstRouteInParent(): boolean;
  isFocused(): boolean;
}

/** The navigation of a single screen. */
export interface Navigation extends Steps {
  /**
   * Calls the listener when the page comes to the front, or when another one covers it. Returns a function that
   * removes the listener.
   */
  addListener(event: 'focus' | 'blur', listener: () => void): () => void;
}

/** The props of every screen. Ids can be strings, because parameters may come from links. */
export interface ScreenProps<Name extends RouteName = RouteName> {
  navigation: Navigation;
  route: { key: string; name: RouteName; params: ParamsOf<Name> };
}

/** The app's navigation, for code outside the screens. Null until the app has created its navigator. */
export const navigationRef: { current: Steps | null } = { current: null };

/** Returns the key of the page in front. The app's root sets this function. */
export const frontPage = { key: () => '' };

export interface Header {
  /** Only shown if the table of routes has no title for the screen. */
  title?: string;
  /** Replaces every other title, even if it is empty. */
  headerTitle?: string;
  /** The text button on the right. */
  button?: { title: string; onPress: () => void; destructive?: boolean; filled?: boolean };
  /** The colour behind the status bar, if it isn't white. */
  statusColor?: string;
  /** Called instead of closing the page when the member goes back, for example to ask a question first. */
  onBack?: () => void;
}

/** Receives from a screen what its header should show. */
export const HeaderContext = createContext<(header: Header) => void>(() => {});

/** Whether there is a bar above the list, from the page or from its tabs. */
export const HeaderShownContext = createContext(false);

/** Whether the page is in front. Widgets can pause while it isn't. */
export const FocusedContext = createContext(true);

/** Whether the page is visible: it is in front, nothing covers it, and the app is in front too. */
export const InSightContext = createContext(true);

/** Sets what the header above the screen shows. */
export function useHeader({ title, headerTitle, button, statusColor, onBack }: Header): void {
  const setHeader = useContext(HeaderContext);
  const press = useRef(button?.onPress);
  press.current = button?.onPress;
  const back = useRef(onBack);
  back.current = onBack;
  const holds = !!onBack;
  const label = button?.title;
  const { destructive, filled } = button ?? {};
  useEffect(() => {
    const own =
      label === undefined
        ? undefined
        : { title: label, destructive, filled, onPress: () => press.current?.() };
    const ownBack = holds ? () => back.current?.() : undefined;
    setHeader({ title, headerTitle, button: own, statusColor, onBack: ownBack });
  }, [setHeader, title, headerTitle, label, destructive, filled, statusColor, holds]);
}
