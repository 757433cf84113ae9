import type { Ref } from 'react';
import { TextInput, type TextInputProps } from 'react-native';

/** A field of several lines that grows with its text. */
export const GrowingField = (props: TextInputProps & { ref?: Ref<TextInput> }) => (
  <TextInput multiline {...props} />
);
