import type { TextInputProps } from 'react-native';

/** For a field of several lines that grows with its text: a browser's would begin with two. */
export const growingField: TextInputProps = { rows: 1 };
