/*
 * Takes a phone number, an SMS code and a new password, checks them together and sends them in one
 * request. On success the page closes itself, and otherwise it stays open with the fields as they
 * were.
 */
import { useState } from 'react';
import { Keyboard } from 'react-native';
import { DropDownHolder } from '../shell/DropDownHolder';
import type { ScreenProps } from '../shell/navigation';
import { useSend } from '../shell/store';
import * as loginActions from '../store/actions/loginActions';
import { SubmitButton } from '../ui/forms/SubmitButton';
import { useBusy } from '../ui/forms/useBusy';
import { CodeField, mistakeIn, PasswordField, PhoneField } from './accountFields';
import { SignupPage } from './SignupPage';

/** Sets a new password for a phone number, with a code from an SMS instead of a sign-in. */
export default function ResetPassword({ navigation }: ScreenProps<'ResetPassword'>) {
  const send = useSend();
  const [phone, setPhone] = useState('');
  const [code, setCode] = useState('');
  const [password, setPassword] = useState('');
  const [busy, run] = useBusy();

  function reset() {
    Keyboard.dismiss();
    // No agreement is passed here, since this page has no such box.
    const mistake = mistakeIn({ phone, code, password });
    if (mistake) return DropDownHolder.showError('', mistake);
    run(async () => {
      const { error } = await send(loginActions.resetPassword({ phone, identifying_code: code, password }));
      // Leaves before the success message and keeps the page open for another try.
      if (error) return;
      DropDownHolder.showSuccess('', '已成功修改登录密码');
      // Returns to the page that opened this one, which can be Login or Setting.
      navigation.goBack();
    });
  }

  // Without a navigation, SignupPage draws no floating back arrow.
  return (
    <SignupPage>
      <PhoneField value={phone} onChange={setPhone} />
      <CodeField phone={phone} value={code} onChange={setCode} />
      <PasswordField title="新密码" isNew value={password} onChange={setPassword} onSubmit={reset} />
      <SubmitButton title="确认修改" busy={busy} style={{ marginTop: 40 }} onPress={reset} />
    </SignupPage>
  );
}
