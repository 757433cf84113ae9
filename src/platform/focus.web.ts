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

/** Remembers what has the focus inside the view; the returned function leads back to it. */
export function keepFocus(view: View | null): () => void {
  const element = view as unknown as HTMLElement | null;
  const before = document.activeElement as HTMLElement | null;
  return () => {
    if (element?.contains(before)) before?.focus({ preventScroll: true });
  };
}

/** Leads to the field whose name a message begins with, such as "项目名称不能为空". */
export function focusOnField(message: string): void {
  const names = ({ ariaLabel }: HTMLElement) => message.startsWith(ariaLabel?.split(' ')[0] || '?');
  // A button with a space in its name is a field too: its title and the chosen value.
  const fields = document.querySelectorAll<HTMLElement>('input, textarea, button[aria-label*=" "]');
  const reachable = Array.from(fields).filter(
    (field) => !field.closest('[inert]') && field.checkVisibility({ visibilityProperty: true }),
  );
  reachable.find(names)?.focus();
}
