/*
 * Shows pictures in a grid of absolutely placed cells and lets the member reorder them.
 * `useDragSort` follows the held picture and supplies the position of each cell, while arrow keys
 * and accessibility actions shift a picture by one place. All these ways end in `move`, which
 * passes a new list to `onDataChange`. The grid keeps no copy of the list, so the parent has to
 * pass the new one back as `dataSource`.
 */
import { Animated, Pressable, StyleSheet, View } from 'react-native';
import placeholder from '../../image/image.png';
import add from '../../image/upload_image.png';
import { screenWidth } from '../../shell/commonUtils/metrics';
import { themeConstants } from '../../theme';
import { FallbackImage } from '../FallbackImage';
import { Picture } from '../Picture';
import { RemoveButton } from '../RemoveButton';
import { Touch } from '../Touch';
import { CELL, keysOf, moved, pictureGrid, placeOf } from './gridOrder';
import { useDragSort } from './useDragSort';

export interface DragSortImageGridProps {
  dataSource?: readonly string[];
  /** The largest number of pictures. Without it none can be added. */
  maxLength?: number;
  countProLine?: number;
  onAddImage?: () => void;
  /**
   * Without this callback the pictures have no remove button.
   */
  onCloseImage?: (picture: string) => void;
  /** Called with the pictures in their new order. */
  onDataChange?: (pictures: string[]) => void;
  /** The page must not scroll between `onDragStart` and `onDragEnd`. */
  onDragStart?: () => void;
  onDragEnd?: () => void;
  onClickItem?: (pictures: readonly string[], picture: string, index: number) => void;
}

/**
 * Other keys aren't listed, so their step is undefined and the key press is ignored.
 */
const STEPS: Record<string, number> = { ArrowLeft: -1, ArrowRight: 1 };

/** Pictures that can be sorted by dragging or with the arrow keys, followed by a button to add one. */
export function DragSortImageGrid(props: DragSortImageGridProps) {
  const { dataSource: pictures = [], maxLength = 0, countProLine: perRow = 3, onCloseImage } = props;
  const keys = keysOf(pictures);
  const grid = pictureGrid(perRow);
  // Ignores a drop on the same place and a step past either end. With 4 pictures, `move(3, 4)`
  // does nothing and `move(3, 2)` swaps the last two.
  const move = (from: number, to: number) => {
    if (from !== to && to >= 0 && to < pictures.length) props.onDataChange?.(moved(pictures, from, to));
  };
  // A press of 250 ms on a picture calls `hold` with its key, and the end of the press calls
  // `release`. The pan handlers sit on the whole grid, not on a single picture.
  const { held, spot, panHandlers, hold, release } = useDragSort({
    keys,
    grid,
    onStart: props.onDragStart,
    // The new order is reported before the end of the drag. `onDragEnd` also runs if nothing
    // moved, because the page has to scroll again in either case.
    onEnd: (from, to) => {
      move(from, to);
      props.onDragEnd?.();
    },
  });

  const room = pictures.length < maxLength;
  // Absolute cells give their parent no height, so it is calculated from the rows, counting the
  // add button. With 3 per row, 3 pictures and the button need ceil(4 / 3) = 2 rows, and 9
  // pictures at a maximum of 9 need 3.
  const rows = Math.ceil((pictures.length + (room ? 1 : 0)) / perRow);
  // Indexes start at 0, so the number of pictures is the index of the first free place.
  const addPlace = placeOf(pictures.length, grid);
  return (
    <View style={[styles.grid, { height: rows * grid.height }]} {...panHandlers}>
      {pictures.map((picture, index) => {
        const key = keys[index]!;
        const label = `第 ${index + 1} 张图片，共 ${pictures.length} 张`;
        return (
          <Animated.View
            key={key}
            style={[
              styles.cell,
              { transform: spot(key).getTranslateTransform() },
              key === held && styles.held,
            ]}
          >
            <Pressable
              role="button"
              aria-label={label}
              accessibilityHint="按住拖动可以排序"
              delayLongPress={250}
              onPress={() => props.onClickItem?.(pictures, picture, index)}
              onLongPress={() => hold(key)}
              onPressOut={release}
              onKeyDown={(event) => {
                const step = STEPS[event.nativeEvent.key];
                if (step) move(index, index + step);
              }}
              accessibilityActions={[
                { name: 'decrement', label: '前移' },
                { name: 'increment', label: '后移' },
              ]}
              onAccessibilityAction={({ nativeEvent }) =>
                move(index, index + (nativeEvent.actionName === 'increment' ? 1 : -1))
              }
            >
              <FallbackImage source={{ uri: picture }} alt={placeholder} style={styles.picture} />
            </Pressable>
            {onCloseImage ? (
              <RemoveButton label={`移除${label}`} onPress={() => onCloseImage(picture)} />
            ) : null}
          </Animated.View>
        );
      })}
      {room ? (
        <Touch
          label="添加图片"
          style={[styles.cell, { left: addPlace.x, top: addPlace.y }]}
          onPress={props.onAddImage}
        >
          <Picture source={add} style={styles.picture} />
        </Touch>
      ) : null}
    </View>
  );
}

/**
 * `held` lifts the dragged picture above its neighbours. `userSelect` keeps a drag with the mouse
 * from selecting the page.
 */
const styles = StyleSheet.create({
  grid: { width: screenWidth - 15, userSelect: 'none' },
  cell: { position: 'absolute', width: CELL, height: CELL },
  held: { zIndex: 1, boxShadow: '0 4px 14px rgba(27, 42, 80, 0.2)' },
  picture: { width: CELL, height: CELL, borderRadius: 3, backgroundColor: themeConstants.TAG_BACK_COLOR },
});
