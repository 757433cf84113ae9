/** What the native modules know of each other, and what a journey may look at. */
export interface Device {
  readonly window: { width: number; height: number; statusBar: number; navigationBar: number };
  /** Where the local service listens. */
  address: { host: string; port: number };
  /** Tells the app's script that something has happened. */
  emit(event: string, value?: unknown): void;
  /** Requests that wait for their answer. */
  waiting: Set<object>;
  /** Done when the app ends. */
  endings: Set<() => void>;
  /** Addresses and texts that the app has handed to other apps. */
  opened: string[];
  /** Files that the member has put into a folder of theirs or into the album. */
  saved: { name: string; type: string | null }[];
  /** What the member chooses next in the album, with the camera or among their files. */
  chosen: object[];
  clipboard: string;
  /** What the app has told the web page that is a part of it. */
  injected: string[];
  /** The tapped notification that starts the app. */
  startedBy: object | null;
  /** Errors and warnings. */
  faults: string[];
  /** The member has left the app with Back. */
  left: boolean;
}
