import { StyleSheet, Text, View } from 'react-native';
import { confirm } from '../platform/dialogs';
import { AssistantButton } from './AssistantButton';
import { useAssistant } from './AssistantContext';
import { MessageAttachments } from './AttachmentViews';
import { assistantStyles, colors } from './assistantStyles';
import { CircleStrip } from './CircleStrip';
import { ComposerBar } from './ComposerBar';
import { type AssistantMessage, assistantRuntime } from './core';
import { TalkList } from './TalkList';
import { isAnswering } from './useComposer';

/** The talk with the assistant. */
export function MainTalk({ onSeen }: { onSeen: (ids: AssistantMessage['id'][]) => void }) {
  const { state, t, composer } = useAssistant();
  const { messages, next, tasks } = state;
  const answering = isAnswering(state);
  const newest = Object.values(tasks)
    .filter(({ kind }) => kind === 'conversation')
    .sort((a, b) => b.id - a.id)[0];
  const fill = useFill();
  return (
    <>
      <TalkList
        messages={messages}
        empty={t('conversation_empty')}
        latestId="assistant-latest-button"
        onOlder={next === null ? undefined : assistantRuntime.older}
        onSeen={(ids) =>
          onSeen(ids.filter((id) => messages.some((one) => one.id === id && one.role === 'assistant')))
        }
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

/** Puts a proposed text into the field. Other words there are only replaced after a question. */
export function useFill() {
  const { t, composer } = useAssistant();
  return (text: string) => {
    const typed = composer.draft.trim();
    if (!typed || typed === text) return composer.setDraft(text);
    confirm(t('fill_confirm'), t('fill'), () => composer.setDraft(text), { title: t('fill_title') });
  };
}

/** What somebody has said, with what they sent along. */
export function Bubble({ message, own }: { message: AssistantMessage; own: boolean }) {
  const { bodyStyle, openAttachment } = useAssistant();
  return (
    <View style={[assistantStyles.bubble, own && assistantStyles.own]}>
      {message.body ? (
        <Text selectable style={[assistantStyles.text, bodyStyle]}>
          {message.body}
        </Text>
      ) : null}
      <MessageAttachments own={own} items={message.attachments} onOpen={openAttachment} />
    </View>
  );
}

const styles = StyleSheet.create({
  message: { gap: 10 },
  replies: { flexDirection: 'row', flexWrap: 'wrap', gap: 8 },
  reply: { paddingHorizontal: 14, borderRadius: 10, backgroundColor: colors.own },
  replyText: { color: colors.mainText },
  hint: { paddingVertical: 6 },
  composer: { paddingHorizontal: 15, paddingBottom: 10 },
});
