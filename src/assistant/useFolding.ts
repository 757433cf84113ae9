import { useState } from 'react';
import { useAssistant } from './AssistantContext';

/**
 * Whether a part beside the conversation is unfolded. With a keyboard on the screen it folds, so that the last
 * messages stay in sight; afterwards it is as the member left it.
 */
export function useFolding() {
  const { cramped } = useAssistant();
  const [choice, setChoice] = useState({ usual: true, cramped: false });
  const now = cramped ? 'cramped' : 'usual';
  return [choice[now], () => setChoice({ ...choice, [now]: !choice[now] })] as const;
}
