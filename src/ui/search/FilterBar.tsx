/*
 * Draws one pressable cell for each filter, with a title and an arrow. It keeps no state: the
 * parent says through `selectedFilter` which one is open and is told the name at every press, also
 * for the filter that is already open, so closing is up to the parent.
 */
import { StyleSheet, Text, View } from 'react-native';
import down from '../../image/filter_acc.png';
import up from '../../image/filter_acc_up.png';
import { themeConstants } from '../../theme';
import { fontScale, WideRow } from '../bars/WideRow';
import { Picture } from '../Picture';
import { Touch } from '../Touch';

interface FilterBarProps {
  /**
   * `name` identifies the filter and serves as key, so it must be unique. `title` is only shown
   * and may change with the choice.
   */
  filters: readonly { name: string; title: string }[];
  /** The name of the open filter. */
  selectedFilter?: string;
  onPress?: (name: string) => void;
}

/** The filters of a search side by side. The open one is highlighted. */
export function FilterBar({ filters, selectedFilter, onPress }: FilterBarProps) {
  return (
    <View style={styles.bar}>
      <WideRow>
        {filters.map(({ name, title }) => {
          // Drives the expanded state, the colour and the arrow together. Without a
          // `selectedFilter`, no named filter is open.
          const open = name === selectedFilter;
          return (
            <Touch key={name} expanded={open} style={styles.filter} onPress={() => onPress?.(name)}>
              <Text numberOfLines={1} style={[styles.title, open && styles.open]}>
                {title}
              </Text>
              <Picture source={open ? up : down} style={styles.arrow} />
            </Touch>
          );
        })}
      </WideRow>
    </View>
  );
}

/**
 * `SearchFilters` places its options 50 below the top, so the height of the bar must change
 * together with `over` there.
 */
const styles = StyleSheet.create({
  bar: {
    width: '100%',
    height: 50,
    paddingHorizontal: 10,
    borderBottomWidth: 1,
    borderBottomColor: themeConstants.DIVISION_BACK_COLOR,
    backgroundColor: themeConstants.WHITE_COLOR,
  },
  filter: {
    flex: 1,
    height: 50,
    // Four titles of four characters fit on the narrowest phone.
    minWidth: 72 * fontScale,
    paddingHorizontal: 2,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
  },
  title: {
    flexShrink: 1,
    fontSize: themeConstants.SUNTEXT_FONT,
    lineHeight: 20,
    color: themeConstants.TEXT_COLOR,
  },
  open: { color: themeConstants.MAIN_COLOR },
  arrow: { width: 8, height: 8, marginLeft: 4 },
});
