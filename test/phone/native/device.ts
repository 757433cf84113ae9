/** The state of the simulated phone, which its native modules share and tests can read. */
export interface Device {
  readonly window: { width: number; height: number; statusBar: number; navigationBar: number };
  /** The address of the local service. */
  address: { host: string; port: number };
  /** Sends an event to the app's JavaScript. */
  emit(event: string, value?: unknown): void;
  /** Whether another app runs this one, such as Expo Go. Expo's own way to restart may then do nothing. */
  hosted: boolean;
  /** Called when the app restarts itself. */
  reload(): void;
  /** Requests that wait for their answer. */
  waiting: Set<object>;
  /** Functions to call when the app ends. */
  endings: Set<() => void>;
  /** Addresses and texts that the app has passed to other apps. */
  opened: string[];
  /** The names of the files that were saved to the album or a folder. */
  saved: string[];
  /** What the next picker returns. */
  chosen: object[];
  clipboard: string;
  /** The colour of clock and battery: `light-content` or `dark-content`. */
  clock: string;
  /** Scripts that the app has run in its web view. */
  injected: string[];
  /** The notification whose tap starts the app. */
  startedBy: object | null;
  /** The address with which another app starts this one. */
  startedWith: string | null;
  /** Errors and warnings from the console. */
  faults: string[];
  /** Whether the member has left the app with Back. */
  left: boolean;
}
