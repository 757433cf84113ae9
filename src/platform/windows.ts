import type { News } from './types';

/** Does nothing, because a phone has only one window of the app. */
export const windows = {
  tell(_news: News): void {},
  /** Adds a listener and returns a function that removes it. */
  hear: (_news: News, _listener: () => void) => () => {},
};
