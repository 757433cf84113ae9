import { StyleSheet, View } from 'react-native';
import { WebFrame } from '../platform/WebFrame';
import { settings } from '../settings';
import { bottomSafeHeight } from '../shell/commonUtils/metrics';
import type { ScreenProps } from '../shell/navigation';
import { themeConstants } from '../theme';
import { commonStyles } from '../ui/commonStyles';
import { RoundButton } from '../ui/RoundButton';

/** The privacy policy; `func` hears that the member agrees to it. */
export default function Privacy({ navigation, route }: ScreenProps<'Privacy'>) {
  return (
    <View style={commonStyles.container}>
      <View style={styles.page}>
        <WebFrame uri={settings.pages.privacy} />
      </View>
      <RoundButton
        title="我已阅读并同意"
        buttonStyle={styles.button}
        titleStyle={styles.title}
        onPress={() => {
          route.params.func?.();
          navigation.goBack();
        }}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1, width: '100%' },
  button: {
    width: '100%',
    height: 50,
    marginBottom: bottomSafeHeight,
    borderRadius: 0,
    backgroundColor: themeConstants.MAIN_COLOR,
  },
  title: { fontSize: themeConstants.TEXT_FONT, fontWeight: 'bold' },
});
