/** Cuts off what is outside a view that can contain buttons. */
export const clipped = { overflow: 'hidden' } as const;
