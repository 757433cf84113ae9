import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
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

/** A picture message; a tap shows the picture large. */
export function PictureBubble({ message, onPreviewImage }: PictureBubbleProps) {
  const [broken, setBroken] = useState(0);
  const picture = picturesOf(message)[broken];
  if (!picture) {
    return (
      <View style={bubbleStyles.bubble}>
        <Text style={bubbleStyles.text}>图片已损坏</Text>
      </View>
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
