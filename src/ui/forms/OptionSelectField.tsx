/*
 * Lists options as radio buttons or, with `multi`, as checkboxes. The choice lives in the parent:
 * a tap passes the complete new value to `onSelect`, and the ticks follow from `value` at the next
 * render.
 */
import { StyleSheet, Text, View } from 'react-native';
import circle from '../../image/circle_check.png';
import circleSelected from '../../image/circle_check_selected.png';
import square from '../../image/square_check.png';
import squareSelected from '../../image/square_check_selected.png';
import { themeConstants } from '../../theme';
import { Picture } from '../Picture';
import { Touch } from '../Touch';
import { FormFieldTitle } from './FormFieldTitle';

interface OptionSelectFieldProps {
  /** The chosen option or, with `multi`, the list of chosen ones. */
  value?: string | readonly string[];
  title: string;
  /**
   * The texts also serve as React keys and as the values reported, so they must differ from one
   * another.
   */
  options: readonly string[];
  required?: boolean;
  /**
   * A number works as a switch: 0 means a single choice, and any other number doesn't limit how
   * many can be ticked.
   */
  multi?: boolean | number;
  onSelect: (value: string | string[]) => void;
}

/** A form field that lists all options one below the other. */
export function OptionSelectField({
  value,
  title,
  options,
  required,
  multi,
  onSelect,
}: OptionSelectFieldProps) {
  // With `multi`, a missing value or a single string counts as nothing ticked.
  const ticked = Array.isArray(value) ? value : [];
  const icons = multi ? { on: squareSelected, off: square } : { on: circleSelected, off: circle };
  const select = (option: string) => {
    if (!multi) return onSelect(option);
    // Builds a new array and leaves the parent's as it is. From ["A", "B"], a tap on "A" gives
    // ["B"] and a tap on "C" gives ["A", "B", "C"], in the order of ticking.
    onSelect(ticked.includes(option) ? ticked.filter((other) => other !== option) : [...ticked, option]);
  };
  return (
    <View style={styles.field} role={multi ? 'group' : 'radiogroup'} aria-label={title}>
      <FormFieldTitle {...{ title, required, multi }} />
      {options.map((option) => {
        const chosen = multi ? ticked.includes(option) : value === option;
        return (
          <Touch
            key={option}
            role={multi ? 'checkbox' : 'radio'}
            label={option}
            checked={chosen}
            style={styles.option}
            onPress={() => select(option)}
          >
            <Picture source={chosen ? icons.on : icons.off} style={styles.icon} />
            <Text style={styles.text}>{option}</Text>
          </Touch>
        );
      })}
    </View>
  );
}

/**
 * Rows of one line repeat every 44 - 4 = 40, and an icon takes 25 of that, which leaves the 15.
 */
const styles = StyleSheet.create({
  field: { width: '100%', marginTop: 18 },
  // The icons are 15 apart, without gaps between their touch areas.
  option: { flexDirection: 'row', alignItems: 'center', minHeight: 44, marginBottom: -4 },
  icon: { width: 25, height: 25 },
  text: {
    flex: 1,
    marginLeft: 9,
    fontSize: themeConstants.SUNTEXT_FONT,
    lineHeight: 18,
    color: themeConstants.TEXT_COLOR,
  },
});
