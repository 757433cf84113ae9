/** Returns the value, limited to this range. */
export const between = (value: number, least: number, most: number) => Math.max(least, Math.min(most, value));
