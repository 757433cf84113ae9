import { StyleSheet } from 'react-native';
import arrow from '../../image/navigation_back.png';
import { ImageButton } from '../../ui/ImageButton';

/** The back arrow of the membership centre, white for its dark background. */
export const BackArrow = ({ label = '返回', onPress }: { label?: string; onPress: () => void }) => (
  <ImageButton
    image={arrow}
    label={label}
    imageStyle={styles.arrow}
    buttonStyle={styles.button}
    onPress={onPress}
  />
);

const styles = StyleSheet.create({
  button: { width: 100, height: 44, paddingLeft: 15, justifyContent: 'center' },
  arrow: { width: 22, height: 22 },
});
