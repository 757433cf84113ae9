/*
 * Shows a picture by trying the addresses from `picturesOf` in order. Each load error moves
 * `broken` to the next one; past the last, a text replaces the picture and a timer starts the
 * round again after a growing pause.
 */
import { useEffect, useState } from 'react';
import { StyleSheet, Text } from 'react-native';
import type { KMMessage } from '../../store/records/message';
import { palette } from '../../theme';
import { Picture } from '../../ui/Picture';
import { Touch } from '../../ui/Touch';
import { bubbleStyles } from './bubbleStyles';
import { picturesOf } from './picturesOf';

interface PictureBubbleProps {
  message: KMMessage;
  onPreviewImage?: (path: string, downloadStatus: number | undefined, messageId: string) => void;
}

/** Pauses before loading a picture again, because a new one may not be available yet. */
const PAUSES = [2000, 10_000, 60_000];

/** A picture message. A tap opens the large picture. */
export function PictureBubble({ message, onPreviewImage }: PictureBubbleProps) {
  const [broken, setBroken] = useState(0);
  const [tries, setTries] = useState(0);
  const ways = picturesOf(message);
  const picture = ways[broken];
  // With two ways, `broken` 2 leaves no picture, and `tries` 1 then waits 10 seconds. After three
  // automatic rounds PAUSES has no entry left, so just a tap tries again. A message without
  // addresses is never retried.
  const pause = picture || !ways.length ? undefined : PAUSES[tries];
  useEffect(() => {
    if (pause === undefined) return;
    const again = setTimeout(() => {
      setTries((count) => count + 1);
      setBroken(0);
    }, pause);
    // Also runs when a tap restarts the round, so the old timer can't reset it midway.
    return () => clearTimeout(again);
  }, [pause]);

  if (!picture) {
    return (
      <Touch style={bubbleStyles.bubble} onPress={ways.length ? () => setBroken(0) : undefined}>
        <Text style={bubbleStyles.text}>图片已损坏</Text>
      </Touch>
    );
  }
  return (
    <Touch
      label="查看图片"
      dim={0.9}
      onPress={() => onPreviewImage?.(picture.full, message.body.downloadStatus, message.messageId)}
    >
      <Picture
        source={{ uri: picture.small }}
        label=""
        style={styles.picture}
        onError={() => setBroken(broken + 1)}
      />
    </Touch>
  );
}

const styles = StyleSheet.create({
  picture: { width: 160, height: 160, borderRadius: 8, backgroundColor: palette.skeleton },
});
