import { StyleSheet } from 'react-native';
import { bottomSafeHeight } from '../../shell/commonUtils/metrics';
import { themeConstants } from '../../theme';
import { useBusy } from '../forms/useBusy';
import { RoundButton } from '../RoundButton';

interface BottomButtonProps {
  title: string;
  /** Further presses are ignored while its promise runs, as with `SubmitButton`. */
  onPress: () => unknown;
  busy?: boolean;
  disabled?: boolean;
}

/** The main button of a page, as wide as the screen and at its lower edge. */
export function BottomButton({ title, onPress, busy, disabled }: BottomButtonProps) {
  const [running, run] = useBusy();
  return (
    <RoundButton
      title={title}
      largestScale={1.4}
      loading={busy || running}
      disable={disabled}
      buttonStyle={styles.button}
      titleStyle={styles.title}
      onPress={() => run(onPress)}
    />
  );
}

const styles = StyleSheet.create({
  button: {
    width: '100%',
    height: bottomSafeHeight ? 40 + bottomSafeHeight : 50,
    paddingBottom: bottomSafeHeight,
    borderRadius: 0,
    backgroundColor: themeConstants.MAIN_COLOR,
  },
  title: { fontSize: themeConstants.TEXT_FONT, fontWeight: 'bold' },
});
