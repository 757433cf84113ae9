import { StyleSheet } from 'react-native';
import cross from '../image/modal_close.png';
import { Picture } from './Picture';
import { Touch } from './Touch';

/** The cross in the upper right corner of a card. */
export const CloseButton = ({ onPress }: { onPress?: () => void }) => (
  <Touch label="关闭" style={styles.area} onPress={onPress}>
    <Picture source={cross} style={styles.cross} />
  </Touch>
);

const styles = StyleSheet.create({
  // The cross is 10 from the right and 8 from the top of the card. Its touch area is larger.
  area: { position: 'absolute', top: 0, right: 0, width: 44, height: 44, paddingTop: 8, paddingLeft: 12 },
  cross: { width: 22, height: 22 },
});
