import { useEffectEvent, useLayoutEffect, useRef, useState } from 'react';
import { Animated, PanResponder } from 'react-native';
import { motionReduced, nativeDriver } from '../../platform/motion';
import { swallowClick } from '../../platform/swallowClick';
import { cellAt, type Grid, moved, type Place, placeOf } from './gridOrder';

interface Drag {
  key: string;
  from: number;
  /** The index at which the cell would be dropped. */
  to: number;
}

interface DragSortOptions {
  /** The keys of the cells in order. */
  keys: readonly string[];
  grid: Grid;
  onStart?: () => void;
  /** Called when dragging ends. If the order hasn't changed, `from` and `to` are equal. */
  onEnd: (from: number, to: number) => void;
}

/**
 * Sorts a grid by holding and dragging. `spot(key)` is a cell's position. Call `hold` when a cell is held, and
 * `release` if it is released before any movement. The grid handles everything after that.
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

  // The responder is only created once, so it reads the latest state from here.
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
      // At the first movement the grid takes over the touch. This ends the press, but not the drag.
      if (!following.current) end();
    },
  };
}
