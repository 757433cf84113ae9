import type { Text } from 'react-native';

/** Changes a text without rendering it again. Returns false if only React can change it. */
export function writeText(view: Text | null, text: string): boolean {
  const content = (view as unknown as Element | null)?.firstChild;
  if (!content) return false;
  content.nodeValue = text;
  return true;
}
