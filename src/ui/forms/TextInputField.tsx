/*
 * Puts a title above a text field that has either one line or several. The field keeps the typed
 * text itself: `value` only fills it at the beginning, and the parent learns of changes through
 * `onChangeText`. Passing a new `value` later therefore doesn't replace what has been typed.
 */
import { type StyleProp, StyleSheet, TextInput, View, type ViewStyle } from 'react-native';
import { GrowingField } from '../../platform/GrowingField';
import { themeConstants } from '../../theme';
import { FormFieldTitle } from './FormFieldTitle';

interface TextInputFieldProps {
  /** The initial text. */
  value?: string;
  title: string;
  required?: boolean;
  /** The field has several lines. */
  multi?: boolean | number;
  onChangeText?: (text: string) => void;
  containerStyle?: StyleProp<ViewStyle>;
  placeholderText?: string;
}

/** A text field below its title. */
export function TextInputField(props: TextInputFieldProps) {
  const { title, required, multi } = props;
  // A number other than 0 also selects the growing field. The two are different components, so if
  // `multi` switched between them while the form is open, React would build a new field that
  // starts from `value` again.
  const Field = multi ? GrowingField : TextInput;
  return (
    <View style={[styles.field, props.containerStyle]}>
      <FormFieldTitle isInput {...{ title, required, multi }} />
      <Field
        aria-label={title}
        aria-required={required}
        defaultValue={props.value}
        placeholder={props.placeholderText}
        placeholderTextColor={themeConstants.DISABLE_COLOR}
        onChangeText={props.onChangeText}
        style={[styles.input, !!multi && styles.lines]}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  field: { width: '100%', marginTop: 28 },
  input: {
    width: '100%',
    height: 44,
    marginTop: 6,
    padding: 0,
    fontSize: themeConstants.TEXT_FONT,
    textAlignVertical: 'top',
    color: '#333333',
    borderBottomWidth: 1,
    borderBottomColor: themeConstants.GRAY_BACK_COLOR,
    outlineWidth: 0,
  },
  lines: { height: 'auto', minHeight: 80, lineHeight: 22 },
});
