import type { TextInputProps } from 'react-native';

/** Does nothing, because the return key on a phone starts a new line. */
export const sendKey = (_send: () => void): TextInputProps => ({});
