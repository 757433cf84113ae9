/*
 * Draws a search field and, under it, a gradient strip with one button for each entry of `icons`.
 * Nothing is kept here: the parent supplies the entries with their handlers, and a press runs the
 * handler whether or not the entry is marked `vip`. A check of membership therefore has to sit in
 * the handler itself. The mark changes just the icon and the label.
 */
import { LinearGradient } from 'expo-linear-gradient';
import { StyleSheet, Text, View } from 'react-native';
import { Picture } from '../../ui/Picture';
import { SearchBox } from '../../ui/SearchBox';
import { Touch } from '../../ui/Touch';
import { VipToolIcon } from './VipToolIcon';

interface Tool {
  /**
   * Also the React key of the button, so two tools in one header must not share a title.
   */
  title: string;
  icon: number;
  /** The tool is only for members with VIP. */
  vip?: boolean;
  onPress: () => void;
}

interface PositionToolsHeaderProps {
  /**
   * Each takes 25% of the strip, so four fill it. A fifth would be cut off, as the row neither
   * wraps nor scrolls.
   */
  icons: readonly Tool[];
  searchInstruction: string;
  onSearch: () => void;
}

/** The search field, and below it the tools for the member's own opportunities. */
export function PositionToolsHeader({ icons, searchInstruction, onSearch }: PositionToolsHeaderProps) {
  return (
    <View style={styles.header}>
      <SearchBox placeholder={searchInstruction} searchStyle={styles.search} onSearch={onSearch} />
      <LinearGradient
        colors={['#2c2c30', '#4b4b52', '#37373c']}
        locations={[0, 0.55, 1]}
        start={{ x: 0, y: 0 }}
        end={{ x: 1, y: 1 }}
        style={styles.tile}
      >
        {icons.map(({ title, icon, vip, onPress }) => {
          // Both components accept `source` and `style`, which lets one element below serve either
          // kind.
          const Icon = vip ? VipToolIcon : Picture;
          return (
            <Touch
              key={title}
              label={vip ? `VIP ${title}` : title}
              dim={0.7}
              style={styles.tool}
              onPress={onPress}
            >
              <Icon source={icon} style={styles.icon} />
              <Text numberOfLines={1} maxFontSizeMultiplier={1.3} style={styles.title}>
                {title}
              </Text>
            </Touch>
          );
        })}
      </LinearGradient>
    </View>
  );
}

const styles = StyleSheet.create({
  header: { paddingHorizontal: 15, paddingTop: 10 },
  search: { width: '100%' },
  tile: { height: 84, marginTop: 10, flexDirection: 'row', borderRadius: 10, overflow: 'hidden' },
  tool: { width: '25%', alignItems: 'center', justifyContent: 'center', gap: 5 },
  icon: { width: 30, height: 30 },
  title: { fontSize: 13, lineHeight: 18, color: '#f1dcc0' },
});
