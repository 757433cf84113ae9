/*
 * Reads, writes and erases texts by key through the key-value store of `expo-sqlite`, several keys
 * at a time.
 */
import AsyncStorage from 'expo-sqlite/kv-store';

/** Stores texts in a table of the phone's database. */
export const values = {
  read: async (keys: readonly string[]): Promise<(string | null)[]> => {
    const found = new Map(await AsyncStorage.multiGet([...keys]));
    // Follows the order of `keys`, with null for a key that isn't found.
    return keys.map((key) => found.get(key) ?? null);
  },
  write: (entries: [string, string][]): Promise<void> => AsyncStorage.multiSet(entries),
  erase: (keys: readonly string[]): Promise<void> => AsyncStorage.multiRemove([...keys]),
  keys: (): Promise<string[]> => AsyncStorage.getAllKeys(),
};
