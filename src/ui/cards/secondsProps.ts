/*
 * Types the props of a text that shows a number and exposes its element through `ref`.
 */
import type { Ref } from 'react';
import type { StyleProp, Text, TextStyle } from 'react-native';

export interface SecondsProps {
  ref: Ref<Text>;
  value: number;
  style: StyleProp<TextStyle>;
}
