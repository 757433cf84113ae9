import { RESTART_MARK } from './restartMark';

/**
 * Lets the browser ask before a reload or closing the window if a longer text hasn't been sent. After sending,
 * the field is empty or no longer on the page.
 */
export function watchUnsentText(): () => void {
  const typed = new Set<HTMLTextAreaElement>();
  const notice = ({ target }: Event) => {
    if (target instanceof HTMLTextAreaElement) typed.add(target);
  };
  const ask = (event: BeforeUnloadEvent) => {
    // The app must be able to restart itself without a question.
    if (window.name === RESTART_MARK) return;
    if ([...typed].some((field) => field.isConnected && field.value.trim())) event.preventDefault();
  };
  document.addEventListener('input', notice);
  window.addEventListener('beforeunload', ask);
  return () => {
    document.removeEventListener('input', notice);
    window.removeEventListener('beforeunload', ask);
  };
}
