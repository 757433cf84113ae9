/*
 * Draws one row of a single-choice list: an optional icon and the title on the left, the mark of
 * the selection on the right. The row keeps no state, so a tap only calls `onPress`, and the mark
 * moves when the parent passes a new `selected`.
 */
import { type StyleProp, StyleSheet, Text, type TextStyle, View, type ViewStyle } from 'react-native';
import check from '../../image/circle_check_selected.png';
import { themeConstants } from '../../theme';
import { Picture } from '../Picture';
import { Touch } from '../Touch';

interface SelectorCellProps {
  title: string;
  titleStyle?: StyleProp<TextStyle>;
  leftIcon?: number;
  /**
   * True by default, so a list that wants no line below a row has to pass false.
   */
  hasBottomBorder?: boolean;
  selectorCellStyle?: StyleProp<ViewStyle>;
  selected?: boolean;
  onPress?: () => void;
  /** The icons of a selected and an unselected row. Without them only the selected row has a tick. */
  selectedAccIcon?: number;
  /**
   * Has an effect only together with `selectedAccIcon`.
   */
  accIcon?: number;
}

/** An option in a list of which one can be selected. */
export function SelectorCell(props: SelectorCellProps) {
  const { title, leftIcon, hasBottomBorder = true, selected = false, selectedAccIcon, accIcon } = props;
  // With `selectedAccIcon`, a selected row gets that icon and an unselected one gets `accIcon`.
  // Without it, a selected row gets the standard tick and an unselected one gets undefined, so no
  // picture is drawn. The same prop also decides the size below: 22 for custom icons, 20 for the
  // tick.
  const mark = selectedAccIcon ? (selected ? selectedAccIcon : accIcon) : selected ? check : undefined;
  return (
    <Touch
      role="radio"
      label={title}
      checked={selected}
      style={[styles.row, hasBottomBorder && styles.line, props.selectorCellStyle]}
      onPress={props.onPress}
    >
      <View style={styles.left}>
        {leftIcon ? <Picture source={leftIcon} style={styles.icon} /> : null}
        <Text style={[styles.title, props.titleStyle]}>{title}</Text>
      </View>
      {mark ? <Picture source={mark} style={selectedAccIcon ? styles.mark : styles.tick} /> : null}
    </Touch>
  );
}

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    width: '100%',
    minHeight: 50,
    paddingVertical: 8,
    gap: 15,
  },
  line: { borderBottomWidth: 1, borderBottomColor: themeConstants.DIVISION_BACK_COLOR },
  left: { flexDirection: 'row', alignItems: 'center', flexShrink: 1 },
  icon: { width: 25, height: 25, marginRight: 10 },
  title: { flexShrink: 1, fontSize: themeConstants.SUNTEXT_FONT, color: themeConstants.TEXT_COLOR },
  mark: { width: 22, height: 22 },
  tick: { width: 20, height: 20 },
});
