/*
 * Shows a summary of the agreement, a link to the full text and two answers. Agreeing goes
 * straight to the parent, while refusing opens a second dialog, whose refusing button alone calls
 * onClose. No state is kept here, so the agreement stays until the parent turns visible off.
 */
import { ScrollView, StyleSheet, Text, View } from 'react-native';
import { alert } from '../../platform/dialogs';
import { palette, themeConstants } from '../../theme';
import { Gate, GateButtons } from '../../ui/layers/GateCard';
import { TextButton } from '../../ui/TextButton';

interface PrivacyAgreementModalProps {
  visible: boolean;
  /**
   * Called by the agreeing button of the agreement itself, not by the one in the second dialog.
   */
  onConfirm: () => void;
  /** Called when the member has finally refused. */
  onClose: () => void;
  /** Opens the full agreement. */
  onAgreement: () => void;
}

const REFUSED =
  '尊敬的用户，您的信息仅用于为您提供服务，Kinmora会坚决保障您的隐私信息安全，具体细节也可查看隐私协议详情。如果您仍不同意本服务协议和隐私协议，很遗憾我们将无法继续为您提供服务。您可以阅读完整版隐私协议不同意并退出。';

/**
 * The line breaks are part of the string and appear on the screen, so wrapping a long line here
 * would change the layout.
 */
const TEXT = `1. 个人隐私信息，指能够识别您本人或与您的个人通信有关的信息，包括真实姓名、手机号码、设备识别码、IP 地址和聊天记录。您公开展示的资料，以及不能识别您本人的使用记录，不属于个人隐私信息。

2. 未经您同意，Kinmora 不会向任何第三方披露您的个人隐私信息，以下情形除外：
（1）法律法规或有权机关要求提供；
（2）您把密码告诉了他人，或与他人共用账号；
（3）您自行公开了这些信息；
（4）黑客攻击、计算机病毒或其他不可抗力造成泄露。

3. 您同意 Kinmora 在以下情形使用您的个人隐私信息：
（1）已经取得您的同意；
（2）向您发送重要通知，例如软件更新和本协议的变更；
（3）用于内部分析和研究，以改进产品和与您的沟通；
（4）按照本协议进行管理和审核；
（5）法律法规允许的其他用途。

未经您事先同意，这些信息不会用于其他目的。Kinmora 是所收集信息的唯一持有者。`;

/** Asks for consent on the first run. It can only be closed by an answer. */
export function PrivacyAgreementModal(props: PrivacyAgreementModalProps) {
  // Asks once more before giving up. The button for continuing has no handler and so doesn't count
  // as consent: the member still has to agree in the agreement underneath.
  const refuse = () =>
    alert('', REFUSED, [
      { text: '不同意退出', style: 'cancel', onPress: props.onClose },
      { text: '同意继续' },
    ]);
  // The tabIndex lets keyboard users focus the scrolling text and read it to the end.
  return (
    <Gate visible={props.visible} label="温馨提示">
      <View style={styles.card}>
        <Text role="heading" aria-level={2} style={styles.title}>
          温馨提示
        </Text>
        <ScrollView style={styles.scroller} tabIndex={0}>
          <Text style={styles.heading}>用户个人隐私信息保护协议</Text>
          <Text style={styles.text}>{TEXT}</Text>
        </ScrollView>
        <View style={styles.full}>
          <Text style={styles.text}>你可以阅读完整版</Text>
          <TextButton
            title="《隐私协议》"
            titleStyle={[styles.text, styles.link]}
            buttonStyle={styles.linkArea}
            onPress={props.onAgreement}
          />
        </View>
        <GateButtons
          buttons={[
            { title: '不同意', onPress: refuse },
            { title: '同意', onPress: props.onConfirm },
          ]}
        />
      </View>
    </Gate>
  );
}

const { MAIN_COLOR, SMALLTITLE_FONT, SUNTEXT_FONT, TEXT_COLOR, WHITE_COLOR } = themeConstants;
/**
 * The card's height is fixed and the scroller takes what the title, link and buttons leave, so
 * both answers stay in view however long the text is.
 */
const styles = StyleSheet.create({
  card: { width: 290, height: 380, borderRadius: 10, backgroundColor: WHITE_COLOR },
  title: {
    marginTop: 20,
    marginBottom: 10,
    fontSize: 18,
    lineHeight: 24,
    fontWeight: 'bold',
    color: TEXT_COLOR,
    textAlign: 'center',
  },
  scroller: { flex: 1, paddingHorizontal: 20 },
  heading: { marginBottom: 8, fontSize: SUNTEXT_FONT, lineHeight: 20, fontWeight: 'bold', color: TEXT_COLOR },
  text: { fontSize: SMALLTITLE_FONT, lineHeight: 20, color: palette.inkSoft },
  full: { height: 44, flexDirection: 'row', alignItems: 'center', justifyContent: 'center' },
  link: { color: MAIN_COLOR },
  linkArea: { paddingVertical: 12 },
});
