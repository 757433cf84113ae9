import type { RefObject } from 'react';
import type { View } from 'react-native';

/** Captures a view as an image and returns its local address. */
export async function snapshot(view: RefObject<View | null>): Promise<string> {
  const { captureRef } = await import('react-native-view-shot');
  return captureRef(view, { format: 'png', quality: 0.8, result: 'tmpfile' });
}
