import type { Ref } from 'react';

/** What the page asks of the editor. On the phone both sides are parted by a web view: all of it travels as JSON. */
export interface EditorHandle {
  setContent(html: string): void;
  /** At the cursor. */
  insertPictures(addresses: string[]): void;
}

export interface EditorProps {
  ref?: Ref<EditorHandle>;
  placeholder: string;
  /** Can take a stored article. */
  onReady: () => Promise<void>;
  /** The article after a change, as it can be sent; empty when it says nothing. */
  onChange: (html: string) => Promise<void>;
  onPicture: () => Promise<void>;
}
