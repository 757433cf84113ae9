/** Sets the title of the browser's tab, which also appears in the list of its Back button. */
export function nameWindow(page?: string): void {
  document.title = page ? `${page} · Kinmora` : 'Kinmora';
}
