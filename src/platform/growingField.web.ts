import type { TextInputProps } from 'react-native';

/** Props for a text field that grows with its lines. Browsers would start with two. */
export const growingField: TextInputProps = { rows: 1 };
