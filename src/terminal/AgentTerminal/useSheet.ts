import { type RefObject, useCallback, useEffect, useMemo, useRef, useState } from 'react';
import { Animated, Easing, PanResponder, type View } from 'react-native';
import { motionReduced } from '../../platform/motion';
import { useWheel } from '../../platform/wheel';
import { endsExpanded, expansionAfter, expansionFor, isForSheet, isTap, travelOf } from './sheet';

interface SheetOptions {
  sheet: RefObject<View | null>;
  /** Identifies the reply on the sheet. */
  replyKey: string;
  /** Whether there is something to read on the sheet. */
  filled: boolean;
  /** Height of the host's scene. */
  height: number;
  /** How far the reply is scrolled. */
  getOffset: () => number;
  onCollapse: () => void;
}

/**
 * Moves the reply sheet. By itself it rises just as far as the reply needs, and it can be pulled all the way up or
 * down by finger, mouse and wheel. Pulled up it stays so; pulled down it rises again for the next reply.
 */
export function useSheet({ sheet, replyKey, filled, height, getOffset, onCollapse }: SheetOptions) {
  const [expansion] = useState(() => new Animated.Value(0));
  const [reply, setReply] = useState({ key: '', height: 0 });
  const [pulled, setPulled] = useState<{ up: boolean; key: string }>();
  const isPulled = !!pulled && (pulled.up || pulled.key === replyKey);
  const needed = filled && reply.key === replyKey ? expansionFor(reply.height, height) : 0;
  const rest = isPulled ? Number(pulled.up) : needed;
  const expanded = rest === 1;

  const move = useCallback(
    (toValue: number, isPull: boolean) => {
      const motion = { toValue, useNativeDriver: false };
      const duration = motionReduced() ? 0 : 180;
      if (isPull) Animated.spring(expansion, { ...motion, bounciness: 4, speed: 16 }).start();
      else Animated.timing(expansion, { ...motion, duration, easing: Easing.out(Easing.quad) }).start();
    },
    [expansion],
  );
  useEffect(() => move(rest, isPulled), [rest, isPulled, move]);

  const now = { filled, height, rest, replyKey, getOffset, onCollapse, start: 0 };
  const latest = useRef(now);
  Object.assign(latest.current, { ...now, start: latest.current.start });

  const pull = useCallback(
    (up: boolean) => {
      if (!up) latest.current.onCollapse();
      setPulled({ up, key: latest.current.replyKey });
      move(Number(up), true);
    },
    [move],
  );

  const pan = useMemo(() => {
    const { current } = latest;
    const after = (dy: number) => expansionAfter(current.start, dy, travelOf(current.height));
    const letGo = (dy: number, speed: number) => {
      if (isTap(dy, speed)) return move(current.rest, true);
      const isBetween = current.rest > 0 && current.rest < 1;
      pull(isBetween ? dy < 0 || speed < 0 : endsExpanded(after(dy), speed));
    };
    return PanResponder.create({
      // Takes the touch at once, since a fast mouse can leave the sheet before its first move is noticed.
      onStartShouldSetPanResponder: () => current.filled && current.rest < 1,
      onMoveShouldSetPanResponderCapture: (_, gesture) =>
        current.filled &&
        ((current.rest < 1 && isForSheet(gesture, false, 0)) ||
          (current.rest > 0 && isForSheet(gesture, true, current.getOffset()))),
      onPanResponderGrant: () =>
        expansion.stopAnimation((value) => {
          current.start = value;
        }),
      onPanResponderMove: (_, { dy }) => expansion.setValue(after(dy)),
      onPanResponderRelease: (_, { dy, vy }) => letGo(dy, vy),
      onPanResponderTerminate: (_, { dy, vy }) => letGo(dy, vy),
    });
  }, [expansion, move, pull]);

  useWheel(sheet, (distance) => {
    const turn = { dx: 0, dy: -distance };
    if (!filled) return;
    if (rest < 1 && isForSheet(turn, false, 0)) pull(true);
    else if (rest > 0 && isForSheet(turn, true, getOffset())) pull(false);
  });

  return {
    expansion,
    expanded,
    pull,
    panHandlers: pan.panHandlers,
    onReplyHeight: (of: string, replyHeight: number) => setReply({ key: of, height: replyHeight }),
  };
}
