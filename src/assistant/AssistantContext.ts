import { createContext, type RefObject, useContext } from 'react';
import type { TextInput } from 'react-native';
import type { AttachmentView } from '../shell/attachments/views';
import type { AssistantState } from './core';
import type { Composer } from './useComposer';

/** The data and actions that all parts of the assistant's pages share. */
export interface AssistantScene {
  state: AssistantState;
  /** Returns the text of this key. The service can replace the built-in texts. */
  t: (key: string, params?: Record<string, string | number>) => string;
  composer: Composer;
  /** The text field. */
  field: RefObject<TextInput | null>;
  /** The text size of the messages, as the member has set it. */
  bodyStyle: { fontSize: number; lineHeight: number };
  /** Whether a keyboard leaves little room. */
  cramped: boolean;
  openProfile: (userId?: number) => void;
  openAttachment: (attachment: AttachmentView) => void;
  openCircle: (circleId: number) => void;
  /** Closes the panel and opens the membership page. */
  upgrade: (entry?: 'quota' | 'circles') => void;
}

export const AssistantContext = createContext<AssistantScene | null>(null);

export function useAssistant(): AssistantScene {
  const scene = useContext(AssistantContext);
  if (!scene) throw new Error('Only inside the assistant');
  return scene;
}
