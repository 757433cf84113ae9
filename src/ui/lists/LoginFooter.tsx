import { StyleSheet } from 'react-native';
import invitation from '../../image/tabbar_home_loginBack.png';
import { screenWidth } from '../../shell/commonUtils/metrics';
import { ImageButton } from '../ImageButton';

/** Shown at the end of a guest's list, because only members can load further pages. A tap opens the sign-in. */
export const LoginFooter = ({ onPress }: { onPress: () => void }) => (
  <ImageButton image={invitation} imageStyle={styles.picture} buttonStyle={styles.button} onPress={onPress} />
);

const width = screenWidth - 30;
const styles = StyleSheet.create({
  // Leaves room for the floating buttons.
  button: { alignSelf: 'center', marginTop: 20, marginBottom: 50 },
  picture: { width, height: 0.29 * width },
});
