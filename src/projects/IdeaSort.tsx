/*
 * Shows the categories as rows that can be moved by dragging after a long press or with the arrow
 * keys. Both ways end in `move`, which changes the local order first and then sends the complete
 * list of names to the service. While a save runs, further moves are dropped and the rows are
 * disabled, so two orders can't overtake each other on the way.
 */
import { useState } from 'react';
import { Animated, Pressable, ScrollView, StyleSheet, Text, View } from 'react-native';
import handle from '../image/small_drag.png';
import { screenWidth } from '../shell/commonUtils';
import { useAppSelector, useSend } from '../shell/store';
import { saveNewSort } from '../store/actions/ideaActions';
import { palette, themeConstants } from '../theme';
import { commonStyles } from '../ui/commonStyles';
import { moved } from '../ui/forms/gridOrder';
import { useBusy } from '../ui/forms/useBusy';
import { useDragSort } from '../ui/forms/useDragSort';
import { Picture } from '../ui/Picture';

/**
 * Other keys give undefined and are ignored. No step is 0, so a truthiness test is enough to tell
 * them apart.
 */
const STEPS: Record<string, number> = { ArrowUp: -1, ArrowDown: 1 };
/**
 * A row is 71 high: 70 for its content and 1 for the bottom border. The drag grid and the styles
 * must agree on this, or rows would be drawn away from the places the drag calculates with.
 */
const ROW = { perRow: 1, width: screenWidth, height: 71, top: 0 };

/** Lets members put the categories of projects into their own order. */
export default function IdeaSort() {
  const send = useSend();
  // The store's list is only the starting value. Later changes in the store don't replace the
  // order held here.
  const [categories, setCategories] = useState(useAppSelector(({ Idea }) => Idea.ideaCats) ?? []);
  const [saving, run] = useBusy();
  const [dragging, setDragging] = useState(false);
  // The names serve as React keys, drag keys and the saved order, so they have to be unique.
  const keys = categories.map(({ vertical }) => vertical);

  function move(from: number, to: number) {
    // Rejects steps past either end. With three categories, ArrowUp on the first asks for -1 and
    // ArrowDown on the last asks for 3.
    if (saving || from === to || to < 0 || to >= keys.length) return;
    const next = moved(categories, from, to);
    // Set before the request, so the row stays where it was dropped and doesn't wait for the
    // answer.
    setCategories(next);
    run(() => send(saveNewSort(next.map(({ vertical }) => vertical))));
  }
  // A row's long press calls `hold` and the end of the press calls `release`, while the pan
  // handlers sit on the container around the rows.
  const { held, spot, panHandlers, hold, release } = useDragSort({
    keys,
    grid: ROW,
    onStart: () => setDragging(true),
    onEnd(from, to) {
      // Comes first, so that scrolling returns even when `move` rejects the drop.
      setDragging(false);
      move(from, to);
    },
  });

  return (
    <ScrollView style={commonStyles.scrollView} scrollEnabled={!dragging}>
      <Text style={styles.hint}>长按拖动可调整展示顺序</Text>
      <View style={{ height: keys.length * ROW.height }} {...panHandlers}>
        {categories.map(({ vertical, icon, total }, index) => (
          <Animated.View
            key={vertical}
            style={[
              styles.row,
              { transform: spot(vertical).getTranslateTransform() },
              vertical === held && styles.held,
            ]}
          >
            <Pressable
              role="button"
              aria-label={`${vertical}，第 ${index + 1} 位`}
              accessibilityHint="按住拖动可以排序"
              disabled={saving}
              delayLongPress={250}
              style={styles.content}
              onLongPress={() => hold(vertical)}
              onPressOut={release}
              onKeyDown={({ nativeEvent: { key } }) => {
                const step = STEPS[key];
                if (step) move(index, index + step);
              }}
            >
              <Picture source={{ uri: icon }} label="" resizeMode="contain" style={styles.icon} />
              <View style={styles.texts}>
                <Text style={styles.title}>{vertical}</Text>
                <Text style={styles.total}>{`已收录${total}个项目`}</Text>
              </View>
              <Picture source={handle} />
            </Pressable>
          </Animated.View>
        ))}
      </View>
    </ScrollView>
  );
}

const { DIVISION_BACK_COLOR, MINITEXT_FONT, SMALLTITLE_FONT, SUBTITLE_FONT, WHITE_COLOR } = themeConstants;
/**
 * Rows are absolute and get their place from the transform alone. The container therefore needs
 * its computed height, 213 for three rows, and the held row needs `zIndex` to pass over its
 * neighbours.
 */
const styles = StyleSheet.create({
  hint: { padding: 15, fontSize: SMALLTITLE_FONT, lineHeight: 18, color: palette.caption },
  row: {
    position: 'absolute',
    width: '100%',
    height: ROW.height,
    borderBottomWidth: 1,
    borderBottomColor: DIVISION_BACK_COLOR,
    userSelect: 'none',
    backgroundColor: WHITE_COLOR,
  },
  held: { zIndex: 1, boxShadow: '0 4px 14px rgba(27, 42, 80, 0.2)' },
  content: { height: 70, flexDirection: 'row', alignItems: 'center', paddingRight: 15 },
  icon: { width: 34, height: 34, marginLeft: 15, marginRight: 6 },
  texts: { flex: 1, marginLeft: 10, gap: 2 },
  title: { fontSize: SUBTITLE_FONT, lineHeight: 22, fontWeight: 'bold', color: themeConstants.TEXT_COLOR },
  total: { fontSize: MINITEXT_FONT, lineHeight: 16, color: palette.caption },
});
