import type { Wheels } from './WheelPicker';

/**
 * Either the values of a single column, or records with one key each: a value of the first column and the
 * values that the second column then has.
 */
export type PickerData<Value extends string | number = string> = readonly (
  | Value
  | { readonly [first: string]: readonly Value[] }
)[];

/** Returns the columns and their values. A value that isn't in its column is replaced by the first one. */
export function pickerWheels<Value extends string | number>(
  data: PickerData<Value>,
  turned: readonly Value[] = [],
): Wheels<Value> {
  const columns = columnsOf(data, turned[0]);
  return { columns, values: columns.map((items, column) => valueIn(items, turned[column])) };
}

/** Returns the values of all columns for a value of the last column. */
export function selectionOf(data: PickerData, value: string | undefined): string[] | undefined {
  if (!value) return undefined;
  for (const entry of data) {
    const [first, second] = typeof entry === 'object' ? (Object.entries(entry)[0] ?? []) : [];
    if (first !== undefined && second?.includes(value)) return [first, value];
  }
  return [value];
}

function columnsOf<Value extends string | number>(data: PickerData<Value>, first: Value | undefined) {
  if (typeof data[0] !== 'object') return [data as readonly Value[]];
  const groups = data.flatMap((record) => Object.entries(record)) as unknown as [Value, readonly Value[]][];
  const [, second = []] = groups.find(([key]) => key === first) ?? groups[0] ?? [];
  return [groups.map(([key]) => key), second];
}

const valueIn = <Value>(items: readonly Value[], wish: Value | undefined) =>
  wish !== undefined && items.includes(wish) ? wish : (items[0] as Value);
