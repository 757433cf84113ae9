import type { RefObject } from 'react';
import type { FlatList } from 'react-native';

/** Does nothing, because React Native's inverted lists work properly on phones. */
export function useUpsideDown(_list: RefObject<FlatList | null>, _data: unknown): void {}
