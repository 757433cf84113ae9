import type { Text } from 'react-native';

/** Changes a text without rendering it again. Returns false if only React can change it. */
export const writeText = (_view: Text | null, _text: string): boolean => false;
