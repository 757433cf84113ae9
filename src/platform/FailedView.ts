import { type ComponentType, createContext } from 'react';

/**
 * The component shown instead of a page that couldn't be loaded, with a button to try again. The UI kit
 * provides it.
 */
export const FailedView = createContext<ComponentType<{ onRetry: () => void }>>(() => null);
