/**
 * Replaces nulls in an answer by undefined, so that default values apply. The keys stay, so that merging the
 * answer still clears an older value. In lists, nulls are removed.
 */
export function withoutNulls(value: unknown): void {
  if (Array.isArray(value)) {
    if (value.includes(null)) value.splice(0, value.length, ...value.filter((entry) => entry !== null));
    for (const entry of value) withoutNulls(entry);
  } else if (typeof value === 'object' && value !== null) {
    const record = value as Record<string, unknown>;
    for (const key in record) {
      if (record[key] === null) record[key] = undefined;
      else withoutNulls(record[key]);
    }
  }
}
