/*
 * Puts the main conversation together: the message list, the notices on the state of the answer,
 * the composer and the strip of circles. Messages and tasks come from the context's state.
 * `TalkList` does the scrolling and reports what was seen, which is narrowed here to the
 * assistant's messages before it goes on to `onSeen`. A tap on a suggested reply hands its text to
 * `fill`.
 */
import { StyleSheet, Text, View } from 'react-native';
import { AssistantButton } from './AssistantButton';
import { useAssistant } from './AssistantContext';
import { assistantStyles, colors } from './assistantStyles';
import { Bubble } from './Bubble';
import { CircleStrip } from './CircleStrip';
import { ComposerBar } from './ComposerBar';
import { type AssistantMessage, assistantRuntime, isAnswering, newestTasks } from './core';
import { TalkList } from './TalkList';
import { useFill } from './useFill';

/** The conversation with the assistant. */
export function MainTalk({ onSeen }: { onSeen: (ids: AssistantMessage['id'][]) => void }) {
  const { state, t, composer } = useAssistant();
  // A `next` of null means that there is nothing older. `onOlder` is then undefined, and
  // `TalkList` leaves out its button for older messages.
  const { messages, next, tasks } = state;
  // While an answer is under way, the busy notice is shown and the suggested replies are hidden,
  // even below the last message.
  const answering = isAnswering(state);
  // Only the first conversation task is looked at, and there may be none. An earlier failed task
  // therefore gets no retry button once another conversation task comes first.
  const [newest] = newestTasks(tasks, ({ kind }) => kind === 'conversation');
  // A suggestion shows its `label` but passes on its `reply`, and the two can differ. The label is
  // also the React key, so it has to be unique within a message.
  const fill = useFill();
  // The ids from the list include the member's own messages. If 7 is the member's and 8 the
  // assistant's, [7, 8] is passed on as [8], and [7] as an empty array, so `onSeen` has to accept
  // that.
  return (
    <>
      <TalkList
        messages={messages}
        empty={t('conversation_empty')}
        loading={!messages.length && !state.sidebar}
        latestId="assistant-latest-button"
        onOlder={next === null ? undefined : assistantRuntime.older}
        onSeen={(ids) =>
          onSeen(ids.filter((id) => messages.some((one) => one.id === id && one.role === 'assistant')))
        }
        speakerOf={({ role }) => (role === 'user' ? undefined : t('title'))}
        renderMessage={(message, isLast) => (
          <View style={styles.message}>
            <Bubble message={message} own={message.role === 'user'} />
            {isLast && message.role === 'assistant' && !answering && message.suggestedReplies.length ? (
              <View style={styles.replies}>
                {message.suggestedReplies.map(({ label, reply }, index) => (
                  <AssistantButton
                    key={label}
                    testID={`assistant-reply-option-${index}`}
                    title={label}
                    disabled={composer.busy}
                    style={styles.reply}
                    titleStyle={styles.replyText}
                    onPress={() => fill(reply)}
                  />
                ))}
              </View>
            ) : null}
          </View>
        )}
      />
      {answering ? (
        <Text role="status" style={[assistantStyles.notice, styles.hint]}>
          {t('conversation_busy')}
        </Text>
      ) : null}
      {newest?.status === 'failed' ? (
        <AssistantButton
          title={t('conversation_retry')}
          disabled={state.busy}
          onPress={() => void assistantRuntime.retryTask(newest.id)}
        />
      ) : null}
      <View style={styles.composer}>
        <ComposerBar placeholder={t('conversation_placeholder')} testID="assistant-attachment-bar" />
      </View>
      <CircleStrip />
    </>
  );
}

const styles = StyleSheet.create({
  message: { gap: 10 },
  replies: { flexDirection: 'row', flexWrap: 'wrap', gap: 8 },
  reply: {
    maxWidth: '100%',
    paddingHorizontal: 14,
    paddingVertical: 8,
    borderRadius: 10,
    backgroundColor: colors.own,
  },
  replyText: { color: colors.mainText },
  hint: { paddingVertical: 6 },
  composer: { paddingHorizontal: 15, paddingBottom: 10 },
});
