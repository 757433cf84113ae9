import { createQueue } from './queue';
import { values } from './values';

const inTurn = createQueue();

/**
 * Texts kept on the device. Calls are carried out strictly in the order in which they were made:
 * a read sees every write that was issued before it, also when nobody waited for that write.
 */
export const storage = {
  get: (key: string) => inTurn(async () => (await values.read([key]))[0] ?? null),
  set: (key: string, value: string) => inTurn(() => values.write([[key, value]])),
  remove: (key: string) => inTurn(() => values.erase([key])),
  /** All values by their keys; null for one that isn't there. */
  multiGet: <Key extends string>(keys: readonly Key[]) =>
    inTurn(async () => {
      const found = await values.read(keys);
      return Object.fromEntries(keys.map((key, index) => [key, found[index] ?? null])) as Record<
        Key,
        string | null
      >;
    }),
  /** Stores all of them or, when that fails, none. */
  multiSet: (entries: Record<string, string>) => inTurn(() => values.write(Object.entries(entries))),
  multiRemove: (keys: readonly string[]) => inTurn(() => values.erase(keys)),
  keys: () => inTurn(() => values.keys()),
  /** Takes no more calls: whoever makes one waits for ever. */
  close: () => inTurn(() => new Promise<never>(() => {})),
};
