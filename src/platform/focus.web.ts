import type { View } from 'react-native';

/** Ends typing before a layer covers the screen; the returned function gives the focus back. */
export function takeFocus(): () => void {
  const before = document.activeElement as HTMLElement | null;
  before?.blur();
  // Later, when the page below can be reached again.
  return () => queueMicrotask(() => before?.focus({ preventScroll: true }));
}

/** Leads keyboard and screen reader into a layer that has just opened. */
export function focusOn(view: View | null): void {
  const element = view as unknown as HTMLElement | null;
  // A field of the layer may have taken the focus itself.
  if (element && !element.contains(document.activeElement)) element.focus({ preventScroll: true });
}
