import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { themeConstants } from '../../theme';
import { Touch } from '../../ui/Touch';

interface CollapsibleTextProps {
  text: string;
  /** The most lines that show at first. */
  lines: number;
  /** A tap on the text itself. */
  onPress?: () => void;
}

const LINE = 22;
/** No line of the narrowest phone holds fewer. */
const FEWEST_IN_LINE = 12;

/** A text that is cut after some lines until the member wants to see it all. */
export function CollapsibleText({ text, lines, onPress }: CollapsibleTextProps) {
  const [long, setLong] = useState(false);
  const [open, setOpen] = useState(false);
  const most = lines * LINE;
  const words = (
    <Text
      numberOfLines={long && !open ? lines : undefined}
      // Drawn whole at first, behind its window: only so does it tell how long it is.
      onLayout={
        long || text.length < lines * FEWEST_IN_LINE
          ? undefined
          : ({ nativeEvent }) => setLong(nativeEvent.layout.height > most + LINE / 2)
      }
      style={styles.text}
    >
      {text}
    </Text>
  );
  const window = open ? undefined : [styles.window, { maxHeight: most }];
  return (
    <>
      {onPress ? (
        <Touch style={window} onPress={onPress}>
          {words}
        </Touch>
      ) : (
        <View style={window}>{words}</View>
      )}
      {long ? (
        <Touch hitSlop={8} expanded={open} style={styles.more} onPress={() => setOpen(!open)}>
          <Text style={styles.moreText}>{open ? '折叠' : '展开'}</Text>
        </Touch>
      ) : null}
    </>
  );
}

const styles = StyleSheet.create({
  window: { overflow: 'hidden' },
  text: {
    flexShrink: 0,
    fontSize: themeConstants.TEXT_FONT,
    lineHeight: LINE,
    color: themeConstants.TEXT_COLOR,
  },
  more: { alignSelf: 'flex-start' },
  moreText: { fontSize: themeConstants.SMALLTITLE_FONT, lineHeight: 22, color: themeConstants.ASSIST_COLOR },
});
