/*
 * Shows the text of a message above its attachments, and passes a tap on an attachment to the
 * shared `openAttachment`.
 */
import { Text, View } from 'react-native';
import { useAssistant } from './AssistantContext';
import { MessageAttachments } from './AttachmentViews';
import { assistantStyles } from './assistantStyles';
import type { AssistantMessage } from './core';

/** A message with its attachments. */
export function Bubble({ message, own }: { message: AssistantMessage; own: boolean }) {
  const { bodyStyle, openAttachment } = useAssistant();
  // A message can consist of attachments alone, so an empty body draws no text. `bodyStyle` comes
  // last and thus sets the text size.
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
