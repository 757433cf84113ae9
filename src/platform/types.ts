/** A file on the device. */
export interface LocalFile {
  uri: string;
  name: string;
  /** In bytes. */
  size: number;
}

export interface PickedVideo {
  url: string;
  /** Address of the first picture. Missing if there is none. */
  image?: string;
  /** In seconds. */
  duration?: number;
  /** In megabytes. */
  fileSize: number;
}

export interface PictureWish {
  from: 'camera' | 'album';
  /** From 0 to 1. */
  quality?: number;
  /** Lets the member crop the picture. */
  allowsEditing?: boolean;
  multiple?: boolean;
}

/** The content of a member's invitation flyer. */
export interface FlyerRecord {
  title: string;
  /** The address in its QR code. */
  url: string;
  text: { top?: string; bottom?: string };
}

/** A system notification. */
export interface Note {
  title: string;
  content: string;
  /** Returned to the app when the member opens it. */
  extras: Record<string, string>;
}

export interface WebFrameProps {
  uri: string;
  /** The page's name for screen readers. */
  label?: string;
  /** Called with the address whenever the page starts to load one, including the first. */
  onAddress?: (address: string) => void;
  /** Called when the page has loaded. */
  onLoad?: () => void;
  /**
   * Called before a link is followed. Returns true if the app opens it itself, so that the page stays as it is.
   */
  takesOver?: (address: string) => boolean;
}

export const MEGABYTE = 1024 * 1024;

/**
 * What the app's windows tell each other: somebody has signed in or out, or the stored chats or the unread
 * counters have changed.
 */
export type News = 'member' | 'chats' | 'unread';

export interface CodeScannerProps {
  /** Called each time a code is recognised, even if it is the same one. */
  onCode: (text: string) => void;
  /** Called if there is no camera or the app may not use it. */
  onFailure: () => void;
}
