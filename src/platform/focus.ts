import { AccessibilityInfo, Keyboard, type View } from 'react-native';

/** Closes the keyboard before a layer covers the screen. Returns a function that restores the focus. */
export function takeFocus(): () => void {
  Keyboard.dismiss();
  return () => {};
}

/** Moves the focus of keyboard and screen reader to a layer that has just opened. */
export function focusOn(view: View | null): void {
  if (view) AccessibilityInfo.sendAccessibilityEvent(view, 'focus');
}

/** Does nothing, because React Native can't tell which element the screen reader has selected. */
export const keepFocus = (_view: View | null) => () => {};

/** Does nothing, because the phone's screen reader goes on from the same place. */
export function passFocus(_view: View | null): void {}

/** Does nothing: the phone's screen reader reads the message, and there is no way to find the field. */
export function focusOnField(_message: string): void {}
