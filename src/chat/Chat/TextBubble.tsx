import { useMemo } from 'react';
import { Pressable, type StyleProp, StyleSheet, Text, type TextStyle } from 'react-native';
import { swallowRelease } from '../../platform/swallowClick';
import { bubbleStyles } from './bubbleStyles';
import { piecesOf, type TextPiece } from './textPieces';

interface TextBubbleProps {
  text: string;
  received: boolean;
  onLongPress?: (text: string) => void;
  onURLS?: (links: string[]) => void;
}

/** Longer texts, which other clients can send, would freeze the page. */
const MOST_SHOWN = 5000;

/** A text message. A tap lists its links, a long press copies it. */
export function TextBubble({ text, received, onLongPress, onURLS }: TextBubbleProps) {
  const shown = text.length > MOST_SHOWN ? `${text.slice(0, MOST_SHOWN)}…` : text;
  const pieces = useMemo(() => piecesOf(shown), [shown]);
  const links = pieces.filter(({ isURL }) => isURL).map(({ word }) => word);
  const textStyle = [bubbleStyles.text, !received && bubbleStyles.ownText];
  return (
    <Pressable
      role={links.length ? 'button' : undefined}
      tabIndex={links.length ? 0 : -1}
      style={[bubbleStyles.bubble, !received && bubbleStyles.own]}
      onPress={links.length ? () => onURLS?.(links) : undefined}
      onLongPress={() => {
        swallowRelease();
        onLongPress?.(text);
      }}
    >
      {links.length ? (
        // Dark blue isn't readable on the blue of the member's own bubbles.
        <LinkedText textStyle={textStyle} bodys={pieces} color={received ? '#0048ff' : '#ffffff'} />
      ) : (
        <Text style={textStyle}>{shown}</Text>
      )}
    </Pressable>
  );
}

interface LinkedTextProps {
  textStyle: StyleProp<TextStyle>;
  bodys: TextPiece[];
  color: string;
}

/** A text with highlighted links. */
const LinkedText = ({ textStyle, bodys, color }: LinkedTextProps) => (
  <Text dataDetectorType="link" style={textStyle}>
    {bodys.map(({ isURL, word }, index) =>
      isURL ? (
        // biome-ignore lint/suspicious/noArrayIndexKey: the pieces of a text never change places
        <Text key={index} style={[styles.link, { color }]}>
          {word}
        </Text>
      ) : (
        word
      ),
    )}
  </Text>
);

const styles = StyleSheet.create({ link: { textDecorationLine: 'underline' } });
