/*
 * Puts the composer bar together with a button that has the assistant write a message. useCompose
 * starts the task and later places the text in the shared draft, so this component only asks
 * first, shows progress and offers a retry.
 */
import { ActivityIndicator, StyleSheet, View } from 'react-native';
import { confirm } from '../../platform/dialogs';
import { AssistantButton } from '../AssistantButton';
import { useAssistant } from '../AssistantContext';
import { assistantStyles, colors } from '../assistantStyles';
import { ComposerBar } from '../ComposerBar';
import { type AssistantCircle, assistantRuntime, newestTasks } from '../core';
import { useCompose } from './useCompose';

/** The text field of a circle. The assistant can write the message for the member. */
export function GroupInput({ circle }: { circle: AssistantCircle }) {
  const { state, t, composer } = useAssistant();
  const { composing, compose } = useCompose(circle);
  // Matches each kind except 'conversation', so a failed reply suggestion of this circle brings up
  // the retry button as well. Only the first task of the list is offered.
  const [failed] = newestTasks(
    state.tasks,
    ({ kind, status, circleId }) => kind !== 'conversation' && status === 'failed' && circleId === circle.id,
  );

  // The generated text replaces the draft, so the member is asked before typed text is put at
  // risk. A draft of spaces alone counts as empty and skips the question.
  function ask() {
    if (!composer.draft.trim()) return compose();
    confirm(t('compose_confirm'), t('generate'), compose, { title: t('compose_title') });
  }
  return (
    <View style={styles.input}>
      <ComposerBar placeholder={t('group_placeholder')} testID="circle-attachment-bar" />
      <View style={[assistantStyles.row, styles.compose]}>
        {composing ? <ActivityIndicator size={16} color={colors.plain} /> : null}
        <AssistantButton
          title={t(composing ? 'compose_busy' : 'compose_button')}
          disabled={composer.busy || composing}
          onPress={ask}
        />
      </View>
      {failed ? (
        <AssistantButton
          title={t('compose_retry')}
          disabled={state.busy}
          onPress={() => void assistantRuntime.retryTask(failed.id)}
        />
      ) : null}
    </View>
  );
}

const styles = StyleSheet.create({
  input: { paddingHorizontal: 15, borderTopWidth: 1, borderTopColor: colors.line },
  compose: { alignSelf: 'center', gap: 8 },
});
