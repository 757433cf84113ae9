/*
 * Shows one line below a message that first requests a suggestion and, once its text is in the
 * context's state, becomes a box that fills the text field when pressed.
 */
import { StyleSheet, Text } from 'react-native';
import { Touch } from '../../ui/Touch';
import { useAssistant } from '../AssistantContext';
import { colors } from '../assistantStyles';
import { type AssistantCircle, assistantRuntime, isRunning, newestTasks } from '../core';
import { useFill } from '../useFill';

/** Lets the member ask for a suggested reply to a message. Only the member can send it. */
export function ReplySuggestion({ circle, messageId }: { circle: AssistantCircle; messageId: number }) {
  const { state, t } = useAssistant();
  const fill = useFill();
  // Stored text wins over the state of the task. An empty string counts as no suggestion, so the
  // member can ask again.
  const text = state.suggestions[messageId];
  if (text) {
    return (
      <Touch label={t('suggestion_accessibility')} style={styles.filled} onPress={() => fill(text)}>
        <Text style={styles.text}>{t('suggestion_fill', { text })}</Text>
      </Touch>
    );
  }
  // The version must match too: after the circle changes, a task for the old version neither
  // blocks the line nor gets retried, and pressing starts a new draft.
  const [task] = newestTasks(
    state.tasks,
    ({ kind, targetId, circleId, version }) =>
      kind === 'suggestion' && targetId === messageId && circleId === circle.id && version === circle.version,
  );
  const running = !!task && isRunning(task);
  // A failed task is retried under its own id; in the other cases a new one is requested.
  const ask = () =>
    task?.status === 'failed'
      ? assistantRuntime.retryTask(task.id)
      : assistantRuntime.draft('suggestion', messageId);
  return (
    <Touch disabled={running} hitSlop={{ top: 4, bottom: 8 }} style={styles.line} onPress={() => void ask()}>
      <Text style={styles.text}>
        {t('suggestion_label', { text: t(running ? 'suggestion_busy' : 'suggestion_click_hint') })}
      </Text>
    </Touch>
  );
}

const styles = StyleSheet.create({
  line: { alignSelf: 'flex-start', paddingVertical: 6 },
  filled: {
    maxWidth: '94%',
    alignSelf: 'flex-start',
    padding: 10,
    borderRadius: 10,
    backgroundColor: '#fff5de',
  },
  text: { fontSize: 14, lineHeight: 20, color: colors.small },
});
