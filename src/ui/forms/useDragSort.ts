import { useEffectEvent, useLayoutEffect, useRef, useState } from 'react';
import { Animated, PanResponder } from 'react-native';
import { motionReduced, nativeDriver } from '../../platform/motion';
import { swallowClick } from '../../platform/swallowClick';
import { cellAt, type Grid, moved, type Place, placeOf } from './gridOrder';

interface Drag {
  key: string;
  from: number;
  /** Where it would come to lie. */
  to: number;
}

interface DragSortOptions {
  /** One for each cell, in their order. */
  keys: readonly string[];
  grid: Grid;
  onStart?: () => void;
  /** The drag is over; `from` and `to` are the same when nothing has moved. */
  onEnd: (from: number, to: number) => void;
}

/**
 * Sorting of a grid by hold and drag. The cells lie at `spot(key)`; holding one calls `hold`, letting it go
 * without a move `release`. From the first move on the grid itself follows the finger.
 */
export function useDragSort({ keys, grid, onStart, onEnd }: DragSortOptions) {
  const [drag, setDrag] = useState<Drag>();
  const spots = useRef(new Map<string, Animated.ValueXY>()).current;
  const following = useRef(false);

  const order = drag ? moved(keys, drag.from, drag.to) : keys;
  const settle = useEffectEvent(() => {
    for (const key of spots.keys()) if (!keys.includes(key)) spots.delete(key);
    for (const [index, key] of order.entries()) {
      if (key === drag?.key) continue;
      const motion = { toValue: placeOf(index, grid), duration: motionReduced() ? 0 : 160 };
      Animated.timing(spot(key), { ...motion, useNativeDriver: nativeDriver }).start();
    }
  });
  const arrangement = order.join('\n');
  useLayoutEffect(() => settle(), [arrangement, drag?.key]);

  function spot(key: string): Animated.ValueXY {
    const known = spots.get(key);
    if (known) return known;
    const made = new Animated.ValueXY(placeOf(keys.indexOf(key), grid));
    spots.set(key, made);
    return made;
  }

  function end() {
    if (!drag) return;
    following.current = false;
    setDrag(undefined);
    onEnd(drag.from, drag.to);
  }

  function follow(by: Place) {
    if (!drag) return;
    const start = placeOf(drag.from, grid);
    const place = { x: start.x + by.x, y: start.y + by.y };
    spot(drag.key).setValue(place);
    const to = cellAt(place, keys.length, grid);
    if (to !== drag.to) setDrag({ ...drag, to });
  }

  // The responder lives as long as the grid; it always works with the latest state.
  const latest = useRef({ drag, end, follow });
  latest.current = { drag, end, follow };
  const [responder] = useState(() =>
    PanResponder.create({
      onMoveShouldSetPanResponderCapture: () => {
        following.current = latest.current.drag !== undefined;
        return following.current;
      },
      onPanResponderMove: (_, { dx, dy }) => latest.current.follow({ x: dx, y: dy }),
      onPanResponderRelease: () => {
        swallowClick();
        latest.current.end();
      },
      onPanResponderTerminate: () => latest.current.end(),
      onPanResponderTerminationRequest: () => false,
    }),
  );

  return {
    held: drag?.key,
    spot,
    panHandlers: responder.panHandlers,
    hold(key: string) {
      const from = keys.indexOf(key);
      setDrag({ key, from, to: from });
      onStart?.();
    },
    release() {
      // The grid takes the finger over at the first move, which ends the press.
      if (!following.current) end();
    },
  };
}
