import type { RefObject } from 'react';
import type { FlatList } from 'react-native';

/** The phone's inverted list needs no help. */
export function useUpsideDown(_list: RefObject<FlatList | null>, _data: unknown): void {}
