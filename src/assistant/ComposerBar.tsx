/*
 * Draws the field in which a message is written, along with its attachments. It holds no state:
 * the draft, the files and the send action belong to the composer in the assistant context, and
 * each change goes back there. Text set from elsewhere, such as a generated message, therefore
 * appears in the field just like typed text.
 */
import { ActivityIndicator, StyleSheet, Text, View } from 'react-native';
import { GrowingField } from '../platform/GrowingField';
import { sendKey } from '../platform/sendKey';
import { themeConstants } from '../theme';
import { AssistantButton } from './AssistantButton';
import { useAssistant } from './AssistantContext';
import { AttachmentPickerBar, PendingAttachmentStrip } from './AttachmentViews';
import { assistantStyles, colors } from './assistantStyles';

/** The text field with the buttons for photos, files and sending. */
export function ComposerBar({ placeholder, testID }: { placeholder: string; testID: string }) {
  // The ref comes from the context too, so code outside this component can reach the field.
  const { t, composer, field } = useAssistant();
  // busy locks both the field and the pickers, whereas reading locks only the pickers, so the
  // member can go on typing while files are read. The hint has two places: with files it goes to
  // their strip, and with none it becomes an alert of its own, as there is no strip entry to carry
  // it.
  const { draft, busy, reading, files, hint, canSend } = composer;
  return (
    <View testID={testID}>
      <AttachmentPickerBar
        count={files.count}
        disabled={busy || reading}
        onPickPhoto={composer.pickPhotos}
        onPickFile={composer.pickFiles}
      />
      <PendingAttachmentStrip items={files.items} phase={hint} onRemove={composer.removeFile} />
      {reading ? (
        <View role="status" style={[assistantStyles.row, styles.reading]}>
          <ActivityIndicator size={16} color={colors.plain} />
          <Text style={assistantStyles.small}>正在读取，马上就好…</Text>
        </View>
      ) : null}
      {!files.count && hint ? (
        <Text testID="attachment-hint" role="alert" style={[assistantStyles.small, styles.hint]}>
          {hint}
        </Text>
      ) : null}
      <View style={[assistantStyles.input, styles.row]}>
        <GrowingField
          ref={field}
          aria-label={placeholder}
          value={draft}
          editable={!busy}
          placeholder={placeholder}
          placeholderTextColor={themeConstants.ASSIST_COLOR}
          onChangeText={(text) => composer.setDraft(text)}
          {...sendKey(composer.send)}
          style={styles.input}
        />
        <AssistantButton
          primary
          title={t('send')}
          disabled={!canSend}
          style={[styles.send, canSend && styles.ready]}
          onPress={composer.send}
        />
      </View>
    </View>
  );
}

/**
 * One line of 22 plus twice 7 of padding makes 36, the button's minimum height, so both line up
 * while the text is short. At the limit of 120 a little under five lines fit, and the button stays
 * at the bottom edge.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'flex-end', gap: 8, paddingVertical: 5, paddingRight: 5 },
  input: {
    flex: 1,
    minHeight: 36,
    maxHeight: 120,
    paddingVertical: 7,
    fontSize: themeConstants.TEXT_FONT,
    lineHeight: 22,
    color: themeConstants.TEXT_COLOR,
    outlineWidth: 0,
  },
  hint: { paddingBottom: 6, color: colors.alert },
  reading: { gap: 8, paddingBottom: 6 },
  /** Highlights the button while the message can be sent. */
  ready: { boxShadow: '0 2px 8px rgba(180, 123, 22, 0.45)' },
  send: { minHeight: 36, paddingHorizontal: 16 },
});
