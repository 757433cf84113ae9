import type { ReactNode } from 'react';
import { createWatchers } from './watchers';

export interface AlertButton {
  text?: string;
  onPress?: () => void;
  style?: 'default' | 'cancel' | 'destructive';
}

export interface AlertOptions {
  /**
   * Whether Back, Escape or a tap next to the alert can close it. Otherwise only its buttons do, and Escape
   * presses "取消".
   */
  cancelable?: boolean;
  onDismiss?: () => void;
}

export interface ActionSheetOptions {
  title?: string;
  options: readonly string[];
  /**
   * The index of the entry that only closes the sheet. Closing the sheet in another way also returns this
   * index.
   */
  cancelButtonIndex?: number;
  destructiveButtonIndex?: number;
}

/** A part of the platform that covers the whole screen, such as a video player. */
export interface Overlay {
  label: string;
  /**
   * `page` slides in from the side and `sheet` from below. `hidden` is only rendered to capture it as an image.
   */
  as: 'page' | 'sheet' | 'hidden';
  draw: (close: () => void) => ReactNode;
  /** Called when it closes in any way. */
  onClosed?: () => void;
}

export type Dialog = { id: number; close: () => void } & (
  | { kind: 'alert'; title: string; message: string; buttons: AlertButton[]; options: AlertOptions }
  | { kind: 'overlay'; overlay: Overlay }
  | { kind: 'sheet'; sheet: ActionSheetOptions; pick: (index: number) => void }
);

let open: readonly Dialog[] = [];
let lastId = 0;
const watchers = createWatchers();

function change(next: readonly Dialog[]) {
  open = next;
  watchers.tell();
}

/** The open dialogs, the newest last. The app's `LayerHost` draws them. */
export const dialogs = { get: () => open, watch: watchers.watch };

function newDialog() {
  const id = ++lastId;
  return { id, close: () => change(open.filter((dialog) => dialog.id !== id)) };
}

/**
 * Shows a message with buttons. The arguments are those of React Native's `Alert.alert`. Returns a function
 * that closes it.
 */
export function alert(
  title: string | null | undefined,
  message?: string | null,
  buttons: AlertButton[] = [],
  options: AlertOptions = {},
): () => void {
  const dialog: Dialog = {
    ...newDialog(),
    kind: 'alert',
    title: title ?? '',
    message: message ?? '',
    buttons: buttons.length > 0 ? buttons : [{ text: '确定' }],
    options,
  };
  change([...open, dialog]);
  return dialog.close;
}

/** Asks a question before an action. Only its two buttons and Escape close it. */
export function confirm(
  question: string,
  action: string,
  onConfirm: () => void,
  { title = '', destructive = false } = {},
): void {
  alert(title, question, [
    { text: '取消', style: 'cancel' },
    { text: action, style: destructive ? 'destructive' : 'default', onPress: onConfirm },
  ]);
}

/** Shows a list of actions at the bottom of the screen, and calls back with the index of the chosen one. */
export function actionSheet(sheet: ActionSheetOptions, onPick: (index: number) => void): void {
  const dialog = newDialog();
  const pick = (index: number) => {
    dialog.close();
    onPick(index);
  };
  change([...open, { ...dialog, kind: 'sheet', sheet, pick }]);
}

/** Returns a function that closes the overlay. */
export function showOverlay(overlay: Overlay): () => void {
  const dialog = newDialog();
  const close = () => {
    if (!open.some(({ id }) => id === dialog.id)) return;
    dialog.close();
    overlay.onClosed?.();
  };
  change([...open, { ...dialog, close, kind: 'overlay', overlay }]);
  return close;
}
