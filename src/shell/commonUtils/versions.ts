/** Compares versions number by number, so that 6.1.10 is later than 6.1.9. */
export function isVersionAtLeast(version: string, minimum: string): boolean {
  const parts = (text: string) => (text || '0').split('.').map((part) => Number.parseInt(part, 10) || 0);
  const [have, want] = [parts(version), parts(minimum)];
  for (let index = 0; index < Math.max(have.length, want.length); index++) {
    const difference = (have[index] ?? 0) - (want[index] ?? 0);
    if (difference) return difference > 0;
  }
  return true;
}
