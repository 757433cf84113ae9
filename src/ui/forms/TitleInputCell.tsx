/*
 * Lays out a title and a value side by side and leaves the behaviour to `CellRow` and `CellValue`.
 * Both get the same cell props, so the row and its value agree on whether this is a selector and
 * on what a change calls.
 */
import type { ReactNode } from 'react';
import { type StyleProp, StyleSheet, Text, type TextStyle, View, type ViewStyle } from 'react-native';
import { themeConstants } from '../../theme';
import { type CellProps, CellRow, CellValue } from './CellValue';

interface TitleInputCellProps extends CellProps {
  /**
   * Placed after the value inside the underlined area, so the line runs below both.
   */
  rightElement?: ReactNode;
  titleStyle?: StyleProp<TextStyle>;
  inputStyle?: StyleProp<TextStyle>;
  /**
   * Styles the underlined area that contains the value and `rightElement`.
   */
  inputIconStyle?: StyleProp<ViewStyle>;
  containerStyle?: StyleProp<ViewStyle>;
}

/** The row of the sign-in and sign-up screens: a title of fixed width and an underlined value. */
export function TitleInputCell(props: TitleInputCellProps) {
  const { title, isSelector, selectorValue, config, onChange, ref } = props;
  // Leaves out `ref`, which goes to the value alone, and the style props, each of which belongs to
  // a different element.
  const cell = { title, isSelector, selectorValue, config, onChange };
  return (
    <CellRow {...cell} style={[styles.row, props.containerStyle]}>
      <Text style={[styles.title, props.titleStyle]}>{title}</Text>
      <View style={[styles.value, props.inputIconStyle]}>
        <CellValue {...cell} ref={ref} inputStyle={props.inputStyle} />
        {props.rightElement}
      </View>
    </CellRow>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', minHeight: 60 },
  title: {
    width: 60,
    fontSize: themeConstants.TEXT_FONT,
    lineHeight: 22,
    color: themeConstants.TEXT_COLOR,
  },
  value: {
    flex: 1,
    flexDirection: 'row',
    alignItems: 'center',
    minHeight: 60,
    // Balances the line below, so that title and value are aligned.
    paddingTop: 1,
    paddingHorizontal: 15,
    borderBottomWidth: 1,
    borderBottomColor: themeConstants.GRAY_BACK_COLOR,
  },
});
