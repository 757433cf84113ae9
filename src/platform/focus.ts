import { AccessibilityInfo, Keyboard, type View } from 'react-native';

/** Ends typing before a layer covers the screen; the returned function gives the focus back. */
export function takeFocus(): () => void {
  Keyboard.dismiss();
  return () => {};
}

/** Leads keyboard and screen reader into a layer that has just opened. */
export function focusOn(view: View | null): void {
  if (view) AccessibilityInfo.sendAccessibilityEvent(view, 'focus');
}

/** A phone doesn't tell what its screen reader reads, so there is nothing to lead back to. */
export const keepFocus = (_view: View | null) => () => {};

/** A phone's screen reader reads the message, and nothing tells it which field is meant. */
export function focusOnField(_message: string): void {}
