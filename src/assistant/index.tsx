/*
 * Shows the assistant in a drawer over the app: a conversation, at most one overlay page over it,
 * and a member's pages or an attachment preview above the drawer. Conversation data come from
 * `assistantRuntime` by subscription, while what lies on top is local state. The drawer's `onOpen`
 * and `onClose` set `open`, which switches polling, read marks, back steps and `onCover`. A scene
 * object hands the state, the composer and the navigation actions down by context.
 */
import {
  type ComponentType,
  useCallback,
  useEffect,
  useMemo,
  useRef,
  useState,
  useSyncExternalStore,
} from 'react';
import { Animated, StyleSheet, type TextInput, View } from 'react-native';
import { statusBarHeight } from '../platform/device';
import { swallowSecondTap } from '../platform/swallowClick';
import { attachmentService } from '../shell/attachments/attachmentService';
import type { AttachmentView } from '../shell/attachments/views';
import type { RouteName } from '../shell/navigation';
import { Layer, reach } from '../ui/layers/Layer';
import { AttachmentPreview } from '../ui/pictures/AttachmentPreview';
import { AssistantContext, type AssistantScene } from './AssistantContext';
import { AssistantDrawer } from './AssistantDrawer';
import { assistantStyles } from './assistantStyles';
import { CircleEditor } from './CircleEditor';
import { CircleTalk, type Proposal } from './CircleTalk';
import { assistantRuntime, assistantText } from './core';
import { ErrorPanel } from './ErrorPanel';
import { CircleHeader, MainHeader } from './Headers';
import { MainTalk } from './MainTalk';
import { Sidebar } from './Sidebar';
import { UsagePanel } from './UsagePanel';
import { useBackSteps } from './useBackSteps';
import { useComposer } from './useComposer';
import { useFollowingFocus } from './useFollowingFocus';
import { useFontSize } from './useFontSize';
import { usePolling } from './usePolling';
import { useReadMarks } from './useReadMarks';

export interface AssistantProps {
  /** The page under the assistant. */
  routeName: RouteName;
  routeKey: string;
  /** Changes when a notification leads to another page. The panel then closes. */
  followed: number;
  /** Called when the panel has opened over the app, and when it has closed. */
  onCover: (covers: boolean) => void;
  /** Opens the membership page. */
  onUpgrade: (entry?: 'quota' | 'circles') => void;
  /** Creates the pages of a member, which are shown over the app. Going back from the first one calls `onClose`. */
  createProfile: (userId: number) => ComponentType<{ onClose: () => void }> & { goBack: () => boolean };
}

/** The page that covers the conversation. */
type Overlay = { is: 'sidebar' } | { is: 'usage' } | { is: 'editor'; proposal?: Proposal };

/** The assistant's panel over the first page of a tab. Its data are in `assistantRuntime`. */
export default function Assistant({ followed, onCover, onUpgrade, createProfile }: AssistantProps) {
  const state = useSyncExternalStore(
    assistantRuntime.subscribe,
    assistantRuntime.getState,
    assistantRuntime.getState,
  );
  const { circle, unread, uiConfig } = state;
  const [open, setOpen] = useState(false);
  const [overlay, setOverlay] = useState<Overlay>();
  const [profileId, setProfileId] = useState<number>();
  const [preview, setPreview] = useState<AttachmentView>();
  const loadPreview = useCallback(() => attachmentService.download(preview!.id), [preview]);
  // Infinite until the first layout, so that nothing counts as cramped before the height is known.
  const [height, setHeight] = useState(Number.POSITIVE_INFINITY);
  const composer = useComposer(state);
  // Separate from the field below because both can be mounted during a swipe. With one ref, the
  // lower field would take it over and leave it null when it unmounts.
  const field = useRef<TextInput>(null);
  /** The field of the main conversation, which shows while a circle is swiped away. */
  const fieldBelow = useRef<TextInput>(null);
  const { bodyStyle, chooseFontSize } = useFontSize();

  // Another circle closes the editor.
  const here = circle?.id;
  const [place, setPlace] = useState(here);
  // Setting state while rendering makes React render again before the children see the old overlay
  // with the new circle. Going from circle 4 to 9 closes the editor, but the sidebar and usage
  // pages stay.
  if (place !== here) {
    setPlace(here);
    if (overlay?.is === 'editor') setOverlay(undefined);
  }

  // Gets the kind of overlay, not the object: the focus moves when the usage page replaces the
  // sidebar, but not when the editor's proposal changes.
  const { talk, over } = useFollowingFocus(open, here, overlay?.is);

  // A second tap at the same place must not hit what has just appeared there.
  useEffect(() => swallowSecondTap(), [here, overlay, open]);

  useEffect(() => {
    onCover(open);
    // Also runs on unmount, so the app isn't left covered. Closing calls `onCover(false)` twice,
    // here and in the next run, so the callback must bear repeats.
    return () => onCover(false);
  }, [open, onCover]);

  // While covered, `useReadMarks` gets false and swiping is off. Polling differs: it goes on under
  // an overlay and stops under a member's pages.
  const covered = profileId !== undefined || overlay !== undefined;
  const markSeen = useReadMarks(state, open && !covered);
  usePolling(open && profileId === undefined, markSeen);

  // `createProfile` returns a component type. A new type on each render would make React remount
  // the member's pages and lose their state.
  const Profile = useMemo(
    () => (profileId === undefined ? undefined : createProfile(profileId)),
    [profileId, createProfile],
  );
  const closeProfile = () => setProfileId(undefined);
  const leaveOverlay = () => setOverlay(undefined);

  return (
    <>
      <AssistantDrawer
        uiConfig={uiConfig}
        followed={followed}
        unreadCount={unread.total}
        invitationCount={unread.invitations}
        swipeEnabled={!covered}
        onSwipeBack={circle ? assistantRuntime.clearCircle : undefined}
        onOpen={() => {
          setOpen(true);
          assistantRuntime.refresh();
        }}
        onClose={() => {
          setOpen(false);
          setOverlay(undefined);
          setProfileId(undefined);
          setPreview(undefined);
        }}
      >
        {({ close, offset, swiping }) => {
          // Built anew on each render, so context readers render again with the drawer's content.
          // `cramped` uses the measured height: 480 is cramped, 520 isn't.
          const scene: AssistantScene = {
            state,
            composer,
            field,
            bodyStyle,
            cramped: height < KEYBOARD_OPEN,
            t: (key, params) => assistantText(uiConfig, key, params),
            openProfile: (userId) => {
              // Accepts ids that arrive as text: '12' opens member 12, while 'abc', 1.5, 0 and -3
              // do nothing.
              if (Number.isSafeInteger(Number(userId)) && Number(userId) > 0) setProfileId(Number(userId));
            },
            openAttachment: setPreview,
            // Clears the overlay itself, because choosing the circle that is already open changes
            // no id, and a changed id closes just the editor.
            openCircle(circleId) {
              setOverlay(undefined);
              assistantRuntime.selectCircle(circleId);
            },
            // Closes the panel first. The unsent message survives, since the composer keeps it
            // outside this component.
            upgrade(entry) {
              close();
              onUpgrade(entry);
            },
          };
          // Serves as the page when no circle is open, or as the view under a circle being swiped
          // away. There, `ofMain()` supplies the main conversation's text instead of the circle's.
          const main = (
            <View style={styles.view}>
              <MainHeader
                onSidebar={() => setOverlay({ is: 'sidebar' })}
                onFontSize={chooseFontSize}
                onClose={close}
              />
              <ErrorPanel />
              <MainTalk onSeen={markSeen} />
            </View>
          );
          // Back undoes one layer at a time: with the editor open in a circle, the first press
          // closes the editor, the second leaves the circle, the third closes the panel. The
          // conversation stays mounted under an overlay and keeps its state.
          return (
            <AssistantContext value={scene}>
              <BackSteps
                active={open}
                steps={[overlay && leaveOverlay, circle && assistantRuntime.clearCircle, close]}
              />
              <View
                ref={talk}
                role="group"
                aria-label={circle ? circle.title : scene.t('main_chat')}
                tabIndex={-1}
                style={styles.place}
                onLayout={({ nativeEvent }) => setHeight(nativeEvent.layout.height)}
                {...reach(!overlay)}
              >
                {circle && swiping ? (
                  <View inert style={styles.below}>
                    <AssistantContext value={{ ...scene, field: fieldBelow, composer: composer.ofMain() }}>
                      {main}
                    </AssistantContext>
                  </View>
                ) : null}
                {circle ? (
                  <Animated.View style={[styles.view, { transform: [{ translateX: offset }] }]}>
                    <CircleHeader circle={circle} />
                    <ErrorPanel />
                    <CircleTalk
                      key={circle.id}
                      circle={circle}
                      onSeen={markSeen}
                      onEdit={(proposal) => setOverlay({ is: 'editor', proposal })}
                    />
                  </Animated.View>
                ) : (
                  main
                )}
              </View>
              {overlay ? (
                <View
                  ref={over}
                  role="group"
                  aria-label={scene.t(OVERLAY_TITLES[overlay.is])}
                  tabIndex={-1}
                  style={[styles.place, styles.below]}
                >
                  {overlay.is === 'sidebar' ? (
                    <Sidebar onClose={leaveOverlay} onUsage={() => setOverlay({ is: 'usage' })} />
                  ) : null}
                  {overlay.is === 'editor' && circle ? (
                    <CircleEditor circle={circle} proposal={overlay.proposal} onClose={leaveOverlay} />
                  ) : null}
                  {overlay.is === 'usage' ? <UsagePanel onClose={leaveOverlay} /> : null}
                </View>
              ) : null}
            </AssistantContext>
          );
        }}
      </AssistantDrawer>
      <Layer
        visible={!!Profile}
        kind="page"
        label="成员主页"
        onRequestClose={() => Profile?.goBack() || closeProfile()}
      >
        {Profile ? <Profile onClose={closeProfile} /> : null}
      </Layer>
      {preview ? (
        <AttachmentPreview
          visible
          title={preview.name}
          load={loadPreview}
          onClose={() => setPreview(undefined)}
        />
      ) : null}
    </>
  );
}

/**
 * A component rather than a direct call, because `close` exists just inside the drawer's render
 * callback, where `Assistant` can't call hooks. Renders nothing.
 */
function BackSteps(props: Parameters<typeof useBackSteps>[0]) {
  useBackSteps(props);
  return null;
}

const OVERLAY_TITLES = { sidebar: 'drawer_title', editor: 'circle_editor_title', usage: 'usage_title' };

/** Below this height, a keyboard is assumed to be open. */
const KEYBOARD_OPEN = 520;

/**
 * `place` hides the outline because these containers take the focus themselves. `paddingTop`
 * follows the spread so that it wins over the page's own.
 */
const styles = StyleSheet.create({
  place: { flex: 1, outlineWidth: 0 },
  view: { ...StyleSheet.flatten(assistantStyles.page), paddingTop: statusBarHeight },
  below: { position: 'absolute', top: 0, right: 0, bottom: 0, left: 0 },
});
