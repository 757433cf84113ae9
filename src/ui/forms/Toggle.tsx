/*
 * Draws a switch from a track and a knob. It has no state of its own: a press passes the opposite
 * of `value` to the parent, and the knob moves once the parent passes that back.
 */
import { StyleSheet, View } from 'react-native';
import { themeConstants } from '../../theme';
import { Touch } from '../Touch';

interface ToggleProps {
  /** The name for screen readers. */
  label: string;
  value: boolean;
  disabled?: boolean;
  onChange: (value: boolean) => void;
}

/** A switch. It moves when `value` changes, not when it is pressed. */
export const Toggle = ({ label, value, disabled, onChange }: ToggleProps) => (
  <Touch
    role="switch"
    label={label}
    checked={value}
    disabled={disabled}
    hitSlop={12}
    style={[styles.track, value && styles.on, disabled && styles.disabled]}
    onPress={() => onChange(!value)}
  >
    <View style={styles.knob} />
  </Touch>
);

/**
 * The knob is moved by `alignItems` alone. Inside the padding the track is 34 - 2 * 2 = 30 wide,
 * so the knob of 16 moves by 14 between the two ends.
 */
const styles = StyleSheet.create({
  track: {
    width: 34,
    height: 20,
    padding: 2,
    borderRadius: 10,
    alignItems: 'flex-start',
    backgroundColor: '#d9dce6',
  },
  on: { alignItems: 'flex-end', backgroundColor: themeConstants.MAIN_COLOR },
  disabled: { opacity: 0.4 },
  knob: {
    width: 16,
    height: 16,
    borderRadius: 8,
    backgroundColor: themeConstants.WHITE_COLOR,
    boxShadow: '0 1px 2px rgba(27, 42, 80, 0.2)',
  },
});
