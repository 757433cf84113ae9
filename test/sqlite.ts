import { Database } from 'node-sqlite3-wasm';
import type { Sql } from '../src/platform/chatStore/sql';

/** An SQLite database in memory with the functions that the chat store needs. */
export function memorySql(): Sql {
  const db = new Database();
  return {
    all: async (statement, values = []) => db.all(statement, values) as never,
    run: async (statement, values = []) => void db.run(statement, values),
  };
}
