/*
 * Sets up navigation and the chat session as soon as the module loads, then draws the app around
 * them. One navigator is shared by everything here: its `steps` are published for code outside
 * React, and the layers, the other windows and the redirects are tied to it before the first
 * render. `App` wraps `Root` in the store and the error handling. `Root` subscribes to the
 * navigator and derives from its current place the page in front and whether the tab bar shows.
 * The order of the statements at the top matters, because later ones use the navigator and its
 * `steps`.
 */
import { Activity, useEffect, useState, useSyncExternalStore } from 'react';
import { Linking, StyleSheet, View } from 'react-native';
import { Provider } from 'react-redux';
import { followOtherWindows } from './account/otherWindows';
import { createAssistantProfileNavigator } from './assistantProfile';
import { AssistantHost } from './navigation/AssistantHost';
import { Pages } from './navigation/Pages';
import { SafeArea } from './navigation/SafeArea';
import { TabBar } from './navigation/TabBar';
import { onBack } from './platform/backHandler';
import { FailedView } from './platform/FailedView';
import { fetchIcons } from './platform/fetchIcons';
import { watchHandedFiles } from './platform/handedFiles';
import { front } from './platform/reopen';
import { watchUnsentText } from './platform/unsentText';
import { preloadScreens, routes, tabs, writing } from './routes';
import { settings } from './settings';
import { startChatSession } from './shell/chatSession';
import { passes } from './shell/gate';
import { member } from './shell/member';
import { NotificationHandler } from './shell/NotificationHandler';
import { frontPage, navigationRef, type RouteName } from './shell/navigation';
import { createNavigator, type StackName } from './shell/navigator';
import { onDemand } from './shell/onDemand';
import { store, useAppSelector } from './shell/store';
import type { Redirect } from './store/records/common';
import { layers, reach } from './ui/layers/Layer';
import { LayerHost } from './ui/layers/LayerHost';
import { PageError } from './ui/PageError';
import { ScreenBoundary } from './ui/ScreenBoundary';

// Nothing to show at the start, so their code can load later.
const DropDownBanner = onDemand(
  async () => ({ default: (await import('./ui/layers/DropDownBanner')).DropDownBanner }),
  { patient: true },
);
const GlobalAlertModal = onDemand(
  async () => ({ default: (await import('./ui/layers/GlobalAlertModal')).GlobalAlertModal }),
  { patient: true },
);

/**
 * The navigator gets this test twice: inside `admits`, and as an option of its own.
 */
const isForm = (name: RouteName) => writing.includes(name);
/**
 * Routes outside `writing` are admitted at once; for the others, `passes` decides. The token is
 * read at each attempt, so signing in takes effect without a new navigator. `admits` uses `steps`,
 * which is assigned only below, so no form may be checked while the navigator is being created.
 */
const navigator = createNavigator(
  routes,
  { stack: 'Launch', name: 'Launch' },
  { admits: (name) => !isForm(name) || passes({ login: !!member.token }, steps), isForm },
);
const steps = navigator.steps();
navigationRef.current = steps;
frontPage.key = () => navigator.top().key;
/**
 * The layers follow the key of the page on top. The direct call below covers the page that is
 * there at the start, and the subscription covers later changes.
 */
const turnLayers = () => layers.turnTo(navigator.top().key, navigator.isOpen);
turnLayers();
navigator.watch(turnLayers);
// Pages with functions among their parameters can't be opened again after a restart, so the page below them is.
front.page = () =>
  navigator
    .get()
    .pages[navigator.get().stack]?.findLast(({ params }) =>
      Object.values(params).every((value) => typeof value !== 'function'),
    );
// Passes a function instead of a value, so that the waiting entries are looked up at the moment of
// the question.
followOtherWindows(steps, () => navigator.get().waiting.length > 0);
// Must run before any screen asks for a connection.
startChatSession().catch(console.warn);

const follow = (redirect?: Redirect) =>
  NotificationHandler.handleNotification({ redirect, navigator: steps, needPopToTop: true });

const openMembership = (entry = 'quota') => steps.navigate('Elite', { entry });

/** During development, the app's address can contain a member to sign in and a page to open. */
async function followAddress() {
  // Stops before reading the address if the setting is off. Otherwise it takes what follows the
  // first question mark: an address ending in `?as=1&open=Elite` gives `as=1&open=Elite`, and one
  // without a question mark gives undefined.
  const query = settings.openByAddress && (await Linking.getInitialURL())?.split('?')[1];
  // A name counts only at the start or after `&`, so `alias=1` isn't taken for `as=1`.
  if (!query || !/(^|&)(as|open|redirect)=/.test(query)) return;
  const { openByAddress } = await import('./openByAddress');
  await openByAddress(query, steps);
}

export default function App() {
  return (
    <SafeArea>
      <Provider store={store}>
        <FailedView value={PageError}>
          <ScreenBoundary>
            <Root />
          </ScreenBoundary>
        </FailedView>
      </Provider>
    </SafeArea>
  );
}

/**
 * Kept outside the component so that each render passes on the same object.
 */
const firstTab = { stack: 'Home', params: { fetched: true } } as const;

/**
 * Returns the first tab once its code and its list have loaded, so that it is drawn behind the launch screen.
 */
function useFirstTab(stack: StackName) {
  const [coded, setCoded] = useState(false);
  const listed = useAppSelector(({ Home }) => Home.loaded);
  useEffect(() => {
    // If the screen has no `preload`, the whole chain is skipped, and if loading fails there is
    // only a warning. In both cases `coded` stays false and the tab isn't drawn ahead.
    routes.Home.screen.preload?.().then(() => setCoded(true), console.warn);
  }, []);
  return stack === 'Launch' && coded && listed ? firstTab : undefined;
}

function Root() {
  // `navigator.get` must return the same object until something changes, or React would render
  // again and again.
  const place = useSyncExternalStore(navigator.watch, navigator.get, navigator.get);
  const next = useFirstTab(place.stack);
  // Whatever `onBack` returns becomes the effect's cleanup.
  useEffect(() => onBack(navigator.back), []);
  useEffect(watchUnsentText, []);
  useEffect(watchHandedFiles, []);
  useEffect(() => {
    followAddress().catch(console.warn);
    // In development each preload would trigger a build.
    if (!__DEV__) preloadScreens().then(fetchIcons).catch(console.warn);
  }, []);

  // Undefined while the stack has no pages; the assistant then gets 'Launch' and an empty key.
  const page = place.pages[place.stack]?.at(-1);
  // True only for the lowest page of a tab: with a second page open in 'Home', the length is 2 and
  // the tab bar is hidden, though it keeps its state.
  const tabRoot = tabs.some(({ name }) => name === place.stack) && place.pages[place.stack]?.length === 1;
  // Set by the assistant through `onCover`. It goes to `reach` for the view around the tab bar and
  // pages, and to `Pages`.
  const [covered, setCovered] = useState(false);
  return (
    <>
      <LayerHost>
        <View style={StyleSheet.absoluteFill} {...reach(!covered)}>
          {/* The tab bar is rendered early and stays mounted below the pages that cover it. */}
          <Activity mode={tabRoot ? 'visible' : 'hidden'}>
            <TabBar tabs={tabs} active={place.stack === 'Launch' ? 'Home' : place.stack} navigation={steps} />
          </Activity>
          <Pages navigator={navigator} routes={routes} next={next} covered={covered} />
        </View>
        <AssistantHost
          routeName={page?.name ?? 'Launch'}
          routeKey={page?.key ?? ''}
          tabRoot={tabRoot}
          followed={place.followed}
          onCover={setCovered}
          onUpgrade={openMembership}
          createProfile={createAssistantProfileNavigator}
        />
      </LayerHost>
      <DropDownBanner />
      <GlobalAlertModal onPress={follow} />
    </>
  );
}
