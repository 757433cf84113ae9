/*
 * Draws the agreement row without holding its state. A press opens the Privacy page and hands it
 * onAgree, and the tick appears once the owner passes checked as true.
 */
import { StyleSheet, Text } from 'react-native';
import empty from '../image/circle_check.png';
import ticked from '../image/circle_check_selected.png';
import type { Navigation } from '../shell/navigation';
import { palette, themeConstants } from '../theme';
import { Picture } from '../ui/Picture';
import { Touch } from '../ui/Touch';

/**
 * In Login and SignupOne, onAgree only ever sets the state to true. Pressing a ticked row
 * therefore opens the policy again and doesn't remove the tick.
 */
interface PrivacyAgreementCheckProps {
  checked: boolean;
  onAgree: () => void;
  navigation: Navigation;
}

/** The box is ticked only on the policy's own page, so that it has been opened first. */
export function PrivacyAgreementCheck({ checked, onAgree, navigation }: PrivacyAgreementCheckProps) {
  // The whole row is one button, so the coloured policy name needs no press handler of its own.
  return (
    <Touch
      role="checkbox"
      checked={checked}
      label="我已阅读并同意《用户隐私协议》"
      style={styles.row}
      onPress={() => navigation.navigate('Privacy', { func: onAgree })}
    >
      <Picture source={checked ? ticked : empty} style={styles.mark} />
      <Text style={styles.text}>
        我已阅读并同意<Text style={styles.link}>《用户隐私协议》</Text>
      </Text>
    </Touch>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', alignSelf: 'center', height: 44, marginTop: 10 },
  mark: { width: 20, height: 20, marginRight: 5 },
  text: { fontSize: 13, lineHeight: 18, color: palette.inkSoft },
  link: { color: themeConstants.MAIN_COLOR },
});
