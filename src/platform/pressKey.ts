import type { GestureResponderEvent, TextProps } from 'react-native';

/** Does nothing, because the phone's screen reader can press texts. */
export const pressKey = (_onPress: (event: GestureResponderEvent) => void): TextProps => ({});
