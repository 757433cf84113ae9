/** A file on the device. */
export interface LocalFile {
  uri: string;
  name: string;
  /** In bytes. */
  size: number;
}

export interface PickedVideo {
  url: string;
  /** Address of its first picture; absent when there is none to be had. */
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

/** What a member's invitation flyer says. */
export interface FlyerRecord {
  title: string;
  /** Where the code on it leads. */
  url: string;
  text: { top?: string; bottom?: string };
}

/** A notification of the system. */
export interface Note {
  title: string;
  content: string;
  /** Handed back when the member opens it. */
  extras: Record<string, string>;
}

export interface WebFrameProps {
  uri: string;
  /** What a screen reader calls the page. */
  label?: string;
  /** Called with each address that the page starts to load, the first one included. */
  onAddress?: (address: string) => void;
  /** The page has come. */
  onLoad?: () => void;
  /** Asked before a link is followed; true = the app goes there itself, and the page stays. */
  takesOver?: (address: string) => boolean;
}

export const MEGABYTE = 1024 * 1024;

/** What the app's windows tell each other: somebody has signed in or out; the stored chats or what is unread have changed. */
export type News = 'member' | 'chats' | 'unread';

export interface CodeScannerProps {
  /** Called for each reading, also of the same code. */
  onCode: (text: string) => void;
  /** There is no camera, or it may not be used. */
  onFailure: () => void;
}
