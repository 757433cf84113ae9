/*
 * Connects the SQL store to `expo-sqlite`. The file is opened at the first change, not when this
 * module loads.
 */
import { openDatabaseAsync } from 'expo-sqlite';
import { openSqlStore } from './sql';

/** The phone's database for chats. */
export const database = openSqlStore(async () => {
  const db = await openDatabaseAsync('kinmora-chats.db');
  return {
    all: (statement, values = []) => db.getAllAsync(statement, values),
    run: async (statement, values = []) => void (await db.runAsync(statement, values)),
  };
});
