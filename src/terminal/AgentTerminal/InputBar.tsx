/*
 * Lets the member write and send a message. The text lives in the terminal's screen state and not
 * in the field, so other parts can read or replace it. The button, the keyboard's send action and
 * the platform's key handler lead to the same sendInput. Whether sending is possible comes from
 * the view, which also decides the placeholder.
 */
import { StyleSheet, Text, TextInput, View } from 'react-native';
import { sendKey } from '../../platform/sendKey';
import { bottomSafeHeight, screenWidth } from '../../shell/commonUtils/metrics';
import { fontScale } from '../../ui/bars/WideRow';
import { Touch } from '../../ui/Touch';
import { LONGEST_TEXT, sendInput } from './input';
import { look } from './look';
import { venueOf } from './screenState';
import { type Terminal, useScreen, useView } from './terminal';
import { hasFailed } from './view/status';

/** On a narrow phone only the second half of the placeholder fits. */
const fitting = (placeholder: string) => (screenWidth < 380 ? placeholder.split('，或')[1] : placeholder);

export function InputBar({ terminal }: { terminal: Terminal }) {
  const text = useScreen(terminal, (state) => state.inputText);
  // On a screen narrower than 380 the part after '，或' is used, so a venue's placeholder must
  // contain that separator or none will be shown there.
  const { placeholder } = useScreen(terminal, venueOf);
  const canSend = useView(terminal, (view) => view.canSend);
  // Separates a failure from mere loading, as both make canSend false but need different words.
  const failed = useView(terminal, (view) => hasFailed(view.status));
  const send = () => sendInput(terminal);
  // One line break is enough for the higher field; without one it takes 46 characters, as 45 still
  // count as short.
  const isLong = text.includes('\n') || text.length > 45;
  // Text of blanks alone can't be sent with the button. This value governs the button and its
  // colour, not the field.
  const disabled = !canSend || !text.trim();
  return (
    <View style={styles.bar}>
      <TextInput
        ref={terminal.input}
        aria-label="日咖夜酒消息输入框"
        multiline
        maxLength={LONGEST_TEXT}
        // A reload in the background must not interrupt the member's typing.
        editable={canSend || text !== ''}
        value={text}
        placeholder={canSend ? fitting(placeholder) : failed ? '小馆暂时没法接待' : '小馆正在准备中，请稍等…'}
        placeholderTextColor="#9AA1B2"
        returnKeyType="send"
        submitBehavior="blurAndSubmit"
        style={[styles.field, isLong && styles.long]}
        onChangeText={(inputText) => terminal.set({ inputText, uiError: null })}
        onSubmitEditing={send}
        {...sendKey(send)}
      />
      <Touch
        label="发送消息"
        disabled={disabled}
        style={[styles.send, disabled && styles.resting]}
        onPress={send}
      >
        <Text maxFontSizeMultiplier={1.3} style={styles.sendText}>
          发送
        </Text>
      </Touch>
    </View>
  );
}

/**
 * At font scale 1 the field is 24 + 22 = 46 high, one line plus two paddings of 12, and so matches
 * the button. The long form gives 18 + 66 = 84, three lines of 22 plus two paddings of 9. Change
 * padding and height together. The bar's paddingBottom overrides paddingVertical to add the safe
 * area.
 */
const styles = StyleSheet.create({
  bar: {
    paddingVertical: 9,
    paddingHorizontal: 15,
    paddingBottom: 9 + bottomSafeHeight,
    flexDirection: 'row',
    alignItems: 'flex-end',
    gap: 8,
    backgroundColor: '#ffffff',
  },
  field: {
    flex: 1,
    height: 24 + 22 * fontScale,
    paddingVertical: 12,
    paddingHorizontal: 12,
    borderRadius: 8,
    fontSize: 16,
    lineHeight: 22,
    color: look.INK,
    backgroundColor: '#F4F5F7',
  },
  // High enough for three lines.
  long: { height: 18 + 66 * fontScale, paddingVertical: 9, textAlignVertical: 'top' },
  send: {
    width: 62,
    height: 46,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 8,
    backgroundColor: '#FF654F',
  },
  resting: { backgroundColor: '#D4CAD9' },
  sendText: { fontSize: 16, lineHeight: 22, fontWeight: 'bold', color: '#ffffff' },
});
