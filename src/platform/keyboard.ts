import { Keyboard } from 'react-native';

/** Closes the keyboard after sending, so that there is more room. */
export const hideKeyboard = () => Keyboard.dismiss();

/** Calls back when the keyboard opens or closes. Returns a function that ends this. */
export function watchKeyboard(onChange: (visible: boolean) => void): () => void {
  const shown = Keyboard.addListener('keyboardDidShow', () => onChange(true));
  const hidden = Keyboard.addListener('keyboardDidHide', () => onChange(false));
  return () => {
    shown.remove();
    hidden.remove();
  };
}
