/*
 * Lays out a title and two tappable values with a text between them. The values belong to the
 * parent: a tap runs `onStart` or `onEnd`, and the row changes when new props arrive. Both sides
 * are drawn by `End`, which shows the placeholder while there is no value.
 */
import { type StyleProp, StyleSheet, Text, type TextStyle, View } from 'react-native';
import { screenWidth } from '../../shell/commonUtils/metrics';
import { themeConstants } from '../../theme';
import { fontScale } from '../bars/WideRow';
import { Touch } from '../Touch';
import { RequiredStar } from './RequiredStar';

/**
 * Below a width of 360 the margins beside the middle text shrink from 10 to 4, which leaves 12
 * more for the two values.
 */
const narrow = screenWidth < 360;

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

/** A required pair of values, such as times, years or amounts. A tap on one opens its picker. */
export function DateRangeCell({
  title = '时间',
  startYear,
  endYear,
  leftHolder = '选择开始时间',
  rightHolder = '选择结束时间',
  middleText = '—',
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

/**
 * The spoken label starts with the row's title, because the value alone doesn't say what it
 * belongs to: "时间 选择开始时间" before a choice, "时间 2020" after it.
 */
function End({ value, holder, label, onPress }: EndProps) {
  return (
    <Touch label={`${label} ${value || holder}`} style={styles.end} onPress={onPress}>
      <Text numberOfLines={1} style={value ? styles.value : styles.holder}>
        {value || holder}
      </Text>
    </Touch>
  );
}

const { DISABLE_COLOR, GRAY_BACK_COLOR, TEXT_COLOR, TEXT_FONT } = themeConstants;

/**
 * The automatic margin of `title` takes up the free space and pushes the values to the right. With
 * enlarged system text the row may wrap, and `flex-end` keeps the wrapped part on the right too.
 */
const styles = StyleSheet.create({
  // Looks like a row of `EditCell`.
  row: {
    flexDirection: 'row',
    flexWrap: fontScale > 1 ? 'wrap' : 'nowrap',
    alignItems: 'center',
    justifyContent: 'flex-end',
    minHeight: 56,
    borderBottomWidth: 1,
    borderBottomColor: GRAY_BACK_COLOR,
  },
  title: { marginRight: 'auto', fontSize: TEXT_FONT, color: TEXT_COLOR },
  end: { height: 56, justifyContent: 'center' },
  middle: { marginHorizontal: narrow ? 4 : 10, fontSize: TEXT_FONT, color: DISABLE_COLOR },
  value: { fontSize: TEXT_FONT, color: TEXT_COLOR },
  holder: { fontSize: TEXT_FONT, color: DISABLE_COLOR },
});
