import type { ReactNode } from 'react';
import { createWatchers } from './watchers';

export interface AlertButton {
  text?: string;
  onPress?: () => void;
  style?: 'default' | 'cancel' | 'destructive';
}

export interface AlertOptions {
  /** Back, Escape and a tap beside the alert close it; otherwise only its buttons do, and Escape presses "取消". */
  cancelable?: boolean;
  onDismiss?: () => void;
}

export interface ActionSheetOptions {
  title?: string;
  options: readonly string[];
  /** The entry that closes the sheet without doing anything; closing it otherwise answers this one too. */
  cancelButtonIndex?: number;
  destructiveButtonIndex?: number;
}

/** Something of the platform's own, such as a player, over the whole screen. */
export interface Overlay {
  label: string;
  /** `page` slides in, `sheet` rises from the lower edge, `hidden` is only there to be photographed. */
  as: 'page' | 'sheet' | 'hidden';
  draw: (close: () => void) => ReactNode;
  /** Called on every way out. */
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

/** The dialogs that are open, the newest last. The app's layer host draws them. */
export const dialogs = { get: () => open, watch: watchers.watch };

function newDialog() {
  const id = ++lastId;
  return { id, close: () => change(open.filter((dialog) => dialog.id !== id)) };
}

/** A message with buttons; the arguments are those of React Native's `Alert.alert`. Returns what closes it. */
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

/** Covers the screen with a few words while something short is done; returns what ends that. */
export function showWaiting(message: string): () => void {
  const dialog: Dialog = { ...newDialog(), kind: 'alert', title: '', message, buttons: [], options: {} };
  change([...open, dialog]);
  return dialog.close;
}

/** Asks before something is done; only its two buttons and Escape close the question. */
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

/** A list of actions at the bottom of the screen; answers the index of the chosen entry. */
export function actionSheet(sheet: ActionSheetOptions, onPick: (index: number) => void): void {
  const dialog = newDialog();
  const pick = (index: number) => {
    dialog.close();
    onPick(index);
  };
  change([...open, { ...dialog, kind: 'sheet', sheet, pick }]);
}

/** Answers the function that closes it. */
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
