/*
 * Binds a new phone number to the account with an SMS code. If the answer carries a new token, it
 * replaces the member's old one before the page closes.
 */
import { useState } from 'react';
import { Keyboard } from 'react-native';
import { member } from '../shell/member';
import type { ScreenProps } from '../shell/navigation';
import { useSend } from '../shell/store';
import { changeBindPhone } from '../store/actions/profileActions';
import { bodyOf } from '../store/request';
import { SubmitButton } from '../ui/forms/SubmitButton';
import { CodeField, PhoneField } from './accountFields';
import { SignupPage } from './SignupPage';

/** Gives the account another phone number. */
export default function ResetPhone({ navigation }: ScreenProps<'ResetPhone'>) {
  const send = useSend();
  const [phone, setPhone] = useState('');
  const [code, setCode] = useState('');

  async function change() {
    Keyboard.dismiss();
    const body = bodyOf(await send(changeBindPhone({ phone, identifying_code: code })));
    // Without a body the change didn't succeed, so the page stays open and keeps the input.
    if (!body) return;
    const token = body.data?.token?.auth_token;
    // Nothing waits for the renewal, so a failure is only logged and the page still closes.
    if (token) member.renew(token).catch(console.warn);
    navigation.goBack();
  }

  // The button takes the place of mistakeIn: it stays disabled until the phone has 11 characters
  // and the code 4. change itself checks neither.
  return (
    <SignupPage>
      <PhoneField value={phone} onChange={setPhone} />
      <CodeField phone={phone} value={code} onChange={setCode} />
      <SubmitButton
        title="确定更换"
        disabled={phone.length !== 11 || code.length !== 4}
        style={{ marginTop: 40 }}
        onPress={change}
      />
    </SignupPage>
  );
}
