import { SQLiteStorage } from 'expo-sqlite/kv-store';

/** Separate from the app's storage, which is emptied at the sign-out. */
const device = new SQLiteStorage('device');

/** Returns an id that identifies this device. */
export async function deviceId(): Promise<string> {
  const known = await device.getItemAsync('id');
  if (known) return known;
  const id = Math.random().toString(36).slice(2);
  await device.setItemAsync('id', id);
  return id;
}
