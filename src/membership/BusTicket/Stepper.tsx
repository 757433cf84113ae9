/*
 * Draws a minus and a plus button around a number and reports the wanted number through
 * `onChange`. It keeps no state: the caller stores the count and passes it back, and each button
 * switches off at its end of the range.
 */
import { StyleSheet, Text, View } from 'react-native';
import { themeConstants } from '../../theme';
import { Touch } from '../../ui/Touch';

interface StepperProps {
  /**
   * Shown as given, without being limited to the range. If `max` is missing, a count of 1 switches
   * both buttons off.
   */
  count: number;
  /** The most that can be bought. */
  max?: number;
  disabled?: boolean;
  /**
   * Gets the new count, not the difference: plus at 2 gives 3.
   */
  onChange: (count: number) => void;
}

/** Sets a quantity between 1 and `max`. */
export const Stepper = ({ count, max = 1, disabled, onChange }: StepperProps) => (
  <View style={styles.row}>
    <Sign sign="−" label="减少" off={count <= 1} disabled={disabled} onPress={() => onChange(count - 1)} />
    <Text role="status" aria-label={`数量 ${count}`} style={styles.count}>
      {count}
    </Text>
    <Sign sign="+" label="增加" off={count >= max} disabled={disabled} onPress={() => onChange(count + 1)} />
  </View>
);

interface SignProps {
  sign: string;
  label: string;
  /** The quantity has reached this end of its range. */
  off: boolean;
  disabled?: boolean;
  onPress: () => void;
}

const Sign = ({ sign, label, off, disabled, onPress }: SignProps) => (
  <Touch label={label} disabled={off || disabled} hitSlop={7} style={styles.sign} onPress={onPress}>
    <Text style={[styles.signText, off && styles.off]}>{sign}</Text>
  </Touch>
);

const { DISABLE_COLOR, SELECTABLE_BACK_COLOR, TEXT_COLOR } = themeConstants;
/**
 * The minimum width of `count` keeps the buttons in place when 9 becomes 10.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center' },
  sign: {
    width: 30,
    height: 30,
    borderRadius: 3,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: SELECTABLE_BACK_COLOR,
  },
  signText: { fontSize: 18, lineHeight: 22, color: TEXT_COLOR },
  off: { color: DISABLE_COLOR },
  count: {
    minWidth: 40,
    fontSize: 16,
    lineHeight: 22,
    fontWeight: 'bold',
    color: TEXT_COLOR,
    textAlign: 'center',
  },
});
