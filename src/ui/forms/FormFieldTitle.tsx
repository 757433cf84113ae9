import { type StyleProp, StyleSheet, Text, type TextStyle } from 'react-native';
import { themeConstants } from '../../theme';
import { RequiredStar } from './RequiredStar';

interface FormFieldTitleProps {
  title: string;
  required?: boolean;
  multi?: boolean | number;
  /** The field is a text field, not a choice. */
  isInput?: boolean;
  style?: StyleProp<TextStyle>;
}

/** The title of a form field, marked if the field is required or allows several choices. */
export function FormFieldTitle({ title, required, multi, isInput, style }: FormFieldTitleProps) {
  return (
    <Text style={[styles.title, style]}>
      {title}
      {multi && !isInput ? '(可多选)' : null}
      {required ? <RequiredStar /> : null}
    </Text>
  );
}

const styles = StyleSheet.create({
  title: {
    width: '85%',
    marginBottom: 5,
    fontSize: themeConstants.TEXT_FONT,
    lineHeight: 20,
    color: themeConstants.TEXT_COLOR,
  },
});
