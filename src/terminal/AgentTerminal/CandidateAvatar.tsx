/*
 * Shows a round picture and switches to a sign on the same ground when loading fails.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { Picture } from '../../ui/Picture';
import { look } from './look';

/** A person's picture, or a neutral sign if there is none or it can't be loaded. */
export function CandidateAvatar({ uri, size }: { uri: string | null; size: number }) {
  // Holds the address that failed rather than a flag, so a different `uri` is tried without any
  // reset.
  const [broken, setBroken] = useState<string | null>(null);
  const shape = { width: size, height: size, borderRadius: size / 2 };
  if (uri && uri !== broken)
    return <Picture source={{ uri }} style={[styles.ground, shape]} onError={() => setBroken(uri)} />;
  // The line is as high as the circle, which centres the sign vertically. A size of 54 gives a
  // font size of 22.68.
  return (
    <View style={[styles.ground, shape]}>
      <Text style={[styles.sign, { fontSize: size * 0.42, lineHeight: size }]}>人</Text>
    </View>
  );
}

const styles = StyleSheet.create({
  ground: { backgroundColor: look.LILAC },
  sign: { textAlign: 'center', color: look.ACCENT },
});
