/*
 * Draws one applicant as a row with picture, name, answers, contact details and time of
 * application. Presses on the row, the picture and the name all go to `onPress`, while the chat
 * button has its own `onChat`, so the parent list decides where they lead. A phone number or
 * WeChat name is copied inside the row, through `Contact` and `copy`, without involving the
 * parent.
 */
import { Pressable, StyleSheet, Text, View } from 'react-native';
import noAvatar from '../image/no_avatar.png';
import { clipboard } from '../platform/clipboard';
import { DropDownHolder } from '../shell/DropDownHolder';
import type { ApplicantRecord } from '../store/records/idea';
import { palette, themeConstants } from '../theme';
import { UserNameRow } from '../ui/cards/UserNameRow';
import { FallbackImage } from '../ui/FallbackImage';
import { memoRow } from '../ui/memoRow';
import { RoundButton } from '../ui/RoundButton';
import { Touch } from '../ui/Touch';

/**
 * Both handlers take no argument, so the parent has to bind the applicant when it creates them.
 */
interface ApplicantItemProps {
  itemData: ApplicantRecord;
  onPress: () => void;
  onChat: () => void;
}

/**
 * `done` is the message for the member. It waits for the clipboard write, so it doesn't appear
 * before the text has been set.
 */
async function copy(text: string, done: string) {
  await clipboard.set(text);
  DropDownHolder.showSuccess('', done);
}

/** One applicant with the answers and ways to get in touch. */
export const ApplicantItem = memoRow(function ApplicantItem(props: ApplicantItemProps) {
  const { name, avatar, is_vip, zhima_verified, answers, phone, wechat, created_at } = props.itemData;
  return (
    // The Tab key skips the row, since the picture and the name in it open the same page.
    <Pressable tabIndex={-1} style={styles.row} onPress={props.onPress}>
      <Touch label={name} onPress={props.onPress}>
        <FallbackImage source={{ uri: avatar }} alt={noAvatar} style={styles.avatar} />
      </Touch>
      <View style={styles.column}>
        <View style={styles.head}>
          <Touch style={styles.name} onPress={props.onPress}>
            <UserNameRow data={{ name, is_vip, zhima_verified }} />
          </Touch>
          <RoundButton
            title="和TA聊聊"
            largestScale={1.2}
            buttonStyle={styles.chat}
            titleStyle={styles.chatTitle}
            onPress={props.onChat}
          />
        </View>
        <Text style={styles.text}>{answers?.join('/')}</Text>
        <Contact label="联系电话：" value={phone} done="电话复制成功" />
        <Contact label="联系微信：" value={wechat} done="微信复制成功" />
        <Text style={styles.time}>{created_at}</Text>
      </View>
    </Pressable>
  );
});

/**
 * The label stays when the value is missing or empty, but then there's nothing to press. The touch
 * area reaches 4 points above and below the text, because a single line is a small target.
 */
const Contact = ({ label, value, done }: { label: string; value?: string; done: string }) => (
  <View style={styles.contact}>
    <Text style={styles.text}>{label}</Text>
    {value ? (
      <Touch hitSlop={{ top: 4, bottom: 4 }} onPress={() => copy(value, done)}>
        <Text style={[styles.text, styles.copy]}>{value}</Text>
      </Touch>
    ) : null}
  </View>
);

const { MAIN_COLOR, MINITEXT_FONT, SUNTEXT_FONT, TEXT_COLOR, WHITE_COLOR } = themeConstants;
/**
 * The avatar's radius is half of its 45 points, which makes it a circle. `head` has the same
 * minimum height, so the name is centred beside the picture.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', padding: 15, backgroundColor: WHITE_COLOR },
  avatar: { width: 45, height: 45, borderRadius: 22.5 },
  column: { flex: 1, marginLeft: 12, gap: 4 },
  head: { minHeight: 45, flexDirection: 'row', alignItems: 'center', gap: 10 },
  name: { flex: 1 },
  chat: { width: 76, height: 30, borderRadius: 3, backgroundColor: MAIN_COLOR },
  chatTitle: { fontSize: SUNTEXT_FONT },
  text: { fontSize: SUNTEXT_FONT, lineHeight: 22, color: TEXT_COLOR },
  contact: { flexDirection: 'row' },
  copy: { color: MAIN_COLOR, textDecorationLine: 'underline' },
  time: { fontSize: MINITEXT_FONT, lineHeight: 16, color: palette.caption },
});
