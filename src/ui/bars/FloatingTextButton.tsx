import { StyleSheet, type ViewStyle } from 'react-native';
import { RoundButton } from '../RoundButton';

interface FloatingTextButtonProps {
  title: string;
  onPress?: () => void;
  unreadCount?: number | string;
}

/** A round button above the lower right corner of a list. */
export function FloatingTextButton(props: FloatingTextButtonProps) {
  return <RoundButton {...props} largestScale={1.2} buttonStyle={styles.button} titleStyle={styles.title} />;
}

/** The place and shape of the buttons above a list. */
export const floating = {
  position: 'absolute',
  right: 15,
  bottom: 90,
  zIndex: 10,
  width: 50,
  height: 50,
  borderRadius: 25,
  // The white ring separates the button from the text below it.
  boxShadow: '0 0 0 3px #ffffff, 0 4px 14px rgba(27, 42, 80, 0.2)',
} satisfies ViewStyle;

const styles = StyleSheet.create({
  button: { ...floating, backgroundColor: '#1b7efa' },
  title: { width: 50, lineHeight: 50, fontSize: 15, textAlign: 'center' },
});
