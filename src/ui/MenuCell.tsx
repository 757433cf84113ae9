import { StyleSheet } from 'react-native';
import arrow from '../image/cell_acc.png';
import { themeConstants } from '../theme';
import type { PictureSource } from './pictureProps';
import { StaticCell } from './StaticCell';

interface MenuCellProps {
  icon?: PictureSource;
  title?: string;
  /** Text at the right end. */
  hint?: string;
  /** Shows the hint in the main colour. */
  highlighted?: boolean;
  /** Without it the row has no arrow. */
  onPress?: () => void;
}

/** A row of a menu or of the settings. */
export const MenuCell = ({ icon, title, hint, highlighted, onPress }: MenuCellProps) => (
  <StaticCell
    icon={icon}
    title={title}
    tail={hint}
    tailStyle={highlighted ? styles.highlighted : styles.hint}
    hasAccessory={!!onPress}
    accessoryIcon={arrow}
    hasBottomBorder
    staticCellStyle={styles.row}
    onPress={onPress}
  />
);

const styles = StyleSheet.create({
  row: { height: 50, paddingHorizontal: 15 },
  hint: { fontSize: themeConstants.SMALLTITLE_FONT },
  highlighted: { fontSize: themeConstants.SMALLTITLE_FONT, color: themeConstants.MAIN_COLOR },
});
