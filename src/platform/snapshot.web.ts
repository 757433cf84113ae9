import type { RefObject } from 'react';
import type { View } from 'react-native';
import { wantedCode } from './wantedCode';

/** Captures a view as an image and returns its local address. */
export async function snapshot(view: RefObject<View | null>): Promise<string> {
  const { default: html2canvas } = await wantedCode(import('html2canvas'));
  const canvas = await html2canvas(view.current as unknown as HTMLElement, { useCORS: true, logging: false });
  return canvas.toDataURL('image/png');
}
