import { StyleSheet } from 'react-native';
import { bottomSafeHeight } from '../../shell/commonUtils/metrics';
import { themeConstants } from '../../theme';
import { useBusy } from '../forms/useBusy';
import { RoundButton } from '../RoundButton';

interface BottomButtonProps {
  title: string;
  /** As with `SubmitButton`, one press at a time. */
  onPress: () => unknown;
  busy?: boolean;
  disabled?: boolean;
}

/** The one way on from a page, from edge to edge at its foot. */
export function BottomButton({ title, onPress, busy, disabled }: BottomButtonProps) {
  const [running, run] = useBusy();
  return (
    <RoundButton
      title={title}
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
