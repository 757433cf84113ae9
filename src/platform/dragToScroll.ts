/** Touch scrolling needs no help. */
export function dragToScroll(_strip: object | null): (() => void) | undefined {
  return undefined;
}
