import type { Ref } from 'react';

/**
 * The page's calls to the editor. On the phone the editor runs in a web view, so all arguments must survive as
 * JSON.
 */
export interface EditorHandle {
  setContent(html: string): void;
  /** Inserts them at the cursor. */
  insertPictures(addresses: string[]): void;
}

export interface EditorProps {
  ref?: Ref<EditorHandle>;
  placeholder: string;
  /** Called when the editor can take a stored article. */
  onReady: () => Promise<void>;
  /** Called with the HTML after each change. Empty if there is nothing to see in it. */
  onChange: (html: string) => Promise<void>;
  onPicture: () => Promise<void>;
}
