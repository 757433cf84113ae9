/*
 * Provides the phone, code and password fields of the account forms, and the check that runs over
 * their values. The fields hold no text themselves: the value comes from the form and goes back
 * through `onChange`. Their length limits complete `mistakeIn`, which tests only lower bounds. The
 * code field leaves requesting and counting down to `useLoginCode`.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import closedEye from '../image/logoin_secure_close.png';
import openEye from '../image/logoin_secure_open.png';
import { palette, themeConstants } from '../theme';
import { TitleInputCell } from '../ui/forms/TitleInputCell';
import { ImageButton } from '../ui/ImageButton';
import { Touch } from '../ui/Touch';
import { useLoginCode } from './useLoginCode';

interface FieldProps {
  title?: string;
  value: string;
  onChange: (text: string) => void;
}

/**
 * Input stops at 11 characters and `mistakeIn` refuses fewer, so together they let through exactly
 * 11.
 */
export const PhoneField = ({ title = '手机号', value, onChange }: FieldProps) => (
  <TitleInputCell
    title={title}
    config={{
      value,
      placeholder: '请输入手机号',
      keyboardType: 'numeric',
      autoComplete: 'tel-national',
      maxLength: 11,
    }}
    onChange={onChange}
  />
);

/** The field for the code from an SMS, with the button that requests the SMS. */
export function CodeField({ title = '验证码', phone, value, onChange }: FieldProps & { phone: string }) {
  // `secondsLeft` has three cases. Before the first request it is neither 0 nor a positive number,
  // and the button offers to get a code. While it is positive, the timer replaces the button, so
  // no second SMS can be requested by a tap. At 0 the button returns and offers to send again.
  const { secondsLeft, countdown, askForCode } = useLoginCode(phone);
  const ask = secondsLeft === 0 ? '重新发送' : '获取验证码';
  return (
    <TitleInputCell
      title={title}
      config={{
        value,
        placeholder: '请输入验证码',
        keyboardType: 'numeric',
        autoComplete: 'one-time-code',
        maxLength: 4,
      }}
      onChange={onChange}
      rightElement={
        secondsLeft ? (
          <View ref={countdown} style={styles.wait}>
            <Text role="timer" style={styles.seconds} aria-label={`${secondsLeft} 秒后可以重新发送`}>
              {secondsLeft}
            </Text>
          </View>
        ) : (
          <Touch dim={0.7} label={ask} style={styles.ask} onPress={askForCode}>
            <Text style={styles.link}>{`| ${ask}`}</Text>
          </Touch>
        )
      }
    />
  );
}

interface PasswordFieldProps extends FieldProps {
  /** The member chooses a new password, rather than typing an existing one. */
  isNew?: boolean;
  /**
   * Runs when the member submits from the keyboard, so the form can be sent without its button.
   */
  onSubmit: () => void;
}

/**
 * `isNew` changes only the placeholder and the autofill hint: `new-password` lets a password
 * manager suggest one, `current-password` lets it fill in a saved one. The length is checked in
 * `mistakeIn`.
 */
export function PasswordField({ title = '密码', isNew, value, onChange, onSubmit }: PasswordFieldProps) {
  // Starts hidden. The label names what a tap will do, while the icon shows the present state.
  const [hidden, setHidden] = useState(true);
  return (
    <TitleInputCell
      title={title}
      config={{
        value,
        placeholder: isNew ? '输入登录密码(5~16位)' : '请输入密码',
        secureTextEntry: hidden,
        autoComplete: isNew ? 'new-password' : 'current-password',
        autoCapitalize: 'none',
        autoCorrect: false,
        maxLength: 16,
        onSubmitEditing: onSubmit,
      }}
      onChange={onChange}
      rightElement={
        <ImageButton
          image={hidden ? closedEye : openEye}
          imageStyle={styles.eye}
          label={hidden ? '显示密码' : '隐藏密码'}
          onPress={() => setHidden(!hidden)}
        />
      }
    />
  );
}

/**
 * An optional value that is undefined means that the form doesn't ask for it, and its check is
 * skipped.
 */
interface Typed {
  phone: string;
  code?: string;
  password: string;
  agreed?: boolean;
}

/** Returns the message for the first wrong field. */
export function mistakeIn({ phone, code, password, agreed }: Typed): string | undefined {
  if (phone.length < 11) return '手机号码格式不正确';
  // Compares with the empty string rather than testing for falsy, because undefined must pass for
  // a sign-in by password.
  if (code === '') return '输入正确的验证码';
  // The upper limit of 16 isn't tested here; `PasswordField` enforces it while typing.
  if (password.length < 5) return '密码长度为5~16';
  // Only an explicit false is a missing consent. A password reset passes undefined.
  if (agreed === false) return '请阅读并勾选《用户隐私协议》';
}

const styles = StyleSheet.create({
  eye: { width: 22, height: 22 },
  ask: { height: 44, justifyContent: 'center' },
  link: { fontSize: 14, lineHeight: 20, color: themeConstants.MAIN_COLOR },
  wait: {
    width: 60,
    height: 30,
    borderRadius: 3,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: palette.unchosen,
  },
  seconds: { fontSize: 14, lineHeight: 20, color: palette.inkSoft },
});
