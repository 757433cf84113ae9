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

/** What a route is opened with; a link adds the id of the announcement that led there. */
export type ParamsOf<Name extends RouteName> = RouteParams[Name] & { pid?: string };

/** The parameters as arguments: left out where the page needs none. */
export type Given<Name extends RouteName> =
  Record<never, never> extends RouteParams[Name] ? [params?: ParamsOf<Name>] : [params: ParamsOf<Name>];

/** A page to open inside a branch. */
export type Inner = {
  [Name in RouteName]: { screen: Name; params?: ParamsOf<Name> };
}[RouteName];

/** How the app is led to other screens: always by route name, never by importing them. */
export interface Steps {
  /**
   * Opens a route where the app stands, or else in the first tab that has it. A page that is open already is
   * shown again and gets the new parameters, unless it shows another record. For a tab or a branch,
   * `{ screen, params }` names the route to open inside it. A name that nothing holds changes nothing.
   */
  navigate<Name extends RouteName>(name: Name, ...params: Given<Name>): void;
  navigate(branch: BranchName | TabName, inner?: Inner | ParamsOf<'Home'>): void;
  /** Always opens a new page. */
  push<Name extends RouteName>(name: Name, ...params: Given<Name>): void;
  goBack(): void;
  /** Leaves this many pages of the stack at once. */
  pop(count?: number): void;
  popToTop(): void;
  /** Leaves one single page in the stack. */
  reset<Name extends RouteName>(name: Name, ...params: Given<Name>): void;
  /** Opens a page in place of this one. */
  replace<Name extends RouteName>(name: Name, ...params: Given<Name>): void;
  /** Lays these over the page's own parameters. */
  setParams(params: object): void;
  isFirstRouteInParent(): boolean;
  isFocused(): boolean;
}

/** The navigation object of one screen. */
export interface Navigation extends Steps {
  /** Tells when the page comes to the front and when another covers it; the answer ends that. */
  addListener(event: 'focus' | 'blur', listener: () => void): () => void;
}

/** What every screen receives. Parameters may come from links, so ids can be texts as well as numbers. */
export interface ScreenProps<Name extends RouteName = RouteName> {
  navigation: Navigation;
  route: { key: string; name: RouteName; params: ParamsOf<Name> };
}

/** The navigation of the whole app for code outside the screens; empty until the navigator is there. */
export const navigationRef: { current: Steps | null } = { current: null };

export interface Header {
  /** Gives way to a title in the route table. */
  title?: string;
  /** Goes before every other title, also when it is empty. */
  headerTitle?: string;
  /** The text button at the right. */
  button?: { title: string; onPress: () => void; destructive?: boolean; filled?: boolean };
  /** The colour of the page's top, for the strip behind the status bar; white unless given. */
  statusColor?: string;
  /** Takes the place of a step back, by the bar's arrow or the back key, such as to ask first. */
  onBack?: () => void;
}

/** Hands what the screen declares to the page that it stands on. */
export const HeaderContext = createContext<(header: Header) => void>(() => {});

/** Whether a list stands below a bar: the page's header or its tabs. */
export const HeaderShownContext = createContext(false);

/** Whether the page is in front, for widgets that rest while it isn't. */
export const FocusedContext = createContext(true);

/** Whether the page can be seen: in front, covered by nothing, and with the app in front too. */
export const InSightContext = createContext(true);

/** Declares what a screen wants to see above itself. */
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
