/**
 * Makes every null of an answer an absent value, in place: default values catch only those. The field itself
 * stays, so that it still replaces an older value. In lists, where nothing can be drawn of it, it goes.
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
