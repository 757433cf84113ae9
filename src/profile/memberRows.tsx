import { StyleSheet } from 'react-native';
import { screenHeight } from '../shell/commonUtils/metrics';
import { Separator } from '../ui/Separator';

const Line = () => <Separator height={1} />;

/**
 * Props for lists whose rows all have this height, with a line between them. The list then needn't measure its
 * rows.
 */
export const evenRows = (height: number) => ({
  ItemSeparatorComponent: Line,
  getItemLayout: (_rows: unknown, index: number) => ({
    length: height,
    offset: (height + 1) * index,
    index,
  }),
  // Fills the screen at once. A page of rows that fits on it would otherwise never be followed by the next: the list
  // view reports its end only when its height changes, and here that is known before the last row is drawn.
  initialNumToRender: Math.ceil(screenHeight / height),
});

export const memberRows = evenRows(70);

export const rowStyles = StyleSheet.create({ member: { paddingHorizontal: 15 } });
