import * as Clipboard from 'expo-clipboard';

export const clipboard = {
  /** Resolves with whether the text could be copied. */
  set: (text: string): Promise<boolean> => Clipboard.setStringAsync(text).catch(() => false),
  /** Resolves with the copied text. It is empty if there is none, or if the member doesn't allow reading it. */
  get: (): Promise<string> => Clipboard.getStringAsync().catch(() => ''),
};
