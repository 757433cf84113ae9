/** Does nothing: people with a real keyboard want to continue typing, so the field must keep the focus. */
export const hideKeyboard = () => {};

/** While a phone's keyboard is open, the window is lower than this. */
const LOW = 520;

const isTyping = () => !!document.activeElement?.matches('input, textarea') && window.innerHeight < LOW;

/**
 * Calls back when a phone's keyboard opens or closes. Browsers have no event for that, but the window's height
 * changes.
 */
export function watchKeyboard(onChange: (visible: boolean) => void): () => void {
  const ending = new AbortController();
  const look = () => onChange(isTyping());
  window.addEventListener('resize', look, ending);
  document.addEventListener('focusin', look, ending);
  document.addEventListener('focusout', look, ending);
  return () => ending.abort();
}
