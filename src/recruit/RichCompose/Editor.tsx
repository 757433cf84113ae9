'use dom';

import type { EditorProps } from './editorProps';
import { Surface } from './Surface';

/** The editor of articles: part of the page in the browser, a web view on the phone. */
export default function Editor(props: EditorProps) {
  return <Surface {...props} />;
}
