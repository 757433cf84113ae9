/**
 * Sets the title of the browser's tab, which also appears in the list of its Back button. In a desktop window
 * it belongs to the page around the app.
 */
export function nameWindow(page?: string): void {
  (window.frameElement?.ownerDocument ?? document).title = page ? `${page} · Kinmora` : 'Kinmora';
}
