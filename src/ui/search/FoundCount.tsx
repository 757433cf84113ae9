import { StyleSheet, Text } from 'react-native';
import { palette, themeConstants } from '../../theme';

interface FoundCountProps {
  count?: number;
  /** Follows the number, such as "个相关的项目". */
  unit: string;
  /** The number belongs to what was searched for before. */
  searching?: boolean;
}

/** Above a list: how much there is in all. */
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
