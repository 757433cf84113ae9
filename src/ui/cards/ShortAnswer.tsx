import { StyleSheet, Text, View } from 'react-native';
import { palette, themeConstants } from '../../theme';

interface ShortAnswerProps {
  question?: string;
  answer?: string;
}

/** One answer of somebody who is interested. The answers of a list begin below each other. */
export function ShortAnswer({ question, answer }: ShortAnswerProps) {
  return (
    <View style={styles.line}>
      {question ? <Text style={styles.question}>{question.replace(/[：:]\s*$/, '')}</Text> : null}
      <Text style={styles.answer}>{answer}</Text>
    </View>
  );
}

const { LINE_BORDER_COLOR, MINITEXT_FONT, SUNTEXT_FONT, TEXT_COLOR } = themeConstants;
const styles = StyleSheet.create({
  line: { flexDirection: 'row', alignItems: 'flex-start', gap: 8 },
  question: {
    width: 64,
    paddingHorizontal: 4,
    borderWidth: 1,
    borderColor: LINE_BORDER_COLOR,
    borderRadius: 2,
    fontSize: MINITEXT_FONT,
    lineHeight: 18,
    textAlign: 'center',
    color: palette.inkSoft,
  },
  answer: { flex: 1, fontSize: SUNTEXT_FONT, lineHeight: 20, color: TEXT_COLOR },
});
