import type { Settings } from './index';

declare global {
  /** The server that sends the HTML page writes this into it. */
  var kinmoraSettings: Partial<Settings> | undefined;
}

/** In development the local service runs next to the development server, on a port of its own. */
export const serviceHost = __DEV__ ? `http://${location.hostname}:8080` : location.origin;

export const overrides: Partial<Settings> = globalThis.kinmoraSettings ?? {};
