import type { RefObject } from 'react';
import type { View } from 'react-native';

/** Does nothing, because phones have no mouse wheel. */
export function useWheel(_view: RefObject<View | null>, _onTurn: (distance: number) => void): void {}
