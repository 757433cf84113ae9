import type { TextInputProps } from 'react-native';

/** For a field of several lines that grows with its text. On Android it does so by itself: `rows` would be the most. */
export const growingField: TextInputProps = {};
