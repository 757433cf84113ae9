import { View } from 'react-native';
import { themeConstants } from '../theme';

/** The grey gap between sections; with a `width` it begins at the page's margin. */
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
