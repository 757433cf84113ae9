/*
 * Shows a question with its answer and a button below, all worded by the item that the list passes
 * in. The card decides nothing itself: a press on the button goes straight to onPress, so the
 * parent chooses what opens. The two icons carry labels, because they alone tell the question from
 * the answer for a screen reader.
 */
import { StyleSheet, Text, View } from 'react-native';
import answerIcon from '../../image/tabbar_home_answer.png';
import questionIcon from '../../image/tabbar_home_question.png';
import type { QuestionCard } from '../../store/records/home';
import { themeConstants } from '../../theme';
import { SubmitButton } from '../../ui/forms/SubmitButton';
import { Picture } from '../../ui/Picture';

interface HomeQuestionCardProps {
  itemData: QuestionCard;
  onPress: () => void;
}

/** Explains why a better profile helps, and opens it. */
export function HomeQuestionCard({ itemData, onPress }: HomeQuestionCardProps) {
  return (
    <View style={styles.card}>
      <View style={styles.line}>
        <Picture source={questionIcon} style={styles.icon} label="问" />
        <Text style={[styles.text, styles.question]}>{itemData.question}</Text>
      </View>
      <View style={styles.line}>
        <Picture source={answerIcon} style={styles.icon} label="答" />
        <Text style={styles.text}>{itemData.answer}</Text>
      </View>
      <SubmitButton outlined title={itemData.button_text} style={styles.button} onPress={onPress} />
    </View>
  );
}

const { TEXT_COLOR, TEXT_FONT } = themeConstants;
const styles = StyleSheet.create({
  card: { paddingHorizontal: 15, paddingVertical: 20, gap: 10 },
  line: { flexDirection: 'row', gap: 10 },
  icon: { width: 20, height: 20, marginTop: 1 },
  text: { flex: 1, fontSize: TEXT_FONT, lineHeight: 22, color: TEXT_COLOR },
  question: { fontWeight: 'bold' },
  button: { marginTop: 10 },
});
