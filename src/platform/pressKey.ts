import type { GestureResponderEvent, TextProps } from 'react-native';

/** The phone's screen reader presses texts by itself. */
export const pressKey = (_onPress: (event: GestureResponderEvent) => void): TextProps => ({});
