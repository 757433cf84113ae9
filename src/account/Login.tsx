/*
 * Signs a member in by phone and password or through WeChat. Both ways turn the server's answer
 * into a record with signedIn and meet in enter, which stores the record, asks for the member's
 * status and lets OnboardingRouter choose the next page. The requests take time, and the member
 * may leave or cancel meanwhile, so the code looks at the page's focus or at wechatAsked again
 * before it acts on a late answer. Guests skip all of this and go straight to the tabs.
 */
import { useEffect, useRef, useState } from 'react';
import { Keyboard, StyleSheet, Text, View } from 'react-native';
import wechatIcon from '../image/home_detail_wx.png';
import welcome from '../image/login_welcome.png';
import { onBack } from '../platform/backHandler';
import { screenHeight } from '../shell/commonUtils/metrics';
import { DropDownHolder } from '../shell/DropDownHolder';
import { member } from '../shell/member';
import type { ScreenProps } from '../shell/navigation';
import { afterLoginSignupStore } from '../shell/signIn';
import { useAppSelector, useSend } from '../shell/store';
import * as loginActions from '../store/actions/loginActions';
import * as profileActions from '../store/actions/profileActions';
import type { SignInRecord } from '../store/records/signIn';
import { bodyOf } from '../store/request';
import { palette, themeConstants } from '../theme';
import { Button, ButtonType } from '../ui/Button';
import { SubmitButton } from '../ui/forms/SubmitButton';
import { useBusy } from '../ui/forms/useBusy';
import { ImageButton } from '../ui/ImageButton';
import { GifLoadingModal } from '../ui/layers/GifLoadingModal';
import { TextButton } from '../ui/TextButton';
import { useWechatInstalled } from '../ui/useWechatInstalled';
import { mistakeIn, PasswordField, PhoneField } from './accountFields';
import { LoginHeader } from './LoginHeader';
import { OnboardingRouter } from './OnboardingRouter';
import { PrivacyAgreementCheck } from './PrivacyAgreementCheck';
import { SignupPage } from './SignupPage';
import { signedIn } from './signedIn';
import { WechatAuth } from './WechatAuth';

/** The sign-in page, with the way to create an account or to look around as a guest. */
export default function Login({ navigation }: ScreenProps<'Login'>) {
  const send = useSend();
  // This flag lives in the store and drives the loading layer at the bottom of the page. The
  // submit button has its own flag, busy.
  const waiting = useAppSelector((state) => state.Login.loginLoading);
  const wechatInstalled = useWechatInstalled();
  const [phone, setPhone] = useState('');
  const [password, setPassword] = useState('');
  const [agreed, setAgreed] = useState(false);
  const [busy, run] = useBusy();
  // The time at which the latest WeChat attempt began, or 0 when none counts. It is a ref because
  // code that continues after an await must read the newest value, not the one from the render in
  // which it started.
  const wechatAsked = useRef(0);

  useEffect(() => {
    // The flag is in the store and not in this component, so one left on earlier would show the
    // loading layer as soon as the page opens.
    send(loginActions.loginLoaded());
    send(profileActions.cleanProfileState());
  }, [send]);

  // A guest may have been sent here without a page below this one. Going back then opens the tabs.
  useEffect(
    () =>
      onBack(() => {
        // The listener stays registered while another page, such as ResetPassword, lies above this
        // one. Without this check, Back on that page would open the tabs.
        if (!navigation.isFocused()) return false;
        navigation.navigate('Tab');
      }),
    [navigation],
  );

  // Does nothing without a record, so both callers can pass on what signedIn gives them unchecked.
  async function enter(record: SignInRecord | undefined) {
    // The member may have continued as a guest in the meantime.
    if (!record || !navigation.isFocused()) return;
    // Storing comes first and is awaited, because the two requests below ask about the member whom
    // the record describes.
    await afterLoginSignupStore(record);
    // The promise is kept and awaited only after the profile request has been sent, so the two run
    // side by side. The profile isn't waited for.
    const asked = send(loginActions.fetchUserStatus());
    send(profileActions.fetchProfileData());
    const status = bodyOf(await asked)?.data;
    // The focus is checked a second time because the member may have left during the requests.
    // Without a status no page is opened.
    if (status && navigation.isFocused()) {
      OnboardingRouter.navigateAfterSignIn(status, wechatInstalled, navigation);
    }
  }

  function login() {
    Keyboard.dismiss();
    // The agreement is checked together with the two fields, so a mistake in any of them ends
    // here, before a request is made.
    const mistake = mistakeIn({ phone, password, agreed });
    if (mistake) return DropDownHolder.showError('', mistake);
    // enter belongs to the work given to run, so that work lasts until the next page has been
    // chosen and doesn't end when the token arrives.
    run(async () => enter(signedIn(await send(loginActions.loginGetToken({ phone, password })))));
  }

  async function loginWithWechat() {
    Keyboard.dismiss();
    // This way in has no fields to check, so only the agreement is looked at and mistakeIn isn't
    // needed.
    if (!agreed) return DropDownHolder.showError('', '请阅读并勾选《用户隐私协议》');
    // Only ignores the second press of a double tap. Waiting for WeChat's answer would be wrong, since it may
    // never come.
    if (Date.now() - wechatAsked.current < 1000) return;
    // The start time also serves as the name of this attempt. If it begins at 5000, a press at
    // 5400 is ignored and one at 7000 replaces it. When the first answer then arrives, 5000 no
    // longer equals 7000 and its record is dropped.
    const asked = Date.now();
    wechatAsked.current = asked;
    // The answer may also come long after the member has signed in another way.
    const identity = await WechatAuth.login(navigation.isFocused);
    // The loading flag isn't on yet, so leaving here needs no cleaning up.
    if (!identity) return;
    const { openid, unionid } = identity;
    // The loading layer appears only for the server's part. Shown earlier, it would stay up
    // whenever WeChat gives no answer.
    send(loginActions.loginLoading());
    try {
      const record = signedIn(await send(loginActions.wechatLogin({ openid, unionid })));
      // The member may have cancelled, or pressed the button again.
      if (asked === wechatAsked.current) await enter(record);
    } catch (error) {
      // This catches a failure of the request as well as one inside enter, such as when the record
      // is stored. login has no such catch and leaves its errors to run.
      console.warn('The sign-in cannot be stored:', error);
      DropDownHolder.showError('', '操作没有成功，请重试');
    }
    // The catch doesn't throw again, so this line is reached after a failure too.
    send(loginActions.loginLoaded());
  }

  // The request itself goes on, but its answer is ignored, since no attempt has the start time 0.
  // The 0 also lets a new press through at once, because the difference to the current time is
  // then far above 1000.
  function stopWaiting() {
    wechatAsked.current = 0;
    send(loginActions.loginLoaded());
  }

  function enterAsGuest() {
    // Nothing waits for this. If forgetting fails, the error is logged and the tabs open all the
    // same.
    member.forget(['agreement_agreed']).catch(console.warn);
    navigation.navigate('Tab');
  }

  return (
    <SignupPage
      navigation={navigation}
      exit={
        <TextButton
          title="游客模式"
          titleStyle={styles.link}
          buttonStyle={styles.guest}
          onPress={enterAsGuest}
        />
      }
    >
      <LoginHeader title="合伙人" subTitle="欢迎回来" picture={welcome} />
      <PhoneField value={phone} onChange={setPhone} />
      <PasswordField value={password} onChange={setPassword} onSubmit={login} />
      <TextButton
        title="忘记密码"
        titleStyle={styles.link}
        buttonStyle={styles.forgotten}
        onPress={() => navigation.navigate('ResetPassword')}
      />
      <SubmitButton title="登录" busy={busy} style={styles.login} onPress={login} />
      <Button
        type={ButtonType.ghost}
        title="创建账号"
        buttonStyle={styles.create}
        onPress={() => navigation.navigate('SignupOne')}
      />
      <View style={styles.others}>
        <Text style={styles.caption}>- 其他登录方式 -</Text>
        {wechatInstalled ? (
          <ImageButton
            image={wechatIcon}
            imageStyle={styles.wechat}
            label="微信登录"
            onPress={loginWithWechat}
          />
        ) : null}
      </View>
      <PrivacyAgreementCheck checked={agreed} onAgree={() => setAgreed(true)} navigation={navigation} />
      <GifLoadingModal loading={waiting} onCancel={stopWaiting} />
    </SignupPage>
  );
}

/**
 * In others, a caption of 16, a gap of 12 and an icon of 37 make 65, which fits the height of 67.
 * As that height is fixed, the agreement row below keeps its place when the WeChat icon isn't
 * drawn. The limit of 700 is the one that LoginHeader uses for its smaller margin.
 */
const styles = StyleSheet.create({
  link: { fontSize: 14, lineHeight: 20, color: themeConstants.MAIN_COLOR },
  forgotten: { alignSelf: 'flex-end', height: 44, justifyContent: 'center' },
  login: { marginTop: 17 },
  create: { width: 'auto', minWidth: 80, paddingHorizontal: 8, alignSelf: 'center', marginTop: 20 },
  others: { alignItems: 'center', height: 67, gap: 12, marginTop: screenHeight < 700 ? 15 : 50 },
  caption: { fontSize: 12, lineHeight: 16, color: palette.caption },
  wechat: { width: 37, height: 37 },
  guest: { position: 'absolute', top: 0, right: 20, zIndex: 1, height: 44, justifyContent: 'center' },
});
