/*
 * Collects a legal name and an identity number and sends them one of two ways. The quick check
 * appears if there is an offer: with credit left it starts here, without credit it leads to the
 * page that explains the paid check. The other button passes both values on to the page that takes
 * photos. Both ways close the keyboard and check the input first, and the first mistake found is
 * shown instead of going on.
 */
import { useState } from 'react';
import { Keyboard, StyleSheet, Text, View } from 'react-native';
import logo from '../../image/verification_name_top_logo.png';
import { settings } from '../../settings';
import { DropDownHolder } from '../../shell/DropDownHolder';
import type { ScreenProps } from '../../shell/navigation';
import { themeConstants } from '../../theme';
import { FloatingBackButton } from '../../ui/bars/FloatingBackButton';
import { FormPage } from '../../ui/forms/FormPage';
import { SubmitButton } from '../../ui/forms/SubmitButton';
import { TitleInputCell } from '../../ui/forms/TitleInputCell';
import { useUnsaved } from '../../ui/forms/useUnsaved';
import { Picture } from '../../ui/Picture';
import { formStyles } from '../formStyles';
import { useQuickCheck } from './useQuickCheck';

/**
 * Compared with the number of characters; nothing here looks at the characters themselves.
 */
const ID_LENGTH = 18;

const complain = (mistake: string) => DropDownHolder.showError('提示', mistake);

/** Verifies the member's legal name: at once through an outside service, or later by a person. */
export default function VerificationName({ navigation, route }: ScreenProps<'VerificationName'>) {
  const { speedVerify, func } = route.params;
  const [name, setName] = useState('');
  const [number, setNumber] = useState('');
  // One filled field is enough to count as unsaved input.
  const leave = useUnsaved(!!name || !!number, navigation);
  // Runs when the check has succeeded. The opener's func comes first, so that it can reload its
  // data, and then the form closes.
  const { offer, start } = useQuickCheck(navigation, speedVerify, () => {
    func?.();
    navigation.goBack();
  });

  // Gives the first mistake, or undefined if there is none. With both fields empty it names just
  // the missing name.
  const mistake = () => (name ? (number ? undefined : '身份证号不能为空') : '名字不能为空');

  function checkAtOnce() {
    Keyboard.dismiss();
    // The length matters for the quick check alone: a number of 17 characters is refused here but
    // accepted by askPeople.
    const wrong = mistake() ?? (number.length === ID_LENGTH ? undefined : '身份证号格式不对');
    if (wrong) return complain(wrong);
    const zhimaParam = {
      cert_name: name,
      cert_no: number,
      return_url: settings.returnUrl,
      cert_type: 'IDENTITY_CARD',
    } as const;
    // An offer with credit 0 goes to the explanation, together with the data for the check. With
    // credit 1 the check starts below and uses that credit. The button's text follows the same
    // field and names the price when the credit is 0.
    if (offer && !(offer.credit > 0)) {
      return navigation.navigate('VerificationNameIns', { zhimaParam, speedVerify: offer });
    }
    return start({ ...zhimaParam, use_credit: true });
  }

  function askPeople() {
    Keyboard.dismiss();
    const wrong = mistake();
    if (wrong) return complain(wrong);
    navigation.navigate('VerificationRole', { mode: 'name', cert_name: name, cert_no: number });
  }

  return (
    <View style={formStyles.page}>
      <FloatingBackButton black ground={themeConstants.WHITE_COLOR} onPress={leave} />
      <FormPage contentStyle={formStyles.belowArrow}>
        <Picture source={logo} style={styles.logo} />
        <TitleInputCell
          title="真实姓名"
          config={{ value: name, placeholder: '请输入真实姓名', autoComplete: 'name' }}
          onChange={setName}
        />
        <TitleInputCell
          title="身份证号"
          config={{ value: number, placeholder: '请输入身份证号', autoComplete: 'off', autoCorrect: false }}
          onChange={setNumber}
        />
        <Text style={[formStyles.hint, styles.note]}>*所有信息均保密，仅用作身份认证，请放心填写！</Text>
        {offer ? (
          <SubmitButton
            title={offer.credit ? '极速认证' : `极速认证(${offer.price}元/次)`}
            outlined
            style={styles.button}
            onPress={checkAtOnce}
          />
        ) : null}
        <SubmitButton title="人工审核" style={styles.button} onPress={askPeople} />
      </FormPage>
    </View>
  );
}

const styles = StyleSheet.create({
  logo: { alignSelf: 'center', marginBottom: 20 },
  note: { marginTop: 15, marginBottom: 20 },
  button: { marginTop: 15 },
});
