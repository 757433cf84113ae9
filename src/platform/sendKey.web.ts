import type { TextInputProps } from 'react-native';

/** Enter sends; with Shift it makes a new line, and while Chinese is typed it only confirms the characters. */
export const sendKey = (send: () => void): TextInputProps => ({
  onKeyPress(event) {
    const key = event.nativeEvent as unknown as KeyboardEvent;
    if (key.key !== 'Enter' || key.shiftKey || key.isComposing || key.keyCode === 229) return;
    event.preventDefault();
    send();
  },
});
