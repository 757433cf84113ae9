import { useVideoPlayer, VideoView as View } from 'expo-video';
import { StyleSheet } from 'react-native';

/** Plays a local or remote video with the system's controls. */
export function VideoView({ uri }: { uri: string }) {
  const player = useVideoPlayer(uri, (ready) => ready.play());
  return <View player={player} style={StyleSheet.absoluteFill} contentFit="contain" nativeControls />;
}
