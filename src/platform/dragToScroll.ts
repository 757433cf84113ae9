/** Fingers draw by themselves. */
export function dragToScroll(_strip: object | null): void {}
