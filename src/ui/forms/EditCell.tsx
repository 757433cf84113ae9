/*
 * Builds a row from two parts that share the same `cell` props: `CellRow` decides whether the
 * whole row can be tapped, and `CellValue` shows the chosen value or a text field. Text and taps
 * both go to the parent through `onChange`, and the parent supplies the value to show.
 */
import type { ReactNode } from 'react';
import { type StyleProp, StyleSheet, Text, type TextStyle, View, type ViewStyle } from 'react-native';
import { themeConstants } from '../../theme';
import { type CellProps, CellRow, CellValue } from './CellValue';
import { RequiredStar } from './RequiredStar';
import { WarningText } from './WarningText';

interface EditCellProps extends CellProps {
  /**
   * Stands to the right of the value, for example an arrow, unless `rightElementMode` is set.
   */
  rightElement?: ReactNode;
  /** Shows `rightElement` instead of the value. */
  rightElementMode?: boolean;
  /** Shown instead of the title. */
  leftElement?: ReactNode;
  warningText?: string | null;
  editCellStyle?: StyleProp<ViewStyle>;
  /**
   * Styles the box around the value and `rightElement`, not an icon.
   */
  inputIconStyle?: StyleProp<ViewStyle>;
  inputStyle?: StyleProp<TextStyle>;
  titleStyle?: StyleProp<TextStyle>;
  selectorTextStyle?: StyleProp<TextStyle>;
}

/** The row of most edit screens, with a title on the left and its value on the right. */
export function EditCell(props: EditCellProps) {
  const { title, isSelector, selectorValue, config, onChange, ref, rightElementMode, warningText } = props;
  // With `rightElementMode` the row is no selector, even if `isSelector` is set. Otherwise the row
  // would be one large button around the caller's element.
  const cell = { title, isSelector: isSelector && !rightElementMode, selectorValue, config, onChange };
  // `leftElement` replaces the title's text but not the star, and `title` still serves as the
  // spoken label. The caller's styles come last in each list, so they can override the right
  // alignment, for example.
  return (
    <CellRow {...cell} style={[styles.row, warningText ? styles.warned : undefined, props.editCellStyle]}>
      {props.leftElement}
      <Text style={[styles.title, props.titleStyle]}>
        {props.leftElement ? null : title}
        {props.required ? <RequiredStar /> : null}
      </Text>
      <View style={[styles.value, props.inputIconStyle]}>
        {rightElementMode ? null : (
          <CellValue
            {...cell}
            ref={ref}
            required={props.required}
            inputStyle={[styles.right, props.inputStyle]}
            selectorTextStyle={[styles.right, props.selectorTextStyle]}
          />
        )}
        {props.rightElement}
      </View>
      <WarningText warningText={warningText} warningStyle={styles.warning} />
    </CellRow>
  );
}

/**
 * The warning is placed absolutely and takes no room itself, so `warned` adds 20 below the row's
 * content for it.
 */
const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    width: '100%',
    minHeight: 56,
    borderBottomWidth: 1,
    borderBottomColor: themeConstants.GRAY_BACK_COLOR,
  },
  warned: { paddingBottom: 20 },
  title: {
    flexShrink: 1,
    paddingVertical: 8,
    fontSize: themeConstants.TEXT_FONT,
    color: themeConstants.TEXT_COLOR,
  },
  value: {
    flex: 1,
    // A long title shrinks to leave room for the value.
    minWidth: '35%',
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'flex-end',
    height: 56,
    marginLeft: 15,
  },
  right: { textAlign: 'right' },
  warning: { position: 'absolute', left: 0, right: 0, bottom: 12 },
});
