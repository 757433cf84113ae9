import { type StyleProp, StyleSheet, Text, View, type ViewStyle } from 'react-native';
import picture from '../image/page_error.png';
import { NAVIGATION_BAR_HEIGHT } from '../shell/commonUtils/metrics';
import { failureOf, failureText } from '../store/failure';
import { palette, themeConstants } from '../theme';
import { Picture } from './Picture';
import { RoundButton } from './RoundButton';

interface PageErrorProps {
  /** The error. If its kind is known, an explanation is shown below the picture. */
  error?: unknown;
  onRetry?: () => void;
  loading?: boolean;
  style?: StyleProp<ViewStyle>;
}

/** Shown instead of a page or list that couldn't be loaded. */
export function PageError({ error, onRetry, loading, style }: PageErrorProps) {
  return (
    <View style={[styles.container, style]}>
      <Picture source={picture} label="加载失败" style={styles.picture} />
      {failureOf(error) ? <Text style={styles.reason}>{failureText(error)}</Text> : null}
      <RoundButton
        title="点我重试"
        buttonStyle={[styles.button, failureOf(error) && styles.below]}
        loading={loading}
        onPress={onRetry}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  container: { width: '100%', alignItems: 'center', justifyContent: 'center' },
  picture: { width: 230, height: 230, marginTop: -NAVIGATION_BAR_HEIGHT },
  reason: {
    marginTop: -30,
    paddingHorizontal: 30,
    fontSize: themeConstants.SMALLTITLE_FONT,
    lineHeight: 20,
    color: palette.inkSoft,
    textAlign: 'center',
  },
  /** Moves the button up into the empty lower part of the picture. */
  button: {
    width: 120,
    height: 40,
    marginTop: -30,
    borderRadius: 10,
    backgroundColor: themeConstants.MAIN_COLOR,
  },
  below: { marginTop: 16 },
});
