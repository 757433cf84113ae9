/** The state of the simulated phone, which its native modules share and tests can read. */
export interface Device {
  readonly window: { width: number; height: number; statusBar: number; navigationBar: number };
  /** The address of the local service. */
  address: { host: string; port: number };
  /** Sends an event to the app's JavaScript. */
  emit(event: string, value?: unknown): void;
  /** The requests that are still running. */
  waiting: Set<object>;
  /** Functions to call when the app ends. */
  endings: Set<() => void>;
  /** Addresses and texts that the app has passed to other apps. */
  opened: string[];
  /** Files that the app has saved to the album or to a folder of the member's. */
  saved: { name: string; type: string | null }[];
  /** What the member will choose next from the album, the camera or the files. */
  chosen: object[];
  clipboard: string;
  /** Scripts that the app has run in its web view. */
  injected: string[];
  /** The notification whose tap starts the app. */
  startedBy: object | null;
  /** Errors and warnings from the console. */
  faults: string[];
  /** Whether the member has left the app with Back. */
  left: boolean;
}
