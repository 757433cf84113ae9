/** Does nothing, because phones don't show a title for the page. */
export function nameWindow(_page?: string): void {}
