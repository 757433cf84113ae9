/** A phone shows no name beside the app's own. */
export function nameWindow(_page?: string): void {}
