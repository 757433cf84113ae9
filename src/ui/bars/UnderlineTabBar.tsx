/*
 * Draws one touchable tab for each title and marks the one whose index equals `currentTab`. The
 * bar keeps no state of its own: a press only hands the index to `goToPage`, and the mark moves
 * when the parent passes a new `currentTab`.
 */
import { StyleSheet, Text, View } from 'react-native';
import { themeConstants } from '../../theme';
import { Touch } from '../Touch';
import type { TabBarParams } from './TabPages';

/** Tabs of equal width with a short line below the current one. */
export function UnderlineTabBar(props: { tabbarParams: TabBarParams; currentTab: number }) {
  const { tabs, goToPage } = props.tabbarParams;
  return (
    <View role="tablist" style={styles.bar}>
      {tabs.map((title, index) => {
        const here = index === props.currentTab;
        // The title is the key, so the titles of one bar have to differ. The line is rendered
        // under every title and only coloured for the current one, so changing tabs moves nothing
        // in the layout.
        return (
          <Touch key={title} role="tab" selected={here} style={styles.tab} onPress={() => goToPage(index)}>
            <Text numberOfLines={1} style={[styles.title, here && styles.here]}>
              {title}
            </Text>
            <View style={[styles.line, here && styles.lineHere]} />
          </Touch>
        );
      })}
    </View>
  );
}

const { TEXT_FONT, TEXT_COLOR, MAIN_COLOR, WHITE_COLOR, DIVISION_BACK_COLOR } = themeConstants;
const styles = StyleSheet.create({
  bar: {
    width: '100%',
    minHeight: 44,
    flexDirection: 'row',
    borderBottomWidth: 1,
    borderBottomColor: DIVISION_BACK_COLOR,
    backgroundColor: WHITE_COLOR,
  },
  tab: { flex: 1, alignItems: 'center', justifyContent: 'flex-end', gap: 7 },
  title: { fontSize: TEXT_FONT, lineHeight: 22, color: TEXT_COLOR },
  here: { color: MAIN_COLOR },
  line: { width: 20, height: 3, borderRadius: 2 },
  lineHere: { backgroundColor: MAIN_COLOR },
});
