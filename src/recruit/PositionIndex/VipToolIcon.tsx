/*
 * Draws a tool's picture with a badge at its upper left corner, and greys the picture unless the
 * stored profile marks the user as VIP. The badge stands outside the greyed wrapper and so keeps
 * its colour. Membership comes from the store, not from the parent, so the icon follows a changed
 * profile by itself.
 */
import { type ImageStyle, type StyleProp, StyleSheet, Text, View } from 'react-native';
import { screenWidth } from '../../shell/commonUtils/metrics';
import { useAppSelector } from '../../shell/store';
import { palette, themeConstants } from '../../theme';
import { Picture } from '../../ui/Picture';

interface VipToolIconProps {
  source: number;
  style?: StyleProp<ImageStyle>;
}

/** The icon of a tool for members with VIP. For all others it is grey. */
export function VipToolIcon({ source, style }: VipToolIconProps) {
  // Undefined while no profile is stored. That counts as no VIP, so the picture is grey until
  // then.
  const vip = useAppSelector(({ Profile }) => Profile.profile?.user?.is_vip);
  return (
    <View>
      <View style={!vip && styles.grey}>
        <Picture source={source} style={style} />
      </View>
      <View style={styles.badge}>
        <Text maxFontSizeMultiplier={1.3} style={styles.text}>
          VIP
        </Text>
      </View>
    </View>
  );
}

/**
 * The badge's offset grows with the screen: a width of 400 moves it 20 to the left.
 */
const styles = StyleSheet.create({
  grey: { filter: 'grayscale(1)' },
  badge: {
    position: 'absolute',
    top: -5,
    left: -0.05 * screenWidth,
    paddingHorizontal: 4,
    borderRadius: 3,
    backgroundColor: themeConstants.YELLOW_BACK_COLOR,
  },
  text: { fontSize: 8, lineHeight: 12, fontWeight: 'bold', color: palette.onGold },
});
