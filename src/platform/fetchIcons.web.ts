import { density, keepIcons } from './sharp';

const { kinmoraIcons } = globalThis as { kinmoraIcons?: string };

/** Loads all icons in one file, so that none appears late or is missing after losing the connection. */
export async function fetchIcons(): Promise<void> {
  if (kinmoraIcons) keepIcons(await (await fetch(`${kinmoraIcons}${density}.json`)).json());
}
