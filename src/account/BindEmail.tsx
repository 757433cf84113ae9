/*
 * Lets the member enter an address and sends it to be bound, with a form that depends on the
 * stored status. The address and its status come from the profile in the store, while local state
 * holds only the unfinished edit. A successful request drops that edit, so the field shows the
 * stored address again.
 */
import { useState } from 'react';
import { Keyboard, ScrollView, StyleSheet, Text } from 'react-native';
import { validateEmail } from '../shell/commonUtils';
import { DropDownHolder } from '../shell/DropDownHolder';
import { useAppSelector, useSend } from '../shell/store';
import { bindEmail } from '../store/actions/profileActions';
import { palette, themeConstants } from '../theme';
import { commonStyles } from '../ui/commonStyles';
import { EditCell } from '../ui/forms/EditCell';
import { SubmitButton } from '../ui/forms/SubmitButton';
import { useBusy } from '../ui/forms/useBusy';
import { TextButton } from '../ui/TextButton';

/** The account's e-mail address. It counts once the member has opened the link in the confirmation mail. */
export default function BindEmail() {
  const send = useSend();
  const email = useAppSelector((state) => state.Profile.profile?.email);
  // A profile that is missing or has no status counts as 'empty', which offers the first binding.
  const status = useAppSelector((state) => state.Profile.profile?.email_status) ?? 'empty';
  /** Undefined until the member changes the stored address. */
  const [typed, setTyped] = useState<string>();
  const [changing, setChanging] = useState(false);
  const [busy, run] = useBusy();
  // An emptied field is '' and stays empty, because `??` falls back to the stored address only for
  // undefined.
  const text = typed ?? email ?? '';
  // While this is true, neither the button nor the keyboard's submit key sends anything.
  // `changing` lifts that although the stored status is still 'pending'.
  const pending = status === 'pending' && !changing;
  // Any status other than these two counts as confirmed. During a change from 'pending' this stays
  // false, so the button reads '发送验证'.
  const confirmed = status !== 'pending' && status !== 'empty';

  function confirm() {
    Keyboard.dismiss();
    // Spaces around the address are dropped before the checks, so a field with only spaces is
    // reported as empty, not as malformed.
    const address = text.trim();
    if (!address) return DropDownHolder.showError('', '邮箱不能为空');
    if (!validateEmail(address)) return DropDownHolder.showError('', '邮箱格式不对');
    run(async () => {
      const { error } = await send(bindEmail({ email: address }));
      // After an error the typed text and `changing` stay as they are, so the member can correct
      // the address and send it again.
      if (error) return;
      setTyped(undefined);
      setChanging(false);
    });
  }

  return (
    <ScrollView
      style={commonStyles.scrollView}
      contentContainerStyle={styles.content}
      keyboardShouldPersistTaps="handled"
    >
      <EditCell
        title="邮箱地址"
        config={{
          value: text,
          placeholder: '请输入邮箱地址',
          keyboardType: 'email-address',
          autoComplete: 'email',
          autoCapitalize: 'none',
          autoCorrect: false,
          onSubmitEditing: pending ? undefined : confirm,
        }}
        onChange={setTyped}
      />
      {confirmed ? <Text style={styles.note}>该邮箱已经关联，如需更换请点击“更换邮箱”</Text> : null}
      <SubmitButton
        title={pending ? '前往邮箱确认' : confirmed ? '更换' : '发送验证'}
        disabled={pending}
        busy={busy}
        outlined={confirmed}
        style={styles.confirm}
        onPress={confirm}
      />
      {pending ? (
        <TextButton
          title="更换邮箱"
          titleStyle={styles.link}
          buttonStyle={styles.change}
          onPress={() => {
            setChanging(true);
            // Must be '' and not undefined, which would bring the pending address back into the
            // field.
            setTyped('');
          }}
        />
      ) : null}
    </ScrollView>
  );
}

const styles = StyleSheet.create({
  content: { paddingHorizontal: 15, paddingBottom: 40 },
  note: { marginTop: 10, fontSize: 13, lineHeight: 18, color: palette.inkSoft },
  confirm: { marginTop: 40 },
  change: { alignSelf: 'center', height: 44, marginTop: 10, paddingHorizontal: 20, justifyContent: 'center' },
  link: { fontSize: 14, lineHeight: 20, color: themeConstants.MAIN_COLOR },
});
