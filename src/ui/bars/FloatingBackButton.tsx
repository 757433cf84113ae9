import { StyleSheet, View } from 'react-native';
import white from '../../image/navigation_back.png';
import black from '../../image/navigation_back_black.png';
import { Picture } from '../Picture';
import { Touch } from '../Touch';

interface FloatingBackButtonProps {
  onPress?: () => void;
  black?: boolean;
  /** The page's colour. It fills a strip behind the arrow, so that the page's content isn't visible there. */
  ground?: string;
}

/** The back arrow of full-screen pages without a navigation bar. */
export function FloatingBackButton(props: FloatingBackButtonProps) {
  return (
    <>
      {props.ground ? <View style={[styles.strip, { backgroundColor: props.ground }]} /> : null}
      <Touch label="返回" style={styles.button} onPress={props.onPress}>
        <Picture source={props.black ? black : white} style={styles.arrow} />
      </Touch>
    </>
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
  strip: { position: 'absolute', top: 0, left: 0, right: 0, zIndex: 1, height: 41, pointerEvents: 'none' },
  arrow: { width: 22, height: 22 },
});
