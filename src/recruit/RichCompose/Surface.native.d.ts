import type { ReactNode } from 'react';
import type { EditorProps } from './editorProps';

/** Only ever drawn inside a web view, from the browser's file. */
export function Surface(props: EditorProps): ReactNode;
