import type { View } from 'react-native';

/** Removes the focus before a layer covers the screen. Returns a function that restores it. */
export function takeFocus(): () => void {
  const before = document.activeElement as HTMLElement | null;
  const next = neighbourOf(before);
  before?.blur();
  // Waits until the page below the layer can receive the focus again.
  return () => queueMicrotask(() => (isGone(before) ? next() : before)?.focus({ preventScroll: true }));
}

/** Passes the focus on to a neighbour if its element is being disabled or removed. */
export function passFocus(view: View | null): void {
  const element = view as unknown as HTMLElement | null;
  const next = neighbourOf(element);
  queueMicrotask(() => {
    if (isGone(element) && document.activeElement === document.body) next()?.focus({ preventScroll: true });
  });
}

const isGone = (element: HTMLElement | null) => !element?.isConnected || element.matches(':disabled');

/** Returns a function that finds the element nearest to this one that the keyboard can reach, on the same page. */
function neighbourOf(element: HTMLElement | null): () => HTMLElement | undefined {
  const around: HTMLElement[] = [];
  for (let near = element?.parentElement; near && !around.at(-1)?.matches(PAGE); near = near.parentElement)
    around.push(near);
  return () => {
    for (const near of around) {
      const others = near.isConnected ? Array.from(near.querySelectorAll<HTMLElement>(REACHABLE)) : [];
      const other = others.find((candidate) => !isGone(candidate) && isReachable(candidate));
      if (other) return other;
    }
  };
}

const PAGE = '[role="main"], [role="dialog"]';
const REACHABLE = 'input, textarea, button, a[href], [tabindex="0"]';

const isReachable = (element: HTMLElement) =>
  !element.closest('[inert]') &&
  element.getClientRects().length > 0 &&
  getComputedStyle(element).visibility === 'visible';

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
  const nameOf = ({ ariaLabel }: HTMLElement) => ariaLabel?.split(' ')[0] || '?';
  // The message can use another word for the same field: "合伙角色不能为空" belongs to "TA的角色".
  const end = message.split('不能为空')[0]!.slice(-2);
  // Buttons whose name contains a space are fields too: it consists of the title and the chosen value.
  const fields = document.querySelectorAll<HTMLElement>('input, textarea, button[aria-label*=" "]');
  const reachable = Array.from(fields).filter(isReachable);
  const field =
    reachable.find((one) => message.startsWith(nameOf(one))) ??
    reachable.find((one) => nameOf(one).endsWith(end));
  field?.focus();
}
