import type { KeyboardEvent } from 'react';
import type { GestureResponderEvent, TextProps } from 'react-native';

/**
 * Returns the props that make a part of a text reachable by the Tab key, and pressable by Enter and the space
 * bar.
 */
export const pressKey = (onPress: (event: GestureResponderEvent) => void) =>
  ({
    tabIndex: 0,
    onKeyDown(event: KeyboardEvent) {
      if (event.key !== 'Enter' && event.key !== ' ') return;
      event.preventDefault();
      onPress(event as unknown as GestureResponderEvent);
    },
  }) as TextProps;
