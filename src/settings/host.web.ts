import type { Settings } from './index';

declare global {
  /** Written into the page by whoever serves it. */
  var kinmoraSettings: Partial<Settings> | undefined;
}

/** The development server has no service of its own: that one runs beside it. */
export const serviceHost = __DEV__ ? `http://${location.hostname}:8080` : location.origin;

export const overrides: Partial<Settings> = globalThis.kinmoraSettings ?? {};
