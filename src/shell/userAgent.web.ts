/** A page may not change the browser's own header. */
export const userAgent: Record<string, string> = {};
