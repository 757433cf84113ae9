import { View } from 'react-native';
import { screenWidth } from '../shell/commonUtils/metrics';
import { themeConstants } from '../theme';

/** A grey gap between sections. If it has a `width`, it begins at the page's margin. */
export const Separator = ({ height, width }: { height?: number; width?: number }) => (
  <View
    style={{
      height: height || 8,
      width: width || '100%',
      marginLeft: width ? 15 : 0,
      backgroundColor: themeConstants.DIVISION_BACK_COLOR,
    }}
  />
);

/** The line between two list rows, within the page's margins. */
export const RowLine = () => <Separator height={1} width={screenWidth - 30} />;

/** The line between two list rows, as wide as the screen. */
export const WideLine = () => <Separator height={1} />;

/** The gap between two cards of a list. */
export const RowGap = () => <Separator height={2} />;
