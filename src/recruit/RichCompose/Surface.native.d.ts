import type { ReactNode } from 'react';
import type { EditorProps } from './editorProps';

/** On the phone this component runs only inside the web view, which loads the browser's version. */
export function Surface(props: EditorProps): ReactNode;
