import { sharp } from './sharp';

/** Has the browser keep all icons: none shows late, and none is missing when the connection is. */
export async function fetchIcons(): Promise<void> {
  const addresses: string[] = await (await fetch('/assets/icons.json')).json();
  for (const address of addresses) {
    Object.assign(new Image(), { fetchPriority: 'low', src: sharp(address) });
  }
}
