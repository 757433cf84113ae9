/*
 * Draws a track with a filled part whose width is the track's width times `progress`: 90 and 0.4
 * give 36.
 */
import { StyleSheet, View } from 'react-native';
import { themeConstants } from '../../theme';

/** Shows how much is done. `progress` runs from 0 to 1. */
export const ProfileProgressBar = ({ width, progress }: { width: number; progress: number }) => (
  <View style={[styles.track, { width }]}>
    <View style={[styles.fill, { width: width * progress }]} />
  </View>
);

/**
 * The track's hidden overflow also gives the fill its rounded ends.
 */
const styles = StyleSheet.create({
  track: { height: 5, borderRadius: 2.5, overflow: 'hidden', backgroundColor: '#ebebeb' },
  fill: { height: 5, backgroundColor: themeConstants.MAIN_COLOR },
});
