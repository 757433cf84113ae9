import { StyleSheet, Text, View } from 'react-native';
import { palette, themeConstants } from '../../theme';

interface ShortAnswerProps {
  question?: string;
  answer?: string;
  /** Shows the answer below its question, for narrow places. */
  stacked?: boolean;
}

/** One answer from a member who showed interest. In a list all answers are aligned. */
export function ShortAnswer({ question, answer, stacked }: ShortAnswerProps) {
  return (
    <View style={stacked ? styles.stack : styles.line}>
      {question ? <Text style={styles.question}>{question.replace(/[：:]\s*$/, '')}</Text> : null}
      <Text style={[styles.answer, !stacked && styles.beside]}>{answer}</Text>
    </View>
  );
}

const { LINE_BORDER_COLOR, MINITEXT_FONT, SUNTEXT_FONT, TEXT_COLOR } = themeConstants;
const styles = StyleSheet.create({
  line: { flexDirection: 'row', alignItems: 'flex-start', gap: 8 },
  stack: { alignItems: 'flex-start', gap: 4 },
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
  beside: { flex: 1 },
  answer: { fontSize: SUNTEXT_FONT, lineHeight: 20, color: TEXT_COLOR },
});
