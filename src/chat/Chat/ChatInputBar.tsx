/*
 * Draws the field for a message and the buttons beside it. The bar keeps no state: the text and
 * the open panel come in as props, and each change goes back through a callback. The last place
 * holds the send button while there is text, and otherwise the button for more things to send.
 */
import type { RefObject } from 'react';
import { StyleSheet, type TextInput, View } from 'react-native';
import emoji from '../../image/chat_chatBar_emoji.png';
import keyboard from '../../image/chat_chatBar_input.png';
import more from '../../image/chat_chatBar_more.png';
import { GrowingField } from '../../platform/GrowingField';
import { sendKey } from '../../platform/sendKey';
import { themeConstants } from '../../theme';
import { Button, ButtonType } from '../../ui/Button';
import { Picture } from '../../ui/Picture';
import { Touch } from '../../ui/Touch';
import { LONGEST_TEXT } from './useSending';

interface ChatInputBarProps {
  /**
   * The field shows exactly this text, so `onChangeText` has to store what was typed or the typing
   * is lost.
   */
  message: string;
  /**
   * While a panel is open, its button shows a keyboard and the label for typing instead.
   */
  showMoreSelector: boolean;
  showEmojiSelector: boolean;
  /**
   * Lets the owner of the bar reach the field, for example to focus it.
   */
  inputRef: RefObject<TextInput | null>;
  onChangeText: (text: string) => void;
  onFocus: () => void;
  onEmoji: () => void;
  onMore: () => void;
  /**
   * Called by the send button and handed to `sendKey` for the keyboard. It takes no text; the
   * owner already has it in `message`.
   */
  onCreateTextMessage: () => void;
}

/** The text field, and the buttons that open the panels below it. */
export function ChatInputBar(props: ChatInputBarProps) {
  // A text of spaces alone isn't empty, so it brings up the send button too. Whether it may be
  // sent has to be decided in `onCreateTextMessage`.
  const { message, showMoreSelector, showEmojiSelector, onCreateTextMessage } = props;
  return (
    <View style={styles.bar}>
      <GrowingField
        ref={props.inputRef}
        aria-label="输入消息"
        maxLength={LONGEST_TEXT}
        value={message}
        returnKeyType="send"
        submitBehavior="newline"
        style={styles.field}
        onChangeText={props.onChangeText}
        onFocus={props.onFocus}
        {...sendKey(onCreateTextMessage)}
      />
      <ChatBarIconButton
        label={showEmojiSelector ? '打字' : '表情'}
        imageElement={<Picture source={showEmojiSelector ? keyboard : emoji} />}
        onPress={props.onEmoji}
      />
      {message ? (
        <Button
          type={ButtonType.primary}
          title="发送"
          buttonStyle={styles.send}
          onPress={onCreateTextMessage}
        />
      ) : (
        <ChatBarIconButton
          label={showMoreSelector ? '打字' : '更多'}
          imageElement={<Picture source={showMoreSelector ? keyboard : more} />}
          onPress={props.onMore}
        />
      )}
    </View>
  );
}

interface ChatBarIconButtonProps {
  imageElement: React.ReactElement;
  /**
   * The button shows just a picture, so this is its name for screen readers.
   */
  label: string;
  onPress: () => void;
}

const ChatBarIconButton = ({ imageElement, label, onPress }: ChatBarIconButtonProps) => (
  <Touch label={label} hitSlop={2} style={styles.icon} onPress={onPress}>
    {imageElement}
  </Touch>
);

const { SELECTABLE_BACK_COLOR, SUBTITLE_FONT, TEXT_COLOR, WHITE_COLOR } = themeConstants;
/**
 * One line of text is 24 high and the padding adds 12, which gives the field's least height of 36,
 * the same as the send button. At the greatest height of 124 there is room for 112, a little more
 * than four and a half lines. The bar aligns its content at the bottom, so the buttons stay beside
 * the last line while the field grows.
 */
const styles = StyleSheet.create({
  bar: {
    flexDirection: 'row',
    alignItems: 'flex-end',
    gap: 2,
    paddingVertical: 8,
    paddingLeft: 15,
    paddingRight: 7,
    backgroundColor: WHITE_COLOR,
  },
  field: {
    flex: 1,
    minHeight: 36,
    maxHeight: 124,
    marginRight: 6,
    paddingHorizontal: 10,
    paddingVertical: 6,
    borderRadius: 8,
    fontSize: SUBTITLE_FONT,
    lineHeight: 24,
    color: TEXT_COLOR,
    backgroundColor: SELECTABLE_BACK_COLOR,
  },
  // Centres the icon beside a field of one line.
  icon: { marginBottom: -2 },
  send: { height: 36, marginRight: 8 },
});
