import { chat } from './chat';
import { lists } from './lists';
import { partner } from './partner';
import { scroll } from './scroll';
import { sizes } from './size';
import { start } from './start';
import { print, type Row } from './table';

export interface Bench {
  /** The folders of the two built apps. */
  app: string;
  empty: string;
  browserPath: string;
}

const parts: Record<string, (bench: Bench) => Row[] | Promise<Row[]>> = {
  sizes,
  start,
  lists,
  scroll,
  partner,
  chat,
};

/** Runs all parts, or those named on the command line, and prints one table. */
export async function measure({ only, ...bench }: Bench & { only: string[] }) {
  const rows: Row[] = [];
  for (const [name, part] of Object.entries(parts)) {
    if (only.length && !only.includes(name)) continue;
    console.log(`Measuring ${name} …`);
    rows.push(...(await part(bench)));
  }
  print(rows);
}
