import type { ComponentType } from 'react';
import type { RouteName } from '../shell/navigation';

export interface AssistantProps {
  /** The page under the assistant. */
  routeName: RouteName;
  routeKey: string;
  /** Opens the membership page. */
  onUpgrade: (entry?: 'quota') => void;
  /** Makes the pages of a member, which lie above the app; a step back from the first one calls `onClose`. */
  createProfile: (userId: number) => ComponentType<{ onClose: () => void }> & { goBack: () => boolean };
}

/** The assistant over the first page of a tab. `assistantRuntime` holds what it shows. */
export default function Assistant(_: AssistantProps) {
  return null;
}
