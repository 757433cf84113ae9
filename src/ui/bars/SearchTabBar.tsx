import { StyleSheet, Text, View } from 'react-native';
import { screenWidth } from '../../shell/commonUtils/metrics';
import { themeConstants } from '../../theme';
import { SearchBox } from '../SearchBox';
import { Touch } from '../Touch';
import type { TabBarParams } from './TabPages';
import { fontScale, WideRow } from './WideRow';

interface SearchTabBarProps {
  /** The parameters that `TabPages` passes to its tab bar. */
  tabbarParams: TabBarParams;
  currentTab: number;
  /** The width of every tab. Without it each tab is as wide as its title, and the tabs fill the bar. */
  tabbarWidth?: number;
  /** Moves the tabs to the left, so that the first title, which is centred, begins at the page's margin. */
  tabbarShift?: number;
  /** The space above the bar. */
  tabbarHeight?: number;
  searchEnabled?: boolean;
  placeholder?: string;
  onSearch?: () => void;
}

/** Tabs with a larger title for the current one, and a search field beside them. */
export function SearchTabBar(props: SearchTabBarProps) {
  const { tabbarParams, currentTab, tabbarWidth: width } = props;
  return (
    <View style={[styles.bar, { marginTop: props.tabbarHeight }]}>
      <View
        style={[
          styles.tabs,
          (!width || fontScale > 1) && styles.shared,
          { marginLeft: -(props.tabbarShift ?? 0) },
        ]}
      >
        <WideRow role="tablist" style={styles.row}>
          {tabbarParams.tabs.map((title, index) => {
            const here = index === currentTab;
            return (
              <Touch
                key={title}
                role="tab"
                selected={here}
                dim={0.7}
                hitSlop={{ top: 10, bottom: 10 }}
                style={{ width: width && width * fontScale }}
                onPress={() => tabbarParams.goToPage(index)}
              >
                <Text numberOfLines={1} style={[styles.title, here && styles.here]}>
                  {title}
                </Text>
              </Touch>
            );
          })}
        </WideRow>
      </View>
      {props.searchEnabled ? (
        <SearchBox placeholder={props.placeholder} searchStyle={styles.search} onSearch={props.onSearch} />
      ) : null}
    </View>
  );
}

const { TEXT_FONT, TITLE_FONT, TEXT_COLOR, MAIN_COLOR } = themeConstants;
const styles = StyleSheet.create({
  bar: {
    width: screenWidth,
    minHeight: 50,
    paddingHorizontal: 15,
    paddingBottom: 14,
    flexDirection: 'row',
    alignItems: 'flex-end',
    justifyContent: 'space-between',
    gap: 10,
  },
  tabs: { minHeight: 34, flexShrink: 0, justifyContent: 'center' },
  shared: { flexShrink: 1, flexGrow: 1 },
  row: { alignItems: 'center', justifyContent: 'space-between', gap: fontScale > 1 ? 15 : 0 },
  title: { fontSize: TEXT_FONT, lineHeight: 24, color: TEXT_COLOR, textAlign: 'center' },
  here: { fontSize: TITLE_FONT, fontWeight: 'bold', color: MAIN_COLOR },
  search: { width: 120, flexShrink: 1 },
});
