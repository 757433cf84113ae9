import { type StyleProp, StyleSheet, Text, type TextStyle, View } from 'react-native';
import { screenWidth } from '../../shell/commonUtils/metrics';
import { themeConstants } from '../../theme';
import { Touch } from '../Touch';
import { RequiredStar } from './RequiredStar';

interface DateRangeCellProps {
  title?: string;
  startYear?: string | number;
  endYear?: string | number;
  leftHolder?: string;
  rightHolder?: string;
  middleText?: string;
  onStart?: () => void;
  onEnd?: () => void;
  titleStyle?: StyleProp<TextStyle>;
}

/** A required pair of values, each chosen by a tap: times, years or amounts. */
export function DateRangeCell({
  title = '时间',
  startYear,
  endYear,
  leftHolder = '选择开始时间',
  rightHolder = '选择结束时间',
  middleText = screenWidth < 360 ? '—' : '———',
  onStart,
  onEnd,
  titleStyle,
}: DateRangeCellProps) {
  return (
    <View style={styles.row}>
      <Text style={[styles.title, titleStyle]}>
        {title}
        <RequiredStar />
      </Text>
      <End value={startYear} holder={leftHolder} label={title} onPress={onStart} />
      <Text style={styles.middle}>{middleText}</Text>
      <View style={styles.gap} />
      <End value={endYear} holder={rightHolder} label={title} onPress={onEnd} />
    </View>
  );
}

interface EndProps {
  value?: string | number;
  holder: string;
  label: string;
  onPress?: () => void;
}

function End({ value, holder, label, onPress }: EndProps) {
  return (
    <Touch label={`${label} ${value || holder}`} style={styles.end} onPress={onPress}>
      <Text numberOfLines={1} style={value ? styles.value : styles.holder}>
        {value || holder}
      </Text>
    </Touch>
  );
}

const { DISABLE_COLOR, SUNTEXT_FONT, TEXT_COLOR } = themeConstants;

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    height: 50,
    borderBottomWidth: 1,
    borderBottomColor: themeConstants.DIVISION_BACK_COLOR,
  },
  title: { minWidth: 50, marginRight: 15, fontSize: SUNTEXT_FONT, color: TEXT_COLOR },
  // On a narrow screen the gap gives way, not the words.
  end: { flexGrow: 1, flexShrink: 0, flexBasis: 6 * SUNTEXT_FONT, height: 50, justifyContent: 'center' },
  middle: { fontSize: SUNTEXT_FONT, color: DISABLE_COLOR },
  gap: { flexShrink: 1, width: 20 },
  value: { fontSize: SUNTEXT_FONT, color: TEXT_COLOR },
  holder: { fontSize: SUNTEXT_FONT, color: DISABLE_COLOR },
});
