import { useEffect, useEffectEvent, useLayoutEffect, useRef, useState } from 'react';
import {
  type NativeScrollEvent,
  type NativeSyntheticEvent,
  Pressable,
  ScrollView,
  StyleSheet,
  Text,
  View,
} from 'react-native';
import { useWheel } from '../../platform/wheel';
import { between } from '../../shell/commonUtils/between';
import { themeConstants } from '../../theme';

export const WHEEL_ROW = 30;
/** The number of rows above and below the chosen one. */
const SIDE_ROWS = 3;
export const WHEEL_HEIGHT = WHEEL_ROW * (2 * SIDE_ROWS + 1);
/** No event says reliably that a wheel has stopped, so it counts as stopped after this time at rest. */
const REST_MS = 120;

const KEY_STEPS: Record<string, number> = { ArrowDown: 1, ArrowUp: -1, PageDown: 5, PageUp: -5 };

interface WheelProps {
  label: string;
  items: readonly (string | number)[];
  /** Index of the chosen row. The wheel turns to it whenever it changes. */
  index: number;
  /** Called for every row that passes the middle while the wheel is turning. */
  onPass: (index: number) => void;
  onRest: (index: number) => void;
}

/** One column of a picker. It turns by touch, mouse wheel, a click on a row or the arrow keys. */
export function Wheel({ label, items, index, onPass, onRest }: WheelProps) {
  const column = useRef<View>(null);
  const scroller = useRef<ScrollView>(null);
  const standsAt = useRef(index);
  const offset = useRef(0);
  const rollingTo = useRef<number | undefined>(undefined);
  const touched = useRef(false);
  const rest = useRef<ReturnType<typeof setTimeout>>(undefined);

  const rowAt = (y: number) => between(Math.round(y / WHEEL_ROW), 0, items.length - 1);

  const rollTo = (row: number, animated = true) => {
    // If the wheel is still turning, it may have gone further than it has told.
    rollingTo.current = row === rowAt(offset.current) && !rest.current ? undefined : row;
    standsAt.current = row;
    scroller.current?.scrollTo({ y: row * WHEEL_ROW, animated });
  };

  const follow = useEffectEvent((row: number) => {
    if (row !== standsAt.current) rollTo(row);
  });
  // If the parent keeps the old row, `index` doesn't change, so this makes the wheel turn back.
  const [rests, setRests] = useState(0);
  // A layout effect, so that it runs before the next touch and doesn't interrupt it.
  useLayoutEffect(() => follow(index), [index, rests]);
  useEffect(() => () => clearTimeout(rest.current), []);
  // The mouse wheel interrupts the way to a requested row.
  useWheel(column, () => {
    rollingTo.current = undefined;
  });

  const restSoon = () => {
    clearTimeout(rest.current);
    rest.current = setTimeout(() => {
      rest.current = undefined;
      if (touched.current) return;
      const wish = rollingTo.current;
      // On a busy device, the wheel can pause on its way to the requested row.
      if (wish !== undefined && wish !== rowAt(offset.current)) return rollTo(wish);
      rollingTo.current = undefined;
      standsAt.current = rowAt(offset.current);
      onRest(standsAt.current);
      setRests((count) => count + 1);
    }, REST_MS);
  };

  const onScroll = ({ nativeEvent }: NativeSyntheticEvent<NativeScrollEvent>) => {
    offset.current = nativeEvent.contentOffset.y;
    const row = rowAt(offset.current);
    // While the wheel turns to a requested row, the rows in between are ignored.
    if (rollingTo.current === undefined && row !== standsAt.current) {
      standsAt.current = row;
      onPass(row);
    }
    restSoon();
  };

  const choose = (wish: number) => {
    const row = between(wish, 0, items.length - 1);
    if (row === standsAt.current && !rest.current) return;
    rollTo(row);
    onPass(row);
    onRest(row);
  };

  return (
    <View
      ref={column}
      style={styles.wheel}
      accessible
      tabIndex={0}
      role="slider"
      aria-label={label}
      aria-valuemin={0}
      aria-valuemax={items.length - 1}
      aria-valuenow={index}
      aria-valuetext={String(items[index] ?? '')}
      accessibilityActions={[{ name: 'increment' }, { name: 'decrement' }]}
      onAccessibilityAction={({ nativeEvent }) =>
        choose(standsAt.current + (nativeEvent.actionName === 'increment' ? 1 : -1))
      }
      onKeyDown={(event) => {
        const step = KEY_STEPS[event.nativeEvent.key];
        if (!step) return;
        event.preventDefault();
        choose(standsAt.current + step);
      }}
    >
      <ScrollView
        ref={scroller}
        // The wheel itself handles the keys, so its scroller needs no focus.
        tabIndex={-1}
        style={styles.scroller}
        contentContainerStyle={styles.rows}
        showsVerticalScrollIndicator={false}
        snapToInterval={WHEEL_ROW}
        decelerationRate="fast"
        scrollEventThrottle={16}
        onLayout={() => rollTo(index, false)}
        onScroll={onScroll}
        onTouchStart={() => {
          touched.current = true;
          rollingTo.current = undefined;
        }}
        onTouchEnd={() => {
          touched.current = false;
          restSoon();
        }}
        onTouchCancel={() => {
          touched.current = false;
          restSoon();
        }}
      >
        {items.map((item, row) => (
          <Pressable
            // biome-ignore lint/suspicious/noArrayIndexKey: a wheel's rows never move
            key={row}
            style={styles.row}
            accessible={false}
            tabIndex={-1}
            onPress={() => choose(row)}
          >
            <Text numberOfLines={1} style={styles.text}>
              {item}
            </Text>
          </Pressable>
        ))}
      </ScrollView>
    </View>
  );
}

const styles = StyleSheet.create({
  wheel: { flex: 1, height: WHEEL_HEIGHT },
  scroller: { height: WHEEL_HEIGHT, scrollSnapType: 'y mandatory' },
  rows: { paddingVertical: SIDE_ROWS * WHEEL_ROW },
  row: {
    height: WHEEL_ROW,
    justifyContent: 'center',
    alignItems: 'center',
    paddingHorizontal: 4,
    scrollSnapAlign: 'center',
  },
  text: { fontSize: 17, lineHeight: WHEEL_ROW, color: themeConstants.TEXT_COLOR },
});
