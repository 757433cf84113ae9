/** One measured figure. */
export interface Row {
  what: string;
  value: number;
  unit: 'ms' | 'KiB' | 'MiB' | 'fps' | 'rows' | '%';
  /** The same figure of the empty app, where there is one. */
  empty?: number;
  /** The most allowed; for frames a second the least. */
  limit?: number;
  /** The most allowed, as a multiple of the empty app's figure. */
  ratioLimit?: number;
}

export function median(values: number[]): number {
  const sorted = [...values].sort((a, b) => a - b);
  const middle = Math.floor(sorted.length / 2);
  return sorted.length % 2 ? sorted[middle]! : (sorted[middle - 1]! + sorted[middle]!) / 2;
}

/** The median of several rounds, in milliseconds. */
export async function timed(rounds: number, work: () => unknown): Promise<number> {
  const times: number[] = [];
  for (let round = 0; round < rounds; round++) {
    const start = performance.now();
    await work();
    times.push(performance.now() - start);
  }
  return median(times);
}

const digits = (value: number) =>
  value >= 100 ? value.toFixed(0) : value >= 10 ? value.toFixed(1) : value.toFixed(2);

function verdict({ value, unit, empty, limit, ratioLimit }: Row): string {
  if (limit === undefined && ratioLimit === undefined) return '';
  const most = limit ?? (empty ?? 0) * (ratioLimit ?? 1);
  return (unit === 'fps' ? value >= most : value <= most) ? 'within' : 'OVER';
}

export function print(rows: Row[]) {
  const lines = rows.map((row) => [
    row.what,
    `${digits(row.value)} ${row.unit}`,
    row.empty === undefined ? '' : `${digits(row.empty)} (×${(row.value / row.empty).toFixed(2)})`,
    row.limit !== undefined ? `${digits(row.limit)} ${row.unit}` : row.ratioLimit ? `×${row.ratioLimit}` : '',
    verdict(row),
  ]);
  const table = [['Figure', 'Kinmora', 'Empty app', 'Limit', ''], ...lines];
  const widths = table[0]!.map((_, column) => Math.max(...table.map((line) => line[column]!.length)));
  console.log();
  for (const line of table) console.log(line.map((cell, column) => cell.padEnd(widths[column]!)).join('  '));
}
