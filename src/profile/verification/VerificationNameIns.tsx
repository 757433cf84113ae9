/*
 * Shows the offer's picture and, on a tap, moves on to the ticket page with the product to buy and
 * the data for the check.
 */
import { ScrollView, View } from 'react-native';
import { screenWidth } from '../../shell/commonUtils';
import type { ScreenProps } from '../../shell/navigation';
import { themeConstants } from '../../theme';
import { FloatingBackButton } from '../../ui/bars/FloatingBackButton';
import { SubmitButton } from '../../ui/forms/SubmitButton';
import { WidePicture } from '../../ui/WidePicture';
import { formStyles } from '../formStyles';

/** Explains the quick check before the member pays for it. */
export default function VerificationNameIns({ navigation, route }: ScreenProps<'VerificationNameIns'>) {
  // The values typed in the name form pass through unchanged, so that the ticket page receives
  // them with the product's name. Unlike a check paid by credit, they carry no use_credit. The
  // offer supplies both the picture and the product name.
  const { zhimaParam: zhima, speedVerify } = route.params;
  return (
    <View style={formStyles.page}>
      <FloatingBackButton black ground={themeConstants.WHITE_COLOR} onPress={navigation.goBack} />
      <ScrollView contentContainerStyle={formStyles.belowArrow}>
        <WidePicture uri={speedVerify.image} width={screenWidth - 30} style={{ borderRadius: 10 }} />
        <SubmitButton
          title="知道了"
          style={formStyles.submit}
          onPress={() => navigation.navigate('BusTicket', { product_name: speedVerify.product_name, zhima })}
        />
      </ScrollView>
    </View>
  );
}
