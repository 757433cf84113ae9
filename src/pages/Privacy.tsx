/*
 * Shows the privacy policy in a web frame above a button for agreeing. The button stays disabled
 * until the frame reports that the page has loaded, so nobody can agree to a text that hasn't
 * appeared.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { WebFrame } from '../platform/WebFrame';
import { settings } from '../settings';
import type { ScreenProps } from '../shell/navigation';
import { BottomButton } from '../ui/bars/BottomButton';
import { commonStyles } from '../ui/commonStyles';

/** The privacy policy. `func` is called when the member agrees. */
export default function Privacy({ navigation, route }: ScreenProps<'Privacy'>) {
  const [shown, setShown] = useState(false);
  return (
    <View style={commonStyles.container}>
      <View style={styles.page}>
        <WebFrame label="隐私政策" uri={settings.pages.privacy} onLoad={() => setShown(true)} />
      </View>
      <BottomButton
        title="我已阅读并同意"
        disabled={!shown}
        onPress={() => {
          // Leaving with the back gesture doesn't call func, so only this button counts as
          // agreement.
          route.params.func?.();
          navigation.goBack();
        }}
      />
    </View>
  );
}

const styles = StyleSheet.create({ page: { flex: 1, width: '100%' } });
