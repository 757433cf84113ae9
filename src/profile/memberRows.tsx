import { StyleSheet } from 'react-native';
import { Separator } from '../ui/Separator';

const Line = () => <Separator height={1} />;

/** For lists with rows of one height and a line between them: no row has to be measured. */
export const evenRows = (height: number) => ({
  ItemSeparatorComponent: Line,
  getItemLayout: (_rows: unknown, index: number) => ({
    length: height,
    offset: (height + 1) * index,
    index,
  }),
});

export const memberRows = evenRows(70);

export const rowStyles = StyleSheet.create({ member: { paddingHorizontal: 15 } });
