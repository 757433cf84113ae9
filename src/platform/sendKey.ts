import type { TextInputProps } from 'react-native';

/** On the phone the return key makes a new line. */
export const sendKey = (_send: () => void): TextInputProps => ({});
