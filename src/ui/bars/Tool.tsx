import { StyleSheet } from 'react-native';
import { themeConstants } from '../../theme';
import { Button } from '../Button';
import { IconTitle } from '../IconTitle';

interface ToolProps {
  title: string;
  icon: number;
  /** Shows a loading indicator and ignores presses. */
  busy?: boolean;
  /** Leaves room for a longer title. */
  wide?: boolean;
  onPress: () => void;
}

/** A button of the bar at the bottom of a page: an icon above a title. */
export const Tool = ({ title, icon, busy, wide, onPress }: ToolProps) => (
  <Button
    label={title}
    loading={busy}
    indicatorColor={themeConstants.MAIN_COLOR}
    content={<IconTitle icon={icon} title={title} iconContainerStyle={wide ? styles.wide : styles.whole} />}
    buttonStyle={[styles.tool, wide && styles.wide]}
    onPress={onPress}
  />
);

const styles = StyleSheet.create({
  tool: { width: 50, height: 50, alignItems: 'center', justifyContent: 'center' },
  whole: { width: 50 },
  wide: { width: 100 },
});
