/*
 * Draws two groups of tags, the member's own past texts and the popular ones, and leaves out the
 * first group when it is empty. It keeps no state: a press on a tag, the delete icon or the
 * background goes out through a callback, and the parent passes new props. The background layer
 * comes first in the scroll content, so the tags and the icon lie above it and get their own
 * presses.
 */
import { Pressable, ScrollView, StyleSheet, Text, View } from 'react-native';
import remove from '../../image/home_search_delete.png';
import { listOf } from '../../store/request';
import { themeConstants } from '../../theme';
import { Picture } from '../Picture';
import { Touch } from '../Touch';

interface SearchHistoryPanelProps {
  /** The newest last. */
  histories: readonly string[];
  /** Popular search texts. */
  hotSearch?: readonly string[];
  /** Shows the link to the search for investors. */
  showInvestor?: boolean;
  onSearch: (text: string) => void;
  onInvestor?: () => void;
  /**
   * Called directly by the delete icon, without a question. `SearchPage` passes `deleteHistories`,
   * which asks for confirmation first.
   */
  onDelete: () => void;
  /** Called when the background is pressed. */
  onDismiss?: () => void;
}

/** The content of a search page before a search. */
export function SearchHistoryPanel(props: SearchHistoryPanelProps) {
  const { histories, hotSearch = [], onSearch } = props;
  // The text is also the React key, so it has to be unique within its list. The history manager
  // stores no text twice, and a text may appear in both lists, because each is a separate array of
  // children.
  const tag = (text: string) => <Tag key={text} text={text} onPress={() => onSearch(text)} />;
  return (
    <ScrollView
      keyboardShouldPersistTaps="handled"
      style={styles.panel}
      contentContainerStyle={styles.content}
    >
      {/* Hidden from the keyboard and screen readers, because it only closes the phone's keyboard. */}
      <Pressable aria-hidden tabIndex={-1} style={StyleSheet.absoluteFill} onPress={props.onDismiss} />
      {histories.length > 0 ? (
        <View style={styles.own}>
          <View style={styles.head}>
            <Text role="heading" aria-level={2} style={styles.title}>
              历史搜索
            </Text>
            <Touch label="删除搜索历史" hitSlop={2} style={styles.remove} onPress={props.onDelete}>
              <Picture source={remove} style={styles.removeIcon} />
            </Touch>
          </View>
          <View style={styles.tags}>{histories.map(tag)}</View>
        </View>
      ) : null}
      <Text role="heading" aria-level={2} style={styles.title}>
        热门搜索
      </Text>
      <View style={styles.tags}>
        {props.showInvestor ? <Tag orange text="投资人" onPress={props.onInvestor} /> : null}
        {listOf(hotSearch).map(tag)}
      </View>
    </ScrollView>
  );
}

interface TagProps {
  text: string;
  orange?: boolean;
  onPress?: () => void;
}

const Tag = ({ text, orange, onPress }: TagProps) => (
  <Touch
    dim={0.7}
    hitSlop={{ top: 7, bottom: 7 }}
    style={[styles.tag, orange && styles.orangeTag]}
    onPress={onPress}
  >
    <Text numberOfLines={1} style={[styles.text, orange && styles.orangeText]}>
      {text}
    </Text>
  </Touch>
);

const { WHITE_COLOR, SELECTABLE_BACK_COLOR, TEXT_COLOR, TITLE_FONT, SUNTEXT_FONT } = themeConstants;
const ORANGE = '#ff6c00';

/**
 * `flexGrow` lets short content fill the panel, so the background layer covers all of it. The 40
 * high icon with margins of -8 takes up 40 - 16 = 24, the line height of the title beside it. The
 * orange tag's padding of 11 plus its border of 1 equals the plain tag's 12.
 */
const styles = StyleSheet.create({
  panel: { flex: 1, width: '100%', backgroundColor: WHITE_COLOR },
  content: { flexGrow: 1, paddingHorizontal: 15, paddingTop: 20, paddingBottom: 40 },
  own: { marginBottom: 50 },
  head: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
  remove: { marginVertical: -8, marginRight: -10 },
  removeIcon: { width: 40, height: 40 },
  title: { fontSize: TITLE_FONT, lineHeight: 24, fontWeight: 'bold', color: TEXT_COLOR },
  tags: { marginTop: 15, flexDirection: 'row', flexWrap: 'wrap', gap: 12 },
  tag: {
    maxWidth: '100%',
    minHeight: 32,
    paddingHorizontal: 12,
    justifyContent: 'center',
    borderRadius: 2,
    backgroundColor: SELECTABLE_BACK_COLOR,
  },
  text: { fontSize: SUNTEXT_FONT, lineHeight: 20, color: TEXT_COLOR },
  orangeTag: {
    paddingHorizontal: 11,
    borderWidth: 1,
    borderColor: ORANGE,
    backgroundColor: WHITE_COLOR,
  },
  orangeText: { color: ORANGE },
});
