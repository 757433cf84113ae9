import { useContext, useEffect, useSyncExternalStore } from 'react';
import { type StyleProp, StyleSheet, type ViewStyle } from 'react-native';
import { reading } from '../../platform/reading';
import { swallowSecondTap } from '../../platform/swallowClick';
import { themeConstants } from '../../theme';
import { confirmButton } from '../commonStyles';
import { RoundButton } from '../RoundButton';
import { FormBusy } from './FormBusy';
import { useBusy } from './useBusy';

interface SubmitButtonProps {
  title: string;
  /** While its promise runs, the button is busy and ignores presses. Errors are shown as a banner. */
  onPress: () => unknown;
  /** Set while something else keeps the form busy. */
  busy?: boolean;
  disabled?: boolean;
  outlined?: boolean;
  /** The position of the button. Its size and colour are fixed. */
  style?: StyleProp<ViewStyle>;
}

/** The wide button that sends a form. It waits until the files that the member has chosen have been read. */
export function SubmitButton({ title, onPress, busy, disabled, outlined, style }: SubmitButtonProps) {
  const [running, run] = useBusy();
  const sending = busy || running;
  const isReading = useSyncExternalStore(reading.watch, reading.get, reading.get);
  const loading = sending || isReading;
  const tellForm = useContext(FormBusy);
  useEffect(() => {
    if (!sending) return;
    tellForm(true);
    return () => tellForm(false);
  }, [tellForm, sending]);
  return (
    <RoundButton
      title={title}
      largestScale={1.6}
      loading={loading}
      disable={disabled}
      // The loading indicator is white, so an outlined button is filled while it shows.
      buttonStyle={confirmButton(style, loading || !outlined)}
      titleStyle={[styles.title, outlined && !disabled && styles.outlined]}
      onPress={() => {
        // The form may close at once. The second tap of a double tap would then press what is below.
        swallowSecondTap();
        if (!isReading) run(onPress);
      }}
    />
  );
}

const styles = StyleSheet.create({
  title: { fontWeight: 'bold' },
  outlined: { color: themeConstants.MAIN_COLOR },
});
