/*
 * Shows a sheet in which the member allows or refuses the use of their WeChat identity. Both
 * buttons answer through the same callback, with true or false. The sheet keeps no state and
 * doesn't close itself, so removing it after the answer is up to the caller.
 */
import { Image, Pressable, StyleSheet, Text, View } from 'react-native';
import appIcon from '../image/app-icon.png';
import { palette, themeConstants } from '../theme';

/** Asks for consent instead of WeChat, while the local service stands in for WeChat's server. */
export function WechatConsent({
  profile,
  onAnswer,
}: {
  /**
   * Only changes the text: true asks for the nickname and picture, false just for who the member
   * is.
   */
  profile: boolean;
  onAnswer: (agreed: boolean) => void;
}) {
  return (
    <View style={styles.sheet}>
      <View style={styles.app}>
        <Image source={appIcon} style={styles.icon} />
        <Text style={styles.name}>Kinmora</Text>
      </View>
      <Text style={styles.title}>申请使用你的微信身份</Text>
      <Text style={styles.text}>{profile ? '获得你的昵称和头像' : '确认你是谁'}</Text>
      <View style={styles.row}>
        <Choice title="拒绝" onPress={() => onAnswer(false)} />
        <Choice main title="允许" onPress={() => onAnswer(true)} />
      </View>
      <Text style={styles.caption}>演示用的微信</Text>
    </View>
  );
}

/**
 * The styles for `main` come last in the arrays, so they override the grey background and soft
 * text of an ordinary choice.
 */
function Choice({ title, main, onPress }: { title: string; main?: boolean; onPress: () => void }) {
  return (
    <Pressable role="button" onPress={onPress} style={[styles.choice, main && styles.main]}>
      <Text style={[styles.choiceText, main && styles.mainText]}>{title}</Text>
    </Pressable>
  );
}

const { MAIN_COLOR, TEXT_COLOR, WHITE_COLOR } = themeConstants;

/**
 * The sheet centres its children, so the row needs `stretch` to give the choices the full width to
 * share. On a screen 390 wide, each gets (390 − 2 × 20 − 10) / 2 = 170.
 */
const styles = StyleSheet.create({
  sheet: {
    padding: 20,
    alignItems: 'center',
    borderTopLeftRadius: 10,
    borderTopRightRadius: 10,
    backgroundColor: WHITE_COLOR,
  },
  app: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  icon: { width: 24, height: 24, borderRadius: 5 },
  name: { fontSize: 15, lineHeight: 22, color: palette.inkSoft },
  title: { marginTop: 20, fontSize: 18, lineHeight: 24, fontWeight: 'bold', color: TEXT_COLOR },
  text: { marginTop: 8, fontSize: 14, lineHeight: 20, color: palette.inkSoft },
  row: { flexDirection: 'row', gap: 10, marginTop: 30, alignSelf: 'stretch' },
  choice: {
    flex: 1,
    height: 46,
    borderRadius: 5,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: palette.unchosen,
  },
  main: { backgroundColor: MAIN_COLOR },
  choiceText: { fontSize: 15, lineHeight: 22, color: palette.inkSoft },
  mainText: { fontWeight: 'bold', color: WHITE_COLOR },
  caption: { marginTop: 15, fontSize: 12, lineHeight: 16, color: palette.caption },
});
