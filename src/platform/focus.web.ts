import type { View } from 'react-native';

/** Removes the focus before a layer covers the screen. Returns a function that restores it. */
export function takeFocus(): () => void {
  const before = document.activeElement as HTMLElement | null;
  before?.blur();
  // Waits until the page below the layer can receive the focus again.
  return () => queueMicrotask(() => before?.focus({ preventScroll: true }));
}

/** Moves the focus of keyboard and screen reader to a layer that has just opened. */
export function focusOn(view: View | null): void {
  const element = view as unknown as HTMLElement | null;
  // A field in the layer may already have the focus.
  if (element && !element.contains(document.activeElement)) element.focus({ preventScroll: true });
}

/** Returns a function that gives the focus back to the element in the view that has it now. */
export function keepFocus(view: View | null): () => void {
  const element = view as unknown as HTMLElement | null;
  const before = document.activeElement as HTMLElement | null;
  return () => {
    if (element?.contains(before)) before?.focus({ preventScroll: true });
  };
}

/** Moves the focus to the field whose name is at the beginning of a message such as "项目名称不能为空". */
export function focusOnField(message: string): void {
  const names = ({ ariaLabel }: HTMLElement) => message.startsWith(ariaLabel?.split(' ')[0] || '?');
  // Buttons whose name contains a space are fields too: it consists of the title and the chosen value.
  const fields = document.querySelectorAll<HTMLElement>('input, textarea, button[aria-label*=" "]');
  const isVisible = (field: HTMLElement) =>
    field.getClientRects().length > 0 && getComputedStyle(field).visibility === 'visible';
  const reachable = Array.from(fields).filter((field) => !field.closest('[inert]') && isVisible(field));
  reachable.find(names)?.focus();
}
