/*
 * Draws a box and a title as one touch area and keeps no state: the parent passes `status` and
 * changes it in `onPress`. Without a `status` the box is empty.
 */
import { StyleSheet } from 'react-native';
import square from '../../image/square_check.png';
import squareSelected from '../../image/square_check_selected.png';
import { Picture } from '../Picture';
import { Touch } from '../Touch';
import { FormFieldTitle } from './FormFieldTitle';

interface CheckboxFieldProps {
  status?: boolean;
  title: string;
  required?: boolean;
  onPress?: () => void;
}

/** A checkbox with a title. */
export function CheckboxField({ status = false, title, required, onPress }: CheckboxFieldProps) {
  return (
    <Touch role="checkbox" label={title} checked={status} style={styles.row} onPress={onPress}>
      <Picture source={status ? squareSelected : square} style={styles.icon} />
      <FormFieldTitle title={title} required={required} style={styles.title} />
    </Touch>
  );
}

/**
 * `title` removes the bottom margin of 5 that `FormFieldTitle` sets, which would push the text off
 * the icon's centre line.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', width: '100%', minHeight: 44, marginTop: 18 },
  icon: { width: 25, height: 25 },
  title: { flex: 1, marginBottom: 0, marginLeft: 9 },
});
