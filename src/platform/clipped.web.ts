/**
 * Cuts off what is outside a view that can contain buttons. With `hidden`, the browser would scroll the view to
 * the button that gets the focus, and nothing would scroll it back.
 */
export const clipped = { overflow: 'clip' as 'hidden' } as const;
