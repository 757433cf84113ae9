import { StyleSheet } from 'react-native';
import remove from '../image/picture_remove.png';
import { Picture } from './Picture';
import { Touch } from './Touch';

/** The cross on the upper right corner of a picture. Its touch area covers part of the picture. */
export function RemoveButton({ label, onPress }: { label: string; onPress?: () => void }) {
  return (
    <Touch label={label} style={styles.area} onPress={onPress}>
      <Picture source={remove} />
    </Touch>
  );
}

const styles = StyleSheet.create({
  area: {
    position: 'absolute',
    top: -5,
    right: -5,
    width: 44,
    height: 44,
    alignItems: 'flex-end',
    padding: 5.5,
  },
});
