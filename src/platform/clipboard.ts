import * as Clipboard from 'expo-clipboard';

export const clipboard = {
  /** Answers whether the text is on the clipboard now. */
  set: (text: string): Promise<boolean> => Clipboard.setStringAsync(text).catch(() => false),
  /** The text on the clipboard; empty when there is none or the member doesn't allow reading it. */
  get: (): Promise<string> => Clipboard.getStringAsync().catch(() => ''),
};
