/** Browsers don't let a page change this header. */
export const userAgent: Record<string, string> = {};
