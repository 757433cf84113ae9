import { StyleSheet, Text } from 'react-native';
import { palette, themeConstants } from '../../theme';

interface FoundCountProps {
  count?: number;
  /** The text after the number, such as "个相关的项目". */
  unit: string;
  /** True while a new search runs. The number is still that of the previous one. */
  searching?: boolean;
}

/** Shows above a list how many results there are. */
export const FoundCount = ({ count, unit, searching }: FoundCountProps) => (
  <Text role="status" style={styles.text}>
    {searching ? (
      '搜索中...'
    ) : (
      <>
        共找到<Text style={styles.count}>{count}</Text>
        {unit}
      </>
    )}
  </Text>
);

const styles = StyleSheet.create({
  text: {
    paddingHorizontal: 15,
    paddingTop: 15,
    fontSize: themeConstants.SMALLTITLE_FONT,
    lineHeight: 18,
    color: palette.inkSoft,
  },
  count: { color: themeConstants.MAIN_COLOR },
});
