import { Keyboard } from 'react-native';

/** Makes room after something was sent. */
export const hideKeyboard = () => Keyboard.dismiss();

/** Calls back whenever the phone's keyboard comes or goes; the returned function ends it. */
export function watchKeyboard(onChange: (visible: boolean) => void): () => void {
  const shown = Keyboard.addListener('keyboardDidShow', () => onChange(true));
  const hidden = Keyboard.addListener('keyboardDidHide', () => onChange(false));
  return () => {
    shown.remove();
    hidden.remove();
  };
}
