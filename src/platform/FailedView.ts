import { type ComponentType, createContext } from 'react';

/** What stands in place of a page that could not be loaded, with an offer of another try. The kit draws it. */
export const FailedView = createContext<ComponentType<{ onRetry: () => void }>>(() => null);
