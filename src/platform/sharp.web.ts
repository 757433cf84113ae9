const DRAWN = /(?=\.(png|jpg)$)/;
const suffix = devicePixelRatio > 2 ? '@3x' : devicePixelRatio > 1 ? '@2x' : '';

/** Every drawn picture lies there in three sizes, but the browser build names the smallest alone. */
export const sharp = (address: string) => address.replace(DRAWN, suffix);
