import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';

/** Plays a local or remote video with the browser's controls. */
export function VideoView({ uri }: { uri: string }) {
  const [failed, setFailed] = useState(false);
  if (failed) {
    return (
      <View style={styles.centre}>
        <Text style={styles.text}>视频暂时无法播放，请稍后再试</Text>
      </View>
    );
  }
  return (
    // biome-ignore lint/a11y/useMediaCaption: members' videos bring no captions
    <video src={uri} controls autoPlay playsInline onError={() => setFailed(true)} style={whole} />
  );
}

const whole = { width: '100%', height: '100%', objectFit: 'contain' } as const;

const styles = StyleSheet.create({
  centre: { flex: 1, alignItems: 'center', justifyContent: 'center' },
  text: { fontSize: 15, lineHeight: 22, color: '#fff' },
});
