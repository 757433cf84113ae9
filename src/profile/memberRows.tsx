import { StyleSheet } from 'react-native';
import { screenHeight } from '../shell/commonUtils/metrics';
import { WideLine } from '../ui/Separator';

/**
 * Props for lists whose rows all have this height, with a line between them. The list then needn't measure its
 * rows.
 */
export const evenRows = (height: number) => ({
  ItemSeparatorComponent: WideLine,
  getItemLayout: (_rows: unknown, index: number) => ({
    length: height,
    offset: (height + 1) * index,
    index,
  }),
  // Renders enough rows for the whole screen at once. The list view only reports its end when its height
  // changes, so it would never request the next page if the first one fitted on the screen.
  initialNumToRender: Math.ceil(screenHeight / height),
});

export const memberRows = evenRows(70);

export const rowStyles = StyleSheet.create({ member: { paddingHorizontal: 15 } });
