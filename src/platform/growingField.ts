import type { TextInputProps } from 'react-native';

/** Props for a text field that grows with its lines. Android does that by itself, and `rows` would limit it. */
export const growingField: TextInputProps = {};
