/** One line of the table. */
export interface Row {
  what: string;
  value: number;
  unit: 'ms' | 'KiB' | 'MiB' | 'fps' | 'rows' | '%';
  /** The value to compare with, such as that of the empty app. */
  beside?: number;
  /** The highest value allowed. For frames per second, the lowest. */
  limit?: number;
  /** The highest value allowed, as a multiple of `beside`. */
  ratioLimit?: number;
}

export function median(values: number[]): number {
  const sorted = [...values].sort((a, b) => a - b);
  const middle = Math.floor(sorted.length / 2);
  return sorted.length % 2 ? sorted[middle]! : (sorted[middle - 1]! + sorted[middle]!) / 2;
}

/** Returns the median duration of several rounds in milliseconds. */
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

function verdict({ value, unit, beside, limit, ratioLimit }: Row): string {
  if (limit === undefined && ratioLimit === undefined) return '';
  const most = limit ?? (beside ?? 0) * (ratioLimit ?? 1);
  return (unit === 'fps' ? value >= most : value <= most) ? 'within' : 'OVER';
}

const cells = (row: Row) => [
  `  ${row.what}`,
  `${digits(row.value)} ${row.unit}`,
  row.beside === undefined ? '' : `${digits(row.beside)} (×${(row.value / row.beside).toFixed(2)})`,
  row.limit !== undefined ? `${digits(row.limit)} ${row.unit}` : row.ratioLimit ? `×${row.ratioLimit}` : '',
  verdict(row),
];

/** Prints the groups of rows with their titles. */
export function print(table: Record<string, Row[]>) {
  const lines = [['', 'Median', 'Beside', 'Limit', '']];
  for (const [title, rows] of Object.entries(table))
    lines.push([title, '', '', '', ''], ...rows.map((row) => cells(row)));
  const widths = lines[0]!.map((_, column) => Math.max(...lines.map((line) => line[column]!.length)));
  console.log();
  for (const line of lines)
    console.log(
      line
        .map((cell, column) => cell.padEnd(widths[column]!))
        .join('  ')
        .trimEnd(),
    );
}
