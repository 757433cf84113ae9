import { StyleSheet } from 'react-native';
import invitation from '../../image/tabbar_home_loginBack.png';
import { screenWidth } from '../../shell/commonUtils/metrics';
import { ImageButton } from '../ImageButton';

/** Ends a guest's list: the next page is for members. */
export const LoginFooter = ({ onPress }: { onPress: () => void }) => (
  <ImageButton image={invitation} imageStyle={styles.picture} buttonStyle={styles.button} onPress={onPress} />
);

const width = screenWidth - 30;
const styles = StyleSheet.create({
  // Ends above the floating buttons.
  button: { alignSelf: 'center', marginTop: 20, marginBottom: 50 },
  picture: { width, height: 0.29 * width },
});
