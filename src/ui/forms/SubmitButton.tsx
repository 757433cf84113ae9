import { useContext, useEffect } from 'react';
import { type StyleProp, StyleSheet, type ViewStyle } from 'react-native';
import { swallowSecondTap } from '../../platform/swallowClick';
import { themeConstants } from '../../theme';
import { confirmButton } from '../commonStyles';
import { RoundButton } from '../RoundButton';
import { FormBusy } from './FormBusy';
import { useBusy } from './useBusy';

interface SubmitButtonProps {
  title: string;
  /** While its promise runs the button turns and further presses are ignored; a thrown error becomes a banner. */
  onPress: () => unknown;
  /** Something else keeps the form busy. */
  busy?: boolean;
  disabled?: boolean;
  outlined?: boolean;
  /** Where the button stands; its size and colour are given. */
  style?: StyleProp<ViewStyle>;
}

/** The wide button that sends a form. */
export function SubmitButton({ title, onPress, busy, disabled, outlined, style }: SubmitButtonProps) {
  const [running, run] = useBusy();
  const loading = busy || running;
  const tellForm = useContext(FormBusy);
  useEffect(() => {
    if (!loading) return;
    tellForm(true);
    return () => tellForm(false);
  }, [tellForm, loading]);
  return (
    <RoundButton
      title={title}
      loading={loading}
      disable={disabled}
      // The turning sign is white, so the button is filled meanwhile.
      buttonStyle={confirmButton(style, loading || !outlined)}
      titleStyle={[styles.title, outlined && !disabled && styles.outlined]}
      onPress={() => {
        // The form may close at once, and the second tap of a double tap press what lies below.
        swallowSecondTap();
        run(onPress);
      }}
    />
  );
}

const styles = StyleSheet.create({
  title: { fontWeight: 'bold' },
  outlined: { color: themeConstants.MAIN_COLOR },
});
