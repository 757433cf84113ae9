/*
 * Stacks a title, an optional warning, a growing text field and an optional counter. The field
 * holds its own text: it starts with `defaultValue` and reports changes through `onChangeText`. A
 * parent that wants the counter stores that text and passes it back as `value`, which is used for
 * counting only.
 */
import { type StyleProp, StyleSheet, Text, type TextStyle, View } from 'react-native';
import { GrowingField } from '../../platform/GrowingField';
import { themeConstants } from '../../theme';
import { RequiredStar } from './RequiredStar';
import { WarningText } from './WarningText';

interface TextAreaCellProps {
  title: string;
  required?: boolean;
  placeholder?: string;
  /**
   * Limits the field and is also printed in the counter, so a cell with `value` needs it too.
   */
  maxLength?: number;
  inputStyle?: StyleProp<TextStyle>;
  warningText?: string | null;
  /**
   * Only the text at the beginning. To prefill a cell with a counter, pass the same text here and
   * as `value`, or the counter starts with a different length.
   */
  defaultValue?: string;
  /** The current text, for the counter. Without it there is no counter. */
  value?: string;
  onChangeText?: (text: string) => void;
}

/** A field for several lines below its title. It grows with the text. */
export function TextAreaCell(props: TextAreaCellProps) {
  const { title, value, maxLength } = props;
  // Compares with undefined instead of testing for truth, so an empty text still has a counter,
  // which shows 0. Without a counter the block draws the line at its bottom; with one, the counter
  // draws the line above itself.
  const counted = value !== undefined;
  return (
    <View style={[styles.block, !counted && styles.line]}>
      <Text style={styles.title}>
        {title}
        {props.required ? <RequiredStar /> : null}
      </Text>
      <WarningText warningText={props.warningText} warningStyle={styles.warning} />
      <GrowingField
        aria-label={title}
        aria-required={props.required}
        placeholder={props.placeholder}
        placeholderTextColor={themeConstants.DISABLE_COLOR}
        maxLength={maxLength}
        defaultValue={props.defaultValue}
        onChangeText={props.onChangeText}
        style={[styles.input, props.inputStyle]}
      />
      {counted ? (
        <Text style={styles.counter}>
          * 最多不能超过{maxLength}字符，您已经输入了
          <Text style={styles.count}>{value.length}</Text>字符
        </Text>
      ) : null}
    </View>
  );
}

const { DIVISION_BACK_COLOR, MAIN_COLOR, TEXT_COLOR } = themeConstants;

const styles = StyleSheet.create({
  block: { width: '100%' },
  line: { borderBottomWidth: 1, borderBottomColor: DIVISION_BACK_COLOR },
  title: { marginTop: 15, marginBottom: 10, fontSize: themeConstants.SUNTEXT_FONT, color: TEXT_COLOR },
  warning: { marginBottom: 6 },
  input: {
    minHeight: 91,
    marginBottom: 15,
    padding: 0,
    fontSize: 15,
    lineHeight: 24,
    textAlignVertical: 'top',
    color: TEXT_COLOR,
    outlineWidth: 0,
  },
  counter: {
    paddingTop: 6,
    borderTopWidth: 1,
    borderTopColor: DIVISION_BACK_COLOR,
    fontSize: themeConstants.MINITEXT_FONT,
    color: themeConstants.ASSIST_COLOR,
  },
  count: { color: MAIN_COLOR },
});
