import type { ReactNode } from 'react';
import { type StyleProp, StyleSheet, Text, View, type ViewStyle } from 'react-native';
import { themeConstants } from '../../theme';
import { SearchBox } from '../SearchBox';

interface HeaderBarProps {
  title?: string;
  placeholder?: string;
  onSearch?: () => void;
  headerBarStyle?: StyleProp<ViewStyle>;
  /** Shown instead of the title. */
  leftElement?: ReactNode;
  /** Shown instead of the search field. */
  rightElement?: ReactNode;
}

/** The large title at the top of a list, with the search field beside it. */
export function HeaderBar(props: HeaderBarProps) {
  return (
    <View style={[styles.bar, props.headerBarStyle]}>
      {props.leftElement ?? <Text style={styles.title}>{props.title}</Text>}
      {props.rightElement ?? (
        <SearchBox placeholder={props.placeholder} searchStyle={styles.search} onSearch={props.onSearch} />
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  bar: {
    width: '100%',
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: 15,
    backgroundColor: themeConstants.WHITE_COLOR,
  },
  title: { flexShrink: 0, fontSize: 24, lineHeight: 32, fontWeight: 'bold', color: '#333' },
  // On a narrow screen the field shrinks, not the title.
  search: { width: 250, flexShrink: 1 },
});
