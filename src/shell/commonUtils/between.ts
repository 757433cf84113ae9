/** The value, or the bound that it has crossed. */
export const between = (value: number, least: number, most: number) => Math.max(least, Math.min(most, value));
