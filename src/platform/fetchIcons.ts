/** A phone has them installed. */
export function fetchIcons(): void {}
