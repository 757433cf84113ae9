import {
  Activity,
  type ComponentType,
  memo,
  useEffect,
  useLayoutEffect,
  useMemo,
  useRef,
  useState,
  useSyncExternalStore,
} from 'react';
import { StatusBar, StyleSheet, View } from 'react-native';
import { onBack } from '../platform/backHandler';
import { statusBarHeight } from '../platform/device';
import { focusOn, keepFocus } from '../platform/focus';
import { nameWindow } from '../platform/nameWindow';
import { isDark } from '../shell/commonUtils/isDark';
import {
  FocusedContext,
  type Header,
  HeaderContext,
  HeaderShownContext,
  InSightContext,
  type RouteName,
  type ScreenProps,
} from '../shell/navigation';
import { type Navigator, type Page, type RouteRules, type StackName, stacks } from '../shell/navigator';
import { themeConstants } from '../theme';
import { ScreenBoundary } from '../ui/ScreenBoundary';
import { Cover, Covers } from './Cover';
import { PageHeader } from './PageHeader';
import { pageNavigation } from './pageNavigation';
import { usePagesInSight } from './usePagesInSight';

export interface Route extends RouteRules {
  // biome-ignore lint/suspicious/noExplicitAny: each screen has its own parameters
  screen: ComponentType<ScreenProps<any>> & { preload?: () => Promise<void> };
  /** The page's name for screen readers, if its bar shows no title. */
  name?: string;
  /** The screen also extends behind the status bar. */
  fullScreen?: boolean;
  /** The bar's title in each stack. If missing, the screen sets it. Without `bar`, the screen draws one. */
  bar?: { title?: Partial<Record<StackName, string>> };
}

export type Routes = Record<RouteName, Route>;

interface PagesProps {
  navigator: Navigator;
  routes: Routes;
  /**
   * The stack that will probably open next. Its first page is rendered in advance, and its effects run when it
   * opens.
   */
  next?: { stack: StackName; params: object };
  /** Set while something other than a page covers all pages. */
  covered?: boolean;
}

/** Renders all open pages. Only the one in front is visible. */
export function Pages({ navigator, routes, next, covered }: PagesProps) {
  const inSight = usePagesInSight() && !covered;
  const place = useSyncExternalStore(navigator.watch, navigator.get, navigator.get);
  const front = navigator.top();
  const { pages, waiting } = place;

  const drawn = (stack: StackName, page: Page, first: boolean, mode: 'visible' | 'hidden' = 'visible') => (
    <Activity key={page.key} mode={mode}>
      <OpenPage
        navigator={navigator}
        route={routes[page.name]}
        stack={stack}
        page={page}
        first={first}
        focused={page === front}
        inSight={page === front && inSight}
      />
    </Activity>
  );
  return (
    <Covers>
      {(Object.keys(stacks) as StackName[]).flatMap((stack) => {
        const open = pages[stack]?.map((page, index) => drawn(stack, page, index === 0)) ?? [];
        const forms = waiting
          .filter((forms) => forms.stack === stack)
          .flatMap((forms) => forms.pages.map((page) => drawn(stack, page, false)));
        if (stack === next?.stack && !pages[stack])
          return drawn(stack, navigator.comingPage(stack, next.params), true, 'hidden');
        return [...open, ...forms];
      })}
    </Covers>
  );
}

interface OpenPageProps {
  navigator: Navigator;
  route: Route;
  stack: StackName;
  page: Page;
  first: boolean;
  focused: boolean;
  inSight: boolean;
}

const OpenPage = memo(function OpenPage({
  navigator,
  route,
  stack,
  page,
  first,
  focused,
  inSight,
}: OpenPageProps) {
  const [{ navigation, setFocused }] = useState(() => pageNavigation(navigator.steps(page.key)));
  const [declared, setHeader] = useState<Header>({});
  const title = declared.headerTitle ?? route.bar?.title?.[stack] ?? declared.title ?? '';
  const name = title || route.name;
  const view = useRef<View>(null);
  const giveFocusBack = useRef(() => {});
  // A layout effect, because the browser removes the focus as soon as the page is hidden.
  useLayoutEffect(() => {
    if (!focused) return;
    return () => {
      giveFocusBack.current = keepFocus(view.current);
    };
  }, [focused]);
  // Runs after the screen's own effects, so that the screen is told when it is first shown.
  useEffect(() => {
    setFocused(focused);
    if (!focused) return;
    // Setting the focus makes the browser calculate the whole layout, so the page is drawn first.
    let timer: ReturnType<typeof setTimeout>;
    const frame = requestAnimationFrame(() => {
      timer = setTimeout(() => {
        giveFocusBack.current();
        focusOn(view.current);
      });
    });
    return () => {
      cancelAnimationFrame(frame);
      clearTimeout(timer);
    };
  }, [setFocused, focused]);

  useEffect(() => {
    if (focused) nameWindow(name);
  }, [focused, name]);

  const ownBack = declared.onBack;
  useEffect(() => (focused && ownBack ? onBack(ownBack) : undefined), [focused, ownBack]);

  const Screen = route.screen;
  const back = useMemo(() => (first ? undefined : () => navigation.goBack()), [first, navigation]);
  // Memoised, so that covered pages aren't rendered again.
  const screen = useMemo(
    () => (
      <ScreenBoundary header={back && !route.bar ? <PageHeader title="" onBack={back} /> : undefined}>
        <Screen navigation={navigation} route={page} />
      </ScreenBoundary>
    ),
    [Screen, navigation, page, back, route.bar],
  );
  return (
    <Cover visible={focused}>
      <View ref={view} role="main" aria-label={name} tabIndex={-1} style={styles.page}>
        {/* The bar can fail as well, for example if a link contains a malformed title. */}
        <ScreenBoundary header={<PageHeader title="" onBack={back} />}>
          {focused ? (
            <StatusBar barStyle={isDark(declared.statusColor) ? 'light-content' : 'dark-content'} />
          ) : null}
          {route.fullScreen ? null : (
            <View style={[styles.status, { backgroundColor: declared.statusColor }]} />
          )}
          {route.bar ? <PageHeader title={title} button={declared.button} onBack={ownBack ?? back} /> : null}
          <View style={styles.screen}>
            <HeaderContext value={setHeader}>
              <HeaderShownContext value={!!route.bar}>
                <FocusedContext value={focused}>
                  <InSightContext value={inSight}>{screen}</InSightContext>
                </FocusedContext>
              </HeaderShownContext>
            </HeaderContext>
          </View>
        </ScreenBoundary>
      </View>
    </Cover>
  );
});

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: themeConstants.WHITE_COLOR },
  status: { height: statusBarHeight },
  screen: { flex: 1 },
});
