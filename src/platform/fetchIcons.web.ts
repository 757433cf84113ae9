import { density, keepIcons } from './sharp';

const { kinmoraIcons } = globalThis as { kinmoraIcons?: string };

/** Fetches all icons in one file: none shows late, and none is missing when the connection is. */
export async function fetchIcons(): Promise<void> {
  if (kinmoraIcons) keepIcons(await (await fetch(`${kinmoraIcons}${density}.json`)).json());
}
