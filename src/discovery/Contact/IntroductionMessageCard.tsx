/*
 * Lays out the editable text like a chat message of the sender, with the name above it and the
 * avatar on the right. The card is fully controlled: the text and the checkbox state come in as
 * props, and every change goes back to the page through callbacks. The page therefore decides what
 * a new template does to the text.
 */
import { StyleSheet, Text, TextInput, View } from 'react-native';
import noAvatar from '../../image/no_avatar.png';
import type { ContactInfoRecord } from '../../store/records/connection';
import { palette, themeConstants } from '../../theme';
import { FallbackImage } from '../../ui/FallbackImage';
import { CheckboxField } from '../../ui/forms/CheckboxField';
import { TextButton } from '../../ui/TextButton';

interface IntroductionMessageCardProps {
  sender: ContactInfoRecord['sender'];
  /**
   * The input shows exactly this value, so the parent must store what onChange reports, or the
   * typing is undone.
   */
  content: string;
  /**
   * Receives the whole text after an edit, not just the changed part.
   */
  onChange: (text: string) => void;
  asTemplate: boolean;
  /**
   * Carries no value. The parent flips its own flag.
   */
  onAsTemplate: () => void;
  onNextTemplate: () => void;
}

/** Previews the text as it will appear in the chat. */
export function IntroductionMessageCard(props: IntroductionMessageCardProps) {
  const { sender } = props;
  return (
    <View style={styles.card}>
      <View style={styles.column}>
        <Text numberOfLines={1} style={styles.name}>
          {sender.name}
        </Text>
        <TextInput
          aria-label="联系内容"
          multiline
          value={props.content}
          onChangeText={props.onChange}
          style={styles.text}
        />
        <View style={styles.foot}>
          <View style={styles.keep}>
            <CheckboxField title="发送后存为模板" status={props.asTemplate} onPress={props.onAsTemplate} />
          </View>
          <TextButton
            title="更换模板"
            buttonStyle={styles.next}
            titleStyle={styles.link}
            onPress={props.onNextTemplate}
          />
        </View>
      </View>
      <FallbackImage source={{ uri: sender.avatar }} alt={noAvatar} style={styles.avatar} />
    </View>
  );
}

const { BLUE_BACK_COLOR, MAIN_COLOR, SMALLTITLE_FONT, SUBTITLE_FONT, TEXT_COLOR } = themeConstants;
/**
 * The column takes the width that the avatar leaves. The input has a fixed height of 148, so a
 * long text scrolls inside it instead of pushing the buttons down, and textAlignVertical keeps a
 * short text at the top on Android.
 */
const styles = StyleSheet.create({
  card: { flexDirection: 'row', paddingHorizontal: 15, paddingTop: 20 },
  column: { flex: 1, marginRight: 10 },
  avatar: { width: 42, height: 42, borderRadius: 21 },
  name: {
    marginBottom: 6,
    fontSize: SMALLTITLE_FONT,
    lineHeight: 18,
    textAlign: 'right',
    color: palette.inkSoft,
  },
  text: {
    height: 148,
    padding: 12,
    borderRadius: 8,
    fontSize: SUBTITLE_FONT,
    lineHeight: 24,
    textAlignVertical: 'top',
    color: TEXT_COLOR,
    backgroundColor: BLUE_BACK_COLOR,
  },
  foot: { flexDirection: 'row', alignItems: 'flex-end' },
  keep: { flex: 1 },
  next: { minHeight: 44, justifyContent: 'center' },
  link: { fontSize: SMALLTITLE_FONT, lineHeight: 18, textDecorationLine: 'underline', color: MAIN_COLOR },
});
