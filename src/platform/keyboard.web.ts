/** Does nothing: with a real keyboard the focus must stay in the field, so that one can go on typing. */
export const hideKeyboard = () => {};

/** A phone's window is lower than this while its keyboard is open. */
const LOW = 520;

const isTyping = () => !!document.activeElement?.matches('input, textarea') && window.innerHeight < LOW;

/** Calls back whenever the phone's keyboard comes or goes. Browsers don't say so, but the window becomes lower. */
export function watchKeyboard(onChange: (visible: boolean) => void): () => void {
  const ending = new AbortController();
  const look = () => onChange(isTyping());
  window.addEventListener('resize', look, ending);
  document.addEventListener('focusin', look, ending);
  document.addEventListener('focusout', look, ending);
  return () => ending.abort();
}
