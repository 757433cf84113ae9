/*
 * Adds pull-to-refresh to a scroll view in the browser. An empty anchor is rendered just before
 * the scroll view and leads to its DOM element, on which touch and mouse listeners are set. A
 * movement goes through `begin`, `move` and `end`, which shift the disc directly through its
 * style, without a render for each step. After that the `refreshing` prop decides whether the disc
 * rests in view or hides.
 */
import { useCallback, useEffect, useLayoutEffect, useRef, useState } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { swallowClick } from '../../platform/swallowClick';
import { themeConstants } from '../../theme';
import { ListSpinner } from './ListSpinner';
import type { RefreshProps } from './refreshProps';

/** The position of the indicator while the list loads, and its hidden position. */
const RESTING = 16;
/**
 * The disc is 36 high, so at -44 it ends 8 above the clipping window and its shadow is hidden as
 * well.
 */
const HIDDEN = -44;
/** How far the list must be pulled to refresh it. */
const NEEDED = 110;

/**
 * Pull-to-refresh for the `refreshControl` of any list or scroll view, by touch, mouse or a button that appears
 * when the Tab key reaches it. React Native passes the scroll view as `children`.
 */
export function Refresh({ refreshing, onRefresh, enabled = true, children }: RefreshProps) {
  const anchor = useRef<View>(null);
  const disc = useRef<View>(null);
  // The listeners are attached once, on mount, and read the current props from here. Without it
  // they would keep the values of the first render.
  const latest = useRef({ refreshing, onRefresh, enabled });
  latest.current = { refreshing, onRefresh, enabled };
  // While the button has no focus it is transparent and ignores the pointer, but the Tab key still
  // reaches it.
  const [focused, setFocused] = useState(false);

  const place = useCallback((top: number, glide: boolean) => {
    // The delayed call in `end` can come after unmounting, when there is no disc.
    const style = (disc.current as unknown as HTMLElement | null)?.style;
    if (!style) return;
    style.transition = glide ? 'transform 160ms' : 'none';
    style.transform = `translateY(${top}px)`;
  }, []);

  useLayoutEffect(() => place(refreshing ? RESTING : HIDDEN, true), [place, refreshing]);

  useEffect(() => {
    // The scroll view must directly follow the anchor; an element rendered between them would get
    // the listeners instead.
    const list = (anchor.current as unknown as HTMLElement).nextElementSibling as HTMLElement;
    // Keeps the browser's own pull-to-refresh from starting as well.
    list.style.overscrollBehaviorY = 'contain';
    let from: { x: number; y: number } | undefined;
    // 0 means that the direction isn't decided yet; from 1 on, the movement is a pull.
    let pulled = 0;

    const begin = ({ clientX: x, clientY: y }: Touch | MouseEvent) => {
      const { refreshing: busy, enabled: able } = latest.current;
      // If the list isn't at its top when the movement starts, it only scrolls.
      from = able && !busy && list.scrollTop <= 0 ? { x, y } : undefined;
      pulled = 0;
    };
    const move = ({ clientX: x, clientY: y }: Touch | MouseEvent) => {
      if (!from) return;
      const down = y - from.y;
      if (pulled === 0) {
        // Up to 8 pixels nothing is decided. Then 10 down and 3 sideways is a pull, while 6 down
        // and 10 sideways is dropped, as is an upward movement, where `down` is negative.
        if (Math.max(Math.abs(down), Math.abs(x - from.x)) < 8) return;
        if (down < Math.abs(x - from.x)) {
          from = undefined;
          return;
        }
        getSelection()?.removeAllRanges();
        list.style.webkitUserSelect = 'none';
      }
      // Stays at 1 or more when the finger returns to its start, because 0 would open the decision
      // again.
      pulled = Math.max(1, down);
      // The disc follows at 0.6 of the distance: a pull of 50 puts it at -14, one of 110 at 22. It
      // stops at 33, from a pull of about 128.
      place(HIDDEN + Math.min(pulled * 0.6, NEEDED * 0.7), false);
    };
    const end = () => {
      if (!from || pulled === 0) return;
      from = undefined;
      list.style.webkitUserSelect = '';
      if (pulled >= NEEDED) latest.current.onRefresh();
      // Waits for the next render, which shows whether the list is loading.
      setTimeout(() => place(latest.current.refreshing ? RESTING : HIDDEN, true), 50);
    };

    const touchStart = (event: TouchEvent) => event.touches[0] && begin(event.touches[0]);
    const touchMove = (event: TouchEvent) => event.touches[0] && move(event.touches[0]);
    const mouseUp = () => {
      removeEventListener('mousemove', move);
      removeEventListener('mouseup', mouseUp);
      // The browser sends a click after the button is released, which could otherwise press a row
      // at the end of a pull.
      if (pulled > 0) swallowClick();
      end();
    };
    const mouseDown = (event: MouseEvent) => {
      if (event.button !== 0) return;
      begin(event);
      // Listens on the window, so that a drag continues when the pointer leaves the list.
      addEventListener('mousemove', move);
      addEventListener('mouseup', mouseUp);
    };
    list.addEventListener('touchstart', touchStart, { passive: true });
    list.addEventListener('touchmove', touchMove, { passive: true });
    list.addEventListener('touchend', end);
    list.addEventListener('touchcancel', end);
    list.addEventListener('mousedown', mouseDown);
    // The window listeners are removed too, because the list can unmount in the middle of a drag.
    return () => {
      list.removeEventListener('touchstart', touchStart);
      list.removeEventListener('touchmove', touchMove);
      list.removeEventListener('touchend', end);
      list.removeEventListener('touchcancel', end);
      list.removeEventListener('mousedown', mouseDown);
      removeEventListener('mousemove', move);
      removeEventListener('mouseup', mouseUp);
    };
  }, [place]);

  return (
    <>
      <View ref={anchor} style={styles.anchor}>
        <View style={styles.window}>
          <View ref={disc} aria-hidden={!refreshing} style={styles.disc}>
            <ListSpinner animating={refreshing} color={themeConstants.MAIN_COLOR} />
          </View>
        </View>
        {enabled ? (
          <Pressable
            role="button"
            aria-busy={refreshing}
            style={[styles.button, (!focused || refreshing) && styles.unseen]}
            onFocus={() => setFocused(true)}
            onBlur={() => setFocused(false)}
            onPress={() => refreshing || onRefresh()}
          >
            <Text style={styles.word}>刷新</Text>
          </Pressable>
        ) : null}
      </View>
      {children}
    </>
  );
}

const floating = {
  backgroundColor: themeConstants.WHITE_COLOR,
  boxShadow: '0 1px 6px rgba(27, 42, 80, 0.25)',
  alignItems: 'center',
  justifyContent: 'center',
} as const;
/**
 * The anchor has no height and so doesn't move the list down; its `zIndex` keeps the disc and the
 * button above the rows.
 */
const styles = StyleSheet.create({
  anchor: { height: 0, width: '100%', zIndex: 1, alignItems: 'center' },
  window: {
    position: 'absolute',
    top: 0,
    width: 60,
    height: 100,
    alignItems: 'center',
    overflow: 'hidden',
    pointerEvents: 'none',
  },
  disc: { ...floating, width: 36, height: 36, borderRadius: 18, transform: [{ translateY: HIDDEN }] },
  button: { ...floating, position: 'absolute', top: 8, height: 36, paddingHorizontal: 20, borderRadius: 18 },
  unseen: { opacity: 0, pointerEvents: 'none' },
  word: { fontSize: themeConstants.SUNTEXT_FONT, lineHeight: 20, color: themeConstants.MAIN_COLOR },
});
