/** Names the browser's tab, and with it the steps behind its Back button, after the page in front. */
export function nameWindow(page?: string): void {
  document.title = page ? `${page} · Kinmora` : 'Kinmora';
}
