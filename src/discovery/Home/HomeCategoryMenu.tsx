/*
 * Splits the service's shortcuts into groups of up to ten and places the groups side by side in a
 * horizontal scroller. Pressing a shortcut navigates to the route in its entry, and an entry
 * without a route does nothing.
 */
import { ScrollView, StyleSheet, View } from 'react-native';
import { dragToScroll } from '../../platform/dragToScroll';
import { screenWidth } from '../../shell/commonUtils';
import type { Navigation, RouteName } from '../../shell/navigation';
import type { NavEntry } from '../../store/records/home';
import { IconTitleButton } from '../../ui/IconTitleButton';

interface HomeCategoryMenuProps {
  menuData?: readonly NavEntry[];
  navigation: Navigation;
}

/**
 * Computed once when the module loads, and shared by the group widths and the entry styles so that
 * rows wrap at the right place.
 */
const COLUMN = screenWidth / 5;
/** Two rows of five fit on the screen. */
const VIEW = 10;

/** Shortcuts chosen by the service. More than ten scroll to the side. */
export function HomeCategoryMenu({ menuData = [], navigation }: HomeCategoryMenuProps) {
  if (!menuData.length) return null;
  // 8 entries stay in one row of 8 columns, which is wider than the screen and scrolls. 13 entries
  // make groups of 10 and 3 in two rows, with widths of 5 and ceil(3 / 2) = 2 columns.
  const rows = menuData.length > VIEW ? 2 : 1;
  const views = Array.from({ length: Math.ceil(menuData.length / VIEW) }, (_, index) =>
    menuData.slice(index * VIEW, (index + 1) * VIEW),
  );
  return (
    <ScrollView
      ref={dragToScroll}
      horizontal
      showsHorizontalScrollIndicator={false}
      style={rows === 2 ? styles.two : styles.one}
    >
      {views.map((entries) => (
        <View
          key={entries[0]?.title}
          style={[styles.view, { width: COLUMN * Math.ceil(entries.length / rows) }]}
        >
          {entries.map(({ title, icon, route, params }) => (
            <IconTitleButton
              key={title}
              title={title}
              image={icon}
              imageStyle={styles.icon}
              textStyle={styles.title}
              containerStyle={styles.entry}
              onPress={() => route && navigation.navigate(route as RouteName, params)}
            />
          ))}
        </View>
      ))}
    </ScrollView>
  );
}

/**
 * The heights fit the rows: 4 + 73 = 77 for one and 4 + 2 * 73 = 150 for two.
 */
const styles = StyleSheet.create({
  one: { minHeight: 78 },
  two: { minHeight: 155 },
  view: { flexDirection: 'row', flexWrap: 'wrap', alignContent: 'flex-start', paddingTop: 4 },
  entry: { width: COLUMN, minHeight: 73, paddingTop: 12 },
  icon: { width: 30, height: 30 },
  title: { width: COLUMN },
});
