import { StyleSheet, View } from 'react-native';
import { ownPicture } from '../platform/ownPicture';
import { screenHeight, screenWidth } from '../shell/commonUtils/metrics';
import { themeConstants } from '../theme';
import { Picture } from './Picture';
import type { PictureSource } from './pictureProps';

interface SkeletonProps {
  source: PictureSource;
  top?: number;
  /** Leaves out the large picture at the top of a project's skeleton. */
  coverless?: boolean;
}

/** The height of the large picture and of the two sections below it, relative to the width of the screen. */
const COVER = 0.6;
const SECTIONS = 1.09;

/** The outline of a page, shown while it loads. As wide as the screen and cut off at the bottom. */
export function Skeleton({ source, top = 0, coverless }: SkeletonProps) {
  const own = ownPicture(source);
  const height = own ? (screenWidth * own.height) / own.width : screenHeight;
  const shape = { width: screenWidth, height };
  return (
    <View role="progressbar" aria-label="加载中" style={[styles.container, { top }]}>
      {coverless ? (
        <View style={styles.sections}>
          <Picture source={source} label="" style={[shape, styles.belowCover]} />
        </View>
      ) : (
        <Picture source={source} label="" style={shape} />
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  sections: { height: SECTIONS * screenWidth, overflow: 'hidden' },
  belowCover: { marginTop: -COVER * screenWidth },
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
