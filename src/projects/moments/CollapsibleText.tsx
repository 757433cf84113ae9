import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { clipped } from '../../platform/clipped';
import { themeConstants } from '../../theme';
import { fontScale } from '../../ui/bars/WideRow';
import { Touch } from '../../ui/Touch';

interface CollapsibleTextProps {
  text: string;
  /** The number of lines that show at first. */
  lines: number;
  /** Called for a tap on the text itself. */
  onPress?: () => void;
}

const LINE = 22;
const lineHeight = LINE * fontScale;
/** Even on the narrowest phone a full line holds at least this many characters. */
const FEWEST_IN_LINE = 12 / fontScale;

/** A text that is cut after some lines, with a button that shows all of it. */
export function CollapsibleText({ text, lines, onPress }: CollapsibleTextProps) {
  const [long, setLong] = useState(false);
  const [open, setOpen] = useState(false);
  const most = lines * lineHeight;
  const words = (
    <Text
      numberOfLines={long && !open ? lines : undefined}
      // The first render draws the whole text in a box of limited height, to measure how long it is.
      onLayout={
        long || text.length < lines * FEWEST_IN_LINE
          ? undefined
          : ({ nativeEvent }) => setLong(nativeEvent.layout.height > most + lineHeight / 2)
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
  window: clipped,
  text: {
    flexShrink: 0,
    fontSize: themeConstants.TEXT_FONT,
    lineHeight: LINE,
    color: themeConstants.TEXT_COLOR,
  },
  more: { alignSelf: 'flex-start' },
  moreText: { fontSize: themeConstants.SMALLTITLE_FONT, lineHeight: 22, color: themeConstants.ASSIST_COLOR },
});
