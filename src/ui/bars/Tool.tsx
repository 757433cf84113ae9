import { StyleSheet } from 'react-native';
import { themeConstants } from '../../theme';
import { Button } from '../Button';
import { IconTitle } from '../IconTitle';

interface ToolProps {
  title: string;
  icon: number;
  /** Its work is under way: it turns and takes no press. */
  busy?: boolean;
  /** The title is more than a word. */
  wide?: boolean;
  onPress: () => void;
}

/** One button of the bar at a page's foot: an icon above its title. */
export const Tool = ({ title, icon, busy, wide, onPress }: ToolProps) => (
  <Button
    label={title}
    loading={busy}
    indicatorColor={themeConstants.MAIN_COLOR}
    content={<IconTitle icon={icon} title={title} iconContainerStyle={wide && styles.wide} />}
    buttonStyle={[styles.tool, wide && styles.wide]}
    onPress={onPress}
  />
);

const styles = StyleSheet.create({
  tool: { width: 50, height: 50, alignItems: 'center', justifyContent: 'center' },
  wide: { width: 100 },
});
