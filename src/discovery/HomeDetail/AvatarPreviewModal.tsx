/*
 * Shows one picture in a layer over a dark ground and keeps no state. The parent owns `visible`,
 * and both ways of closing end in the same `onPress`, which has to set it to false.
 */
import { StyleSheet } from 'react-native';
import noAvatar from '../../image/no_avatar.png';
import { screenWidth } from '../../shell/commonUtils';
import { FallbackImage } from '../../ui/FallbackImage';
import { Layer } from '../../ui/layers/Layer';
import { Touch } from '../../ui/Touch';

interface AvatarPreviewModalProps {
  visible: boolean;
  avatar?: string;
  /** Called for a tap anywhere and for the back key. */
  onPress: () => void;
}

/** A member's picture, as wide as the screen. */
export function AvatarPreviewModal({ visible, avatar, onPress }: AvatarPreviewModalProps) {
  // `FallbackImage` gets `noAvatar` as its alternative, since `avatar` may be missing. The ground
  // fills the layer, so a tap on the picture closes it too.
  return (
    <Layer visible={visible} label="头像" onRequestClose={onPress}>
      <Touch label="关闭" style={styles.ground} onPress={onPress}>
        <FallbackImage source={{ uri: avatar }} alt={noAvatar} style={styles.picture} />
      </Touch>
    </Layer>
  );
}

const styles = StyleSheet.create({
  ground: { flex: 1, justifyContent: 'center', backgroundColor: 'rgba(0, 0, 0, 0.8)' },
  picture: { width: screenWidth, height: screenWidth },
});
