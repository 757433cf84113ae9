/*
 * Shows a coloured block with a back button, a title and optional further lines, all taken from
 * one list of texts. The page passes the list and the back handler, and the header keeps no state
 * of its own.
 */
import { StyleSheet, Text, View } from 'react-native';
import { useHeader } from '../shell/navigation';
import { themeConstants } from '../theme';
import { FloatingBackButton } from '../ui/bars/FloatingBackButton';

interface CollectionHeaderProps {
  /** The title, followed by further lines. */
  texts?: readonly string[];
  onBack: () => void;
}

/** The coloured header of a page with a collection that the service has put together. */
export function CollectionHeader({ texts = [], onBack }: CollectionHeaderProps) {
  // For ['A', 'B', 'C'] the title is 'A' and the lines are 'B' and 'C'. An empty list leaves the
  // title undefined, so just the back button remains. Each further line is also its React key, so
  // the lines need to differ.
  const [title, ...lines] = texts;
  useHeader({ statusColor: themeConstants.MAIN_COLOR });
  return (
    <View style={styles.header}>
      <FloatingBackButton onPress={onBack} />
      {title ? (
        <Text role="heading" aria-level={2} numberOfLines={1} style={styles.title}>
          {title}
        </Text>
      ) : null}
      {lines.map((line) => (
        <Text key={line} numberOfLines={1} style={styles.line}>
          {line}
        </Text>
      ))}
    </View>
  );
}

const { MAIN_COLOR, TEXT_FONT, TITLE_FONT, WHITE_COLOR } = themeConstants;
const styles = StyleSheet.create({
  header: {
    minHeight: 124,
    paddingTop: 37,
    paddingHorizontal: 15,
    paddingBottom: 15,
    justifyContent: 'flex-end',
    backgroundColor: MAIN_COLOR,
  },
  title: { marginBottom: 4, fontSize: TITLE_FONT, lineHeight: 24, fontWeight: 'bold', color: WHITE_COLOR },
  line: { fontSize: TEXT_FONT, lineHeight: 22, color: WHITE_COLOR },
});
