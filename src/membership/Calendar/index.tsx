/*
 * Shows four months of days, lets the member mark up to three free ones, and hands them back to
 * the page that opened it. The bookings come from the store, while the marked days live only in
 * this component until the button passes them to the route's callBack. The rules sit in the days
 * module: monthsFrom lays out the cells, placeOn decides how a cell looks and whether it can be
 * tapped, and toggled computes the next choice.
 */
import { useState } from 'react';
import { ScrollView, StyleSheet, Text, View } from 'react-native';
import noAvatar from '../../image/no_avatar.png';
import { DropDownHolder } from '../../shell/DropDownHolder';
import type { ScreenProps } from '../../shell/navigation';
import { useAppSelector } from '../../shell/store';
import { palette, themeConstants } from '../../theme';
import { BottomButton } from '../../ui/bars/BottomButton';
import { commonStyles } from '../../ui/commonStyles';
import { FallbackImage } from '../../ui/FallbackImage';
import { Touch } from '../../ui/Touch';
import { monthsFrom, placeOn, toggled, WEEKDAYS } from './days';

/** Chooses the days on which the through-train promotes a card. */
export default function Calendar({ navigation, route }: ScreenProps<'Calendar'>) {
  // Without earlier days in the route, the choice starts empty.
  const { selectedDates = [], callBack } = route.params;
  const booking = useAppSelector(({ Profile }) => Profile.ZTCCardDateTicket);
  // Days that are booked by now, the member's own included, are dropped once at the start. Their
  // cells can't be tapped, so they would count towards the three with no way to remove them.
  const [chosen, setChosen] = useState(() =>
    selectedDates.filter((day) => !booking || placeOn(day, booking).free),
  );
  // Kept in state so that the months stay the same while the page is open, even past midnight.
  const [months] = useState(() => monthsFrom(new Date(), 4));
  // Must stay below the hooks, because React needs the same hooks to run whether or not the
  // bookings are there.
  if (!booking) return null;

  function toggle(day: string) {
    // Removing a day works even with three chosen; only a fourth gives undefined, which leaves the
    // choice as it was and shows the message.
    const next = toggled(chosen, day);
    if (next) setChosen(next);
    else DropDownHolder.showError('', '最多只能选择三天');
  }
  // Passes the days in the order of tapping. The button works with none chosen too, so the
  // callback must accept an empty list.
  function confirm() {
    callBack(chosen);
    navigation.goBack();
  }

  // Draws one of three cells: a checkbox for a free day, a picture for a day booked with an
  // avatar, or a plain number. A past day always gets the plain number, since placeOn returns no
  // avatar for it.
  const dayCell = (day: string) => {
    const { free, past, avatar, own } = placeOn(day, booking);
    // For "2026-03-05" this is 5, and the name below becomes "3月5日", both without leading zeros.
    const number = Number(day.slice(8));
    const selected = chosen.includes(day);
    const name = `${Number(day.slice(5, 7))}月${number}日`;
    const taken = `${name}，${own ? '您已经订好' : '已被订走'}`;
    return (
      <View key={day} style={styles.cell}>
        {free ? (
          <Touch
            role="checkbox"
            label={name}
            checked={selected}
            hitSlop={4}
            style={[styles.circle, selected && styles.selected]}
            onPress={() => toggle(day)}
          >
            <Text style={[styles.number, selected && styles.selectedNumber]}>{number}</Text>
          </Touch>
        ) : avatar ? (
          <FallbackImage source={{ uri: avatar }} alt={noAvatar} label={taken} style={styles.avatar} />
        ) : (
          <View aria-label={past ? undefined : taken} style={[styles.circle, !past && styles.booked]}>
            <Text style={[styles.number, past ? styles.past : styles.bookedNumber]}>{number}</Text>
          </View>
        )}
      </View>
    );
  };

  // An empty view in front of the days moves the first one under its weekday: an offset of 3 takes
  // 300 / 7, about 42.9% of the row.
  return (
    <View style={commonStyles.container}>
      <Text style={styles.hint}>{booking.hint}</Text>
      <View style={styles.weekdays}>
        {WEEKDAYS.map((name) => (
          <Text key={name} aria-label={`星期${name}`} style={[styles.cell, styles.weekday]}>
            {name}
          </Text>
        ))}
      </View>
      {/* In the reverse order, the Tab key reaches the button without passing all days. */}
      <View style={styles.reversed}>
        <BottomButton title={chosen.length ? `已选择了${chosen.length}天` : '请选择'} onPress={confirm} />
        <ScrollView style={styles.months} contentContainerStyle={styles.content}>
          {months.map(({ title, offset, days }) => (
            <View key={title}>
              <Text role="heading" aria-level={2} style={styles.title}>
                {title}
              </Text>
              <View style={styles.days}>
                <View style={{ width: `${(offset * 100) / 7}%` }} />
                {days.map(dayCell)}
              </View>
            </View>
          ))}
        </ScrollView>
      </View>
    </View>
  );
}

const {
  DISABLE_COLOR,
  DIVISION_BACK_COLOR,
  LINE_BORDER_COLOR,
  MAIN_COLOR,
  RED_COLOR,
  TEXT_COLOR,
  WHITE_COLOR,
} = themeConstants;
/**
 * The weekday names and the days share the cell width of a seventh and the same side padding of
 * 10, which keeps the columns in line. Change them together.
 */
const styles = StyleSheet.create({
  hint: {
    width: '100%',
    paddingHorizontal: 15,
    paddingVertical: 8,
    fontSize: 13,
    lineHeight: 18,
    color: RED_COLOR,
  },
  weekdays: {
    width: '100%',
    paddingHorizontal: 10,
    flexDirection: 'row',
    borderBottomWidth: 1,
    borderBottomColor: LINE_BORDER_COLOR,
  },
  weekday: { fontSize: 13, lineHeight: 38, color: palette.inkSoft, textAlign: 'center' },
  reversed: { flex: 1, width: '100%', flexDirection: 'column-reverse' },
  months: { flex: 1, width: '100%' },
  content: { paddingHorizontal: 10, paddingBottom: 30 },
  title: {
    marginTop: 20,
    marginBottom: 8,
    fontSize: 16,
    lineHeight: 22,
    fontWeight: 'bold',
    color: TEXT_COLOR,
    textAlign: 'center',
  },
  days: { flexDirection: 'row', flexWrap: 'wrap', rowGap: 6 },
  cell: { width: `${100 / 7}%`, height: 38, alignItems: 'center', justifyContent: 'center' },
  circle: { width: 34, height: 34, borderRadius: 17, alignItems: 'center', justifyContent: 'center' },
  selected: { backgroundColor: MAIN_COLOR },
  booked: { backgroundColor: DIVISION_BACK_COLOR },
  avatar: { width: 30, height: 30, borderRadius: 15 },
  number: { fontSize: 15, lineHeight: 22, color: TEXT_COLOR },
  selectedNumber: { fontWeight: 'bold', color: WHITE_COLOR },
  past: { color: DISABLE_COLOR },
  bookedNumber: { color: '#d9e1e8' },
});
