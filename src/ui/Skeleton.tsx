import { StyleSheet, View } from 'react-native';
import { ownPicture } from '../platform/ownPicture';
import { screenHeight, screenWidth } from '../shell/commonUtils/metrics';
import { themeConstants } from '../theme';
import { Picture } from './Picture';
import type { PictureSource } from './pictureProps';

/** The still outline of a page that loads: as wide as the screen, never squeezed, cut off below. */
export function Skeleton({ source, top = 0 }: { source: PictureSource; top?: number }) {
  const own = ownPicture(source);
  const height = own ? (screenWidth * own.height) / own.width : screenHeight;
  return (
    <View role="progressbar" aria-label="加载中" style={[styles.container, { top }]}>
      <Picture source={source} label="" style={{ width: screenWidth, height }} />
    </View>
  );
}

const styles = StyleSheet.create({
  container: {
    position: 'absolute',
    left: 0,
    right: 0,
    bottom: 0,
    zIndex: 1,
    overflow: 'hidden',
    backgroundColor: themeConstants.WHITE_COLOR,
  },
});
