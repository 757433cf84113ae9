import { createContext, type RefObject, useContext } from 'react';
import type { TextInput } from 'react-native';
import type { AttachmentView } from '../shell/attachments/views';
import type { AssistantState } from './core';
import type { Composer } from './useComposer';

/** What every part of the assistant's pages needs. */
export interface AssistantScene {
  state: AssistantState;
  /** The text of this key, in the service's words where it has its own. */
  t: (key: string, params?: Record<string, string | number>) => string;
  composer: Composer;
  /** Where the member writes. */
  field: RefObject<TextInput | null>;
  /** How the messages are written. */
  bodyStyle: { fontSize: number; lineHeight: number };
  /** A keyboard leaves little room. */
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
