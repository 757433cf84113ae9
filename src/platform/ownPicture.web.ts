/**
 * Returns the name and size of one of the app's own pictures, which the browser build imports as address and
 * size.
 */
export function ownPicture(source: unknown) {
  const { uri, width, height } = Object(source);
  if (!width || !height) return undefined;
  const [name = ''] = String(uri).split('/').at(-1)!.split(/[@.]/);
  return { name, width, height };
}
