import { LinearGradient } from 'expo-linear-gradient';
import { type ReactNode, useEffect, useEffectEvent, useRef, useState } from 'react';
import {
  Animated,
  PanResponder,
  StyleSheet,
  Text,
  useWindowDimensions,
  View,
  type ViewStyle,
} from 'react-native';
import { clipped } from '../platform/clipped';
import { focusOn, takeFocus } from '../platform/focus';
import { motionReduced, nativeDriver } from '../platform/motion';
import { between } from '../shell/commonUtils/between';
import type { AssistantUiConfig } from '../store/records/assistant';
import { assistantStyles, colors } from './assistantStyles';
import { assistantText } from './core';

interface AssistantDrawerProps {
  /** Draws the content. `offset` is how far an open circle has been swiped to the left. */
  children: (panel: { close: () => void; offset: Animated.Value; swiping: boolean }) => ReactNode;
  onOpen: () => void;
  onClose: () => void;
  /** Called after a swipe to the left. Without it, such a swipe closes the panel. */
  onSwipeBack?: () => void;
  swipeEnabled?: boolean;
  unreadCount?: number;
  invitationCount?: number;
  uiConfig: AssistantUiConfig | null;
  /** The panel closes when this changes. */
  followed: number;
}

const countOf = (value?: number) =>
  Number.isSafeInteger(value) && (value as number) > 0 ? (value as number) : 0;
/** The screen width at the last peek. The panel peeks out once, and again only if the width changes. */
let greeted = 0;

/** The panel that slides in from the left edge, and its handle. */
export function AssistantDrawer(props: AssistantDrawerProps) {
  const { children, uiConfig, followed } = props;
  const { width } = useWindowDimensions();
  const [x] = useState(() => new Animated.Value(-width));
  const [offset] = useState(() => new Animated.Value(0));
  const [swiping, setSwiping] = useState(false);
  /** Whether any part of the panel is visible. Keyboard and screen reader can reach it only then. */
  const [shown, setShown] = useState(false);
  /** Whether the panel is fully open. The handle is then outside the screen and must not get the focus. */
  const [whole, setWhole] = useState(false);
  const last = useRef(-width);
  const atGrab = useRef(-width);
  // The gesture handlers are created once, so they read the current properties here.
  const latest = useRef({ ...props, width });
  latest.current = { ...props, width };
  const slid = (from: number) => between(from, -latest.current.width, 0);

  const slide = (value: Animated.Value, toValue: number, duration: number, done?: () => void) =>
    Animated.timing(value, {
      toValue,
      duration: motionReduced() ? 0 : duration,
      useNativeDriver: nativeDriver,
    }).start(({ finished }) => finished && done?.());
  const peeking = useRef<Animated.CompositeAnimation>(undefined);
  const stop = () => {
    // Otherwise a peek that is still waiting for its delay would close the panel while the member uses it.
    peeking.current?.stop();
    x.stopAnimation();
    offset.stopAnimation();
  };
  const panel = useRef<View>(null);
  const giveFocusBack = useRef<() => void>(undefined);
  const open = () => {
    stop();
    setShown(true);
    slide(x, 0, 240, () => {
      setWhole(true);
      giveFocusBack.current ??= takeFocus();
      focusOn(panel.current);
      latest.current.onOpen();
    });
  };
  const hide = () => {
    setWhole(false);
    slide(x, -latest.current.width, 240, () => {
      setShown(false);
      giveFocusBack.current?.();
      giveFocusBack.current = undefined;
    });
  };
  const close = () => {
    stop();
    latest.current.onClose();
    hide();
  };

  const before = useRef(followed);
  const makeWay = useEffectEvent(() => {
    if (before.current !== followed && shown) close();
    before.current = followed;
  });
  useEffect(() => makeWay(), [followed]);

  const greet = useEffectEvent(() => {
    if (shown) return;
    stop();
    x.setValue(-width);
    if (greeted === width || motionReduced()) return;
    greeted = width;
    const to = (toValue: number, duration: number) =>
      Animated.timing(x, { toValue, duration, useNativeDriver: nativeDriver });
    peeking.current = Animated.sequence([
      Animated.delay(700),
      to(PEEK - width, 550),
      Animated.delay(250),
      to(-width, 450),
    ]);
    peeking.current.start();
  });
  useEffect(() => greet(), [width]);
  useEffect(() => {
    const watcher = x.addListener(({ value }) => {
      last.current = value;
    });
    return () => {
      peeking.current?.stop();
      x.stopAnimation();
      x.removeListener(watcher);
    };
  }, [x]);

  const [handle] = useState(() =>
    PanResponder.create({
      onStartShouldSetPanResponder: () => true,
      onPanResponderGrant: () => {
        stop();
        atGrab.current = last.current;
      },
      onPanResponderMove: (_, { dx }) => {
        setShown(true);
        x.setValue(slid(atGrab.current + dx));
      },
      onPanResponderRelease: (_, { dx, dy, vx }) => {
        const isTap = Math.abs(dx) < 6 && Math.abs(dy) < 6;
        const uncovered = 1 + slid(atGrab.current + dx) / latest.current.width;
        if (isTap || uncovered > 0.35 || vx > 0.5) open();
        else hide();
      },
      onPanResponderTerminate: close,
    }),
  );

  const [swipe] = useState(() => {
    const settle = (done: boolean) => {
      const { onSwipeBack } = latest.current;
      if (!onSwipeBack) return done ? close() : slide(x, 0, 240);
      slide(offset, done ? -latest.current.width : 0, 220, () => {
        if (done) latest.current.onSwipeBack?.();
        setSwiping(false);
        offset.setValue(0);
      });
    };
    return PanResponder.create({
      onMoveShouldSetPanResponder: (_, { dx, dy }) =>
        latest.current.swipeEnabled !== false &&
        last.current > -1 &&
        dx < -14 &&
        Math.abs(dx) > 1.5 * Math.abs(dy),
      onPanResponderGrant: () => {
        stop();
        if (latest.current.onSwipeBack) setSwiping(true);
      },
      onPanResponderMove: (_, { dx }) => (latest.current.onSwipeBack ? offset : x).setValue(slid(dx)),
      onPanResponderRelease: (_, { dx, vx }) => settle(dx < -60 || vx < -0.5),
      onPanResponderTerminate: () => settle(false),
    });
  });

  const t = (key: string, count: number) => assistantText(uiConfig, key, { count });
  const [unread, invitations] = [countOf(props.unreadCount), countOf(props.invitationCount)];
  const name = [
    t('handle_accessibility', 0),
    unread > 0 && t('unread_accessibility', unread),
    invitations > 0 && t('invitation_reminder', invitations),
  ].filter(Boolean);
  const waiting = unread + invitations;
  return (
    <View style={styles.root}>
      <Animated.View style={[styles.slide, { transform: [{ translateX: x }] }]}>
        <View
          ref={panel}
          role="dialog"
          aria-label={assistantText(uiConfig, 'title')}
          tabIndex={-1}
          inert={!shown}
          style={styles.panel}
          {...swipe.panHandlers}
        >
          {children({ close, offset, swiping })}
        </View>
        <View
          role="button"
          tabIndex={shown ? -1 : 0}
          inert={whole}
          aria-label={name.join('，')}
          accessibilityActions={[{ name: 'activate' }]}
          onAccessibilityAction={open}
          onKeyDown={({ nativeEvent: { key } }: { nativeEvent: { key: string } }) => {
            if (key === 'Enter' || key === ' ') open();
          }}
          style={styles.reach}
          {...handle.panHandlers}
        >
          {/* Covers the visible edge during a peek: a tap there is meant for the handle and opens the panel. */}
          <View style={styles.edge} />
          <LinearGradient
            colors={['#ffe28a', '#fac457', '#eaa52b']}
            start={{ x: 0, y: 0 }}
            end={{ x: 1, y: 1 }}
            style={styles.handle}
          >
            <Text style={styles.label}>{assistantText(uiConfig, 'handle_label')}</Text>
          </LinearGradient>
          {waiting > 0 ? (
            <Text testID="assistant-unread-badge" style={[assistantStyles.badge, styles.badge]}>
              {waiting > 99 ? '99+' : waiting}
            </Text>
          ) : null}
        </View>
      </Animated.View>
    </View>
  );
}

const all = { position: 'absolute', top: 0, right: 0, bottom: 0, left: 0 } as const;
/** How far the handle sticks out of the panel. */
const HANDLE = 48;
/** How far the panel peeks out. */
const PEEK = 70;
const styles = StyleSheet.create({
  root: { ...all, ...clipped, pointerEvents: 'box-none' },
  /** Panel and handle move as one layer, so that nothing has to be redrawn during a swipe. */
  slide: { ...all, right: -HANDLE, pointerEvents: 'box-none', willChange: 'transform' } as ViewStyle,
  panel: { ...all, right: HANDLE, ...clipped, outlineWidth: 0, backgroundColor: colors.ground },
  reach: {
    position: 'absolute',
    right: 0,
    bottom: 125,
    width: HANDLE,
    height: 72,
    justifyContent: 'center',
    touchAction: 'none',
  },
  edge: { position: 'absolute', top: 0, bottom: 0, left: -PEEK, width: PEEK },
  handle: {
    width: 36,
    height: 60,
    borderTopRightRadius: 12,
    borderBottomRightRadius: 12,
    alignItems: 'center',
    justifyContent: 'center',
  },
  label: { fontSize: 12, lineHeight: 16, fontWeight: 'bold', color: colors.mainText },
  badge: { position: 'absolute', top: 0, right: 2, paddingHorizontal: 4 },
});
