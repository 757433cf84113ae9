/*
 * Shows the outcome of a payment or an application as an icon, a title and either a price or a
 * description, then leaves through one button. Everything comes from the route's params; the page
 * requests and stores nothing.
 */
import { ScrollView, StyleSheet, Text } from 'react-native';
import failed from '../image/payment_fail.png';
import done from '../image/payment_success.png';
import type { ScreenProps } from '../shell/navigation';
import { palette, themeConstants } from '../theme';
import { commonStyles } from '../ui/commonStyles';
import { SubmitButton } from '../ui/forms/SubmitButton';
import { Picture } from '../ui/Picture';

/** Shows the result of a purchase or an application. */
export default function PaymentResult({ navigation, route }: ScreenProps<'PaymentResult'>) {
  // The flag successful selects only the icon. The title is successText in both cases, so a caller
  // that reports a success has to pass it, as the default is the text for a failed payment.
  const { successful, successText = '支付失败', price, description, n } = route.params;
  // The price takes precedence over the description, which appears only if price is undefined. A
  // price of 0 is still shown as ￥0. The button hands n to navigation.pop unchanged.
  return (
    <ScrollView style={commonStyles.scrollView} contentContainerStyle={styles.content}>
      <Picture source={successful ? done : failed} />
      <Text role="heading" aria-level={2} style={styles.title}>
        {successText}
      </Text>
      {price === undefined ? (
        <Text style={styles.text}>{description}</Text>
      ) : (
        <Text style={styles.sign}>
          ￥<Text style={styles.price}>{price}</Text>
        </Text>
      )}
      <SubmitButton title="完成" style={styles.button} onPress={() => navigation.pop(n)} />
    </ScrollView>
  );
}

const { TEXT_COLOR } = themeConstants;
const styles = StyleSheet.create({
  content: { flexGrow: 1, paddingTop: 112, paddingBottom: 40, alignItems: 'center' },
  title: { marginTop: 24, fontSize: 20, lineHeight: 26, fontWeight: 'bold', color: TEXT_COLOR },
  text: {
    marginTop: 12,
    marginHorizontal: 40,
    fontSize: 15,
    lineHeight: 22,
    color: palette.inkSoft,
    textAlign: 'center',
  },
  sign: { marginTop: 10, fontSize: 24, fontWeight: 'bold', color: TEXT_COLOR },
  price: { fontSize: 32, lineHeight: 43 },
  button: { marginTop: 50 },
});
