/*
 * Offers to link WeChat during sign-up and lets the member skip it. Linking goes through
 * useWechatBinding and skipping through an action sent from here; the hook is given goOn and a
 * skip calls it, which passes the next onboarding status to OnboardingRouter. While binding is
 * set, a progress row replaces both buttons, so neither can be pressed again until it clears.
 */
import { ActivityIndicator, StyleSheet, Text, View } from 'react-native';
import wechatIcon from '../image/home_detail_wx.png';
import type { ScreenProps } from '../shell/navigation';
import { useSend } from '../shell/store';
import { skipWechatLinkedin } from '../store/actions/loginActions';
import type { NextStep } from '../store/records/signIn';
import { bodyOf } from '../store/request';
import { palette, themeConstants } from '../theme';
import { confirmButton } from '../ui/commonStyles';
import { useBusy } from '../ui/forms/useBusy';
import { Picture } from '../ui/Picture';
import { RoundButton } from '../ui/RoundButton';
import { Touch } from '../ui/Touch';
import { OnboardingRouter } from './OnboardingRouter';
import { SignupTitle } from './SignupTitle';
import { useWechatBinding } from './useWechatBinding';
import { WechatBindingHelpModal } from './WechatBindingHelpModal';

/** The step of the sign-up that offers to link WeChat, so that later one tap signs the member in. */
export default function BindWechat({ navigation }: ScreenProps<'BindWechat'>) {
  const send = useSend();
  const [, run] = useBusy();
  // An answer without data gives the router an undefined status instead of throwing here.
  const goOn = (next: NextStep | undefined) =>
    OnboardingRouter.navigateWithStatus(next?.onboarding_status, navigation);
  const { binding, bind, help } = useWechatBinding(navigation, goOn);

  const skip = () =>
    run(async () => {
      const body = bodyOf(await send(skipWechatLinkedin()));
      // The answer can arrive after the member has left this page, and without the focus check it
      // would then navigate away from wherever they are. Without a body nothing happens, and the
      // member can press either button again.
      if (body && navigation.isFocused()) goOn(body.data);
    });

  return (
    <View style={styles.page}>
      <SignupTitle title="是否绑定微信？" text="绑定后可以一键登录，更加方便快捷" />
      {binding ? (
        <View style={[outlined, styles.row]} role="progressbar" aria-label="正在绑定微信">
          <ActivityIndicator size="small" color={themeConstants.MAIN_COLOR} aria-label="加载中" />
        </View>
      ) : (
        <>
          <Touch style={[outlined, styles.row]} onPress={bind}>
            <Picture source={wechatIcon} style={styles.icon} />
            <Text style={styles.bind}>绑定微信</Text>
          </Touch>
          <RoundButton title="跳过" buttonStyle={styles.skip} titleStyle={styles.skipText} onPress={skip} />
        </>
      )}
      <WechatBindingHelpModal {...help} />
    </View>
  );
}

/**
 * Shared by the button and the progress row, so that the outline stays in place when one replaces
 * the other.
 */
const outlined = confirmButton({ marginTop: 60 }, false);

const styles = StyleSheet.create({
  page: { flex: 1, paddingHorizontal: 25, backgroundColor: themeConstants.WHITE_COLOR },
  row: { flexDirection: 'row', alignItems: 'center', justifyContent: 'center', gap: 8 },
  icon: { width: 24, height: 24 },
  bind: { fontSize: 14, lineHeight: 20, fontWeight: 'bold', color: themeConstants.MAIN_COLOR },
  skip: { alignSelf: 'center', width: 100, height: 44, marginTop: 10 },
  skipText: { color: palette.inkSoft },
});
