/*
 * Creates an account from a phone number, an SMS code and a password, stores the record and opens
 * the next page. That page is the tabs, BindWechat or SignupTwo, depending on the server's answer
 * and on whether WeChat is installed. The created account is remembered in made, so a member who
 * comes back with the same number goes on without signing up twice.
 */
import { useState } from 'react';
import { Keyboard } from 'react-native';
import join from '../image/login_join.png';
import { DropDownHolder } from '../shell/DropDownHolder';
import type { RouteName, ScreenProps } from '../shell/navigation';
import { afterLoginSignupStore } from '../shell/signIn';
import { useSend } from '../shell/store';
import * as loginActions from '../store/actions/loginActions';
import { bodyOf } from '../store/request';
import { SubmitButton } from '../ui/forms/SubmitButton';
import { useBusy } from '../ui/forms/useBusy';
import { useWechatInstalled } from '../ui/useWechatInstalled';
import { CodeField, mistakeIn, PasswordField, PhoneField } from './accountFields';
import { LoginHeader } from './LoginHeader';
import { finishOnboarding } from './OnboardingRouter';
import { PrivacyAgreementCheck } from './PrivacyAgreementCheck';
import { SignupPage } from './SignupPage';
import { signedIn } from './signedIn';

/** The first step of the sign-up: creates an account for a phone number. */
export default function SignupOne({ navigation }: ScreenProps<'SignupOne'>) {
  const send = useSend();
  const wechatInstalled = useWechatInstalled();
  const [phone, setPhone] = useState('');
  const [code, setCode] = useState('');
  const [password, setPassword] = useState('');
  const [agreed, setAgreed] = useState(false);
  const [busy, run] = useBusy();
  /** The account created here, in case the member comes back to this page. */
  const [made, setMade] = useState<{ phone: string; next: RouteName }>();

  function signup() {
    Keyboard.dismiss();
    // This comes before the checks because an existing account needs no new code or password. At
    // first made is undefined, so even an empty phone doesn't match. Another number takes the full
    // way below.
    if (phone === made?.phone) return run(() => goOn(made.next));
    const mistake = mistakeIn({ phone, code, password, agreed });
    if (mistake) return DropDownHolder.showError('', mistake);
    run(async () => {
      // The whole result is kept, since signedIn reads the record from it and bodyOf the hints
      // about the next page.
      const result = await send(loginActions.signupNewUser({ phone, identifying_code: code, password }));
      const record = signedIn(result);
      // If the member has left the page during the request, the record isn't stored.
      if (!record || !navigation.isFocused()) return;
      await afterLoginSignupStore(record);
      const body = bodyOf(result);
      // The server has no further steps for this member, so the sign-up is marked as finished and
      // made stays unset.
      if (body?.to_tabbar) {
        finishOnboarding();
        return navigation.navigate('Tab');
      }
      // Nothing waits for this, so the next page opens without delay.
      if (!wechatInstalled) send(loginActions.skipWechatLinkedin());
      // Both conditions are needed for BindWechat. If to_wechat is true but WeChat isn't
      // installed, the result is SignupTwo.
      const next = wechatInstalled && body?.to_wechat ? 'BindWechat' : 'SignupTwo';
      setMade({ phone, next });
      navigation.navigate(next);
    });
  }

  /** When a member comes back here, WeChat may be linked already. */
  async function goOn(next: RouteName) {
    // If the request fails, status is undefined and the remembered page opens.
    const status = bodyOf(await send(loginActions.fetchUserStatus()))?.data?.onboarding_status;
    // Only BindWechat can be passed over: with WeChat linked, it becomes SignupTwo. A remembered
    // SignupTwo stays as it is.
    navigation.navigate(next === 'BindWechat' && status?.wechat_linkedin ? 'SignupTwo' : next);
  }

  return (
    <SignupPage navigation={navigation}>
      <LoginHeader title="你好" subTitle="欢迎加入Kinmora" picture={join} />
      <PhoneField value={phone} onChange={setPhone} />
      <CodeField phone={phone} value={code} onChange={setCode} />
      <PasswordField isNew value={password} onChange={setPassword} onSubmit={signup} />
      <SubmitButton title="创建账号" busy={busy} style={{ marginTop: 40 }} onPress={signup} />
      <PrivacyAgreementCheck checked={agreed} onAgree={() => setAgreed(true)} navigation={navigation} />
    </SignupPage>
  );
}
