import type { TextInputProps } from 'react-native';

/** Props for a field of several lines that grows with its text. */
export const growingField: TextInputProps = { multiline: true };
