import { StyleSheet } from 'react-native';
import white from '../../image/navigation_back.png';
import black from '../../image/navigation_back_black.png';
import { Picture } from '../Picture';
import { Touch } from '../Touch';

/** The back arrow of full-screen pages that have no navigation bar. */
export function FloatingBackButton(props: { onPress?: () => void; black?: boolean }) {
  return (
    <Touch label="返回" style={styles.button} onPress={props.onPress}>
      <Picture source={props.black ? black : white} style={styles.arrow} />
    </Touch>
  );
}

const styles = StyleSheet.create({
  button: {
    position: 'absolute',
    left: 0,
    top: -4,
    zIndex: 1000,
    width: 60,
    height: 45,
    paddingLeft: 15,
    justifyContent: 'center',
  },
  arrow: { width: 22, height: 22 },
});
