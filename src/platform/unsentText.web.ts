import { RESTART_MARK } from './restartMark';

/**
 * Has the browser ask before a reload or the closed window takes a longer text that was typed and not sent. When a
 * text is sent, its field is emptied or leaves the page.
 */
export function watchUnsentText(): () => void {
  const typed = new Set<HTMLTextAreaElement>();
  const notice = ({ target }: Event) => {
    if (target instanceof HTMLTextAreaElement) typed.add(target);
  };
  const ask = (event: BeforeUnloadEvent) => {
    // Without its own restart the app couldn't go on.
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
