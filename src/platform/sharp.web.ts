const DRAWN = /(?=\.(png|jpg)$)/;

/** The part of a picture's file name for the size that fits the screen. */
export const density = devicePixelRatio > 2 ? '@3x' : devicePixelRatio > 1 ? '@2x' : '';

const icons = new Map<string, string>();
/**
 * The source chosen for each picture. It must not change later, or the browser would load visible pictures
 * again.
 */
const chosen = new Map<string, string>();

/** Adds the icons, which are loaded together: a `data:` address for each picture's address. */
export function keepIcons(contents: Record<string, string>) {
  for (const [address, content] of Object.entries(contents)) icons.set(address, content);
}

/** Returns the source of one of the app's own pictures. The browser build only refers to the smallest size. */
export function sharp(address: string): string {
  const source = chosen.get(address) ?? icons.get(address) ?? address.replace(DRAWN, density);
  chosen.set(address, source);
  return source;
}
