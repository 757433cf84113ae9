/*
 * Shows the emoji in a scrolling grid and hands the tapped one to `onPress`. Taps work while the
 * keyboard is open, because the list leaves them to the cells.
 */
import { FlatList, StyleSheet, Text } from 'react-native';
import { themeConstants } from '../../theme';
import { Touch } from '../../ui/Touch';
import { emojis } from './emojis';

/**
 * Sets both the columns of the list and the width of a cell: 100 / 8 gives 12.5%.
 */
const COLUMNS = 8;

/** The panel of emoji. A tap adds one to the text. */
export const ChatEmojiSelector = ({ onPress }: { onPress: (emoji: string) => void }) => (
  <FlatList
    data={emojis}
    numColumns={COLUMNS}
    keyExtractor={keyOf}
    initialNumToRender={6}
    keyboardShouldPersistTaps="handled"
    style={styles.panel}
    contentContainerStyle={styles.content}
    renderItem={({ item }) => (
      <Touch dim={0.7} style={styles.cell} onPress={() => onPress(item)}>
        <Text style={styles.emoji}>{item}</Text>
      </Touch>
    )}
  />
);

/**
 * The emoji itself is the key, so `emojis` must not contain one twice.
 */
const keyOf = (emoji: string) => emoji;

const styles = StyleSheet.create({
  panel: { height: 240, flexGrow: 0, backgroundColor: themeConstants.WHITE_COLOR },
  content: { paddingHorizontal: 8, paddingVertical: 4 },
  cell: { width: `${100 / COLUMNS}%`, height: 44, alignItems: 'center', justifyContent: 'center' },
  emoji: { fontSize: 26, lineHeight: 34 },
});
