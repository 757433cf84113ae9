import { readdirSync, readFileSync, statSync } from 'node:fs';
import { join } from 'node:path';
import { gzipSync } from 'node:zlib';
import type { Row } from './table';

/** The scripts that the page itself names, compressed. */
function startScripts(folder: string): number {
  const page = readFileSync(join(folder, 'index.html'), 'utf8');
  const scripts = [...page.matchAll(/<script[^>]+src="([^"]+\.js)"/g)].map((match) => match[1]!);
  return scripts.reduce((sum, script) => sum + gzipSync(readFileSync(join(folder, script))).length, 0) / 1024;
}

export function sizeOf(folder: string): number {
  return readdirSync(folder, { recursive: true, encoding: 'utf8' })
    .map((name) => statSync(join(folder, name)))
    .reduce((sum, file) => sum + (file.isFile() ? file.size : 0), 0);
}

export const sizes = ({ app, empty }: { app: string; empty: string }): Row[] => [
  {
    what: 'Scripts that the page loads at its start, gzip',
    value: startScripts(app),
    unit: 'KiB',
    empty: startScripts(empty),
    ratioLimit: 1.5,
  },
];
