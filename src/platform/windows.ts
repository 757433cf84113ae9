import type { News } from './types';

/** A phone shows the app once. */
export const windows = {
  tell(_news: News): void {},
  /** Listens until the returned function is called. */
  hear: (_news: News, _listener: () => void) => () => {},
};
