import { useState } from 'react';
import { useAssistant } from './AssistantContext';

/**
 * Whether a section beside the conversation is unfolded. An open keyboard folds it, so that the last messages stay
 * visible. Without the keyboard, the member's choice applies again.
 */
export function useFolding() {
  const { cramped } = useAssistant();
  const [choice, setChoice] = useState({ usual: true, cramped: false });
  const now = cramped ? 'cramped' : 'usual';
  return [choice[now], () => setChoice({ ...choice, [now]: !choice[now] })] as const;
}
