const DRAWN = /(?=\.(png|jpg)$)/;

/** Which of its three sizes suits the screen; a part of the file's name. */
export const density = devicePixelRatio > 2 ? '@3x' : devicePixelRatio > 1 ? '@2x' : '';

const icons = new Map<string, string>();
/** A picture keeps its source, or the browser would load anew what is on the screen. */
const chosen = new Map<string, string>();

/** Takes over the small pictures: by address, each as a `data:` address. */
export function keepIcons(contents: Record<string, string>) {
  for (const [address, content] of Object.entries(contents)) icons.set(address, content);
}

/** The source of one of the app's own pictures. The browser build names the smallest of its sizes alone. */
export function sharp(address: string): string {
  const source = chosen.get(address) ?? icons.get(address) ?? address.replace(DRAWN, density);
  chosen.set(address, source);
  return source;
}
