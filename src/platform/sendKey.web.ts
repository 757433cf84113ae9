import type { TextInputProps } from 'react-native';

/**
 * Enter sends the text, and Shift with Enter starts a new line. While a Chinese text is being composed, Enter
 * only confirms the characters.
 */
export const sendKey = (send: () => void): TextInputProps => ({
  onKeyPress(event) {
    const key = event.nativeEvent as unknown as KeyboardEvent;
    if (key.key !== 'Enter' || key.shiftKey || key.isComposing || key.keyCode === 229) return;
    event.preventDefault();
    send();
  },
});
