import { SQLiteStorage } from 'expo-sqlite/kv-store';

/** Apart from the app's storage, which a logout empties. */
const device = new SQLiteStorage('device');

/** Tells this device from others. */
export async function deviceId(): Promise<string> {
  const known = await device.getItemAsync('id');
  if (known) return known;
  const id = Math.random().toString(36).slice(2);
  await device.setItemAsync('id', id);
  return id;
}
