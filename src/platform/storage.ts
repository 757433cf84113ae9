import { createQueue } from './queue';
import { values } from './values';

const inTurn = createQueue();

/**
 * Stores texts on the device. All operations run in the order of their calls, so reading a key returns what was
 * written before, even if nobody has waited for the writing.
 */
export const storage = {
  get: (key: string) => inTurn(async () => (await values.read([key]))[0] ?? null),
  set: (key: string, value: string) => inTurn(() => values.write([[key, value]])),
  remove: (key: string) => inTurn(() => values.erase([key])),
  /** Returns all values by their keys. Missing ones are null. */
  multiGet: <Key extends string>(keys: readonly Key[]) =>
    inTurn(async () => {
      const found = await values.read(keys);
      return Object.fromEntries(keys.map((key, index) => [key, found[index] ?? null])) as Record<
        Key,
        string | null
      >;
    }),
  /** Stores either all entries or, after an error, none. */
  multiSet: (entries: Record<string, string>) => inTurn(() => values.write(Object.entries(entries))),
  multiRemove: (keys: readonly string[]) => inTurn(() => values.erase(keys)),
  keys: () => inTurn(() => values.keys()),
  /** Blocks all later calls; their promises never settle. */
  close: () => inTurn(() => new Promise<never>(() => {})),
};
