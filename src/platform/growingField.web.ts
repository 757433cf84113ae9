import type { TextInputProps } from 'react-native';

/** Props for a field of several lines that grows with its text. Without `rows`, browsers would start with two. */
export const growingField: TextInputProps = { multiline: true, rows: 1 };
