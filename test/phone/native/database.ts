/*
 * Runs the app's SQL on real SQLite databases held in memory, one for each path. Preparing a
 * statement only stores its source; running it fetches all rows at once, and the later calls hand
 * out what is left of them.
 */
import { Database } from 'node-sqlite3-wasm';

type Value = string | number | null;

/** Stands in for the native part of `expo-sqlite`. The databases remain when the app ends. */
export function createDatabases() {
  const files = new Map<string, Database>();

  class NativeDatabase {
    readonly db: Database;
    constructor(path: string) {
      // Opening a known path again returns the same database with its data, which is also why
      // `closeAsync` closes nothing.
      this.db = files.get(path) ?? new Database();
      files.set(path, this.db);
    }
    initAsync = async () => {};
    closeAsync = async () => {};
    execAsync = async (source: string) => this.db.exec(source);
    isInTransactionAsync = async () => this.db.inTransaction;
    prepareAsync = async (statement: NativeStatement, source: string) => {
      statement.source = source;
    };
  }

  class NativeStatement {
    source = '';
    private names: string[] = [];
    private rows: Record<string, Value>[] = [];
    runAsync = async (
      { db }: NativeDatabase,
      values: Record<string, Value>,
      _blobs: object,
      list: boolean,
    ) => {
      // Values for a list are bound by position, others by name.
      this.rows = db.all(this.source, list ? Object.values(values) : values) as Record<string, Value>[];
      this.names = Object.keys(this.rows[0] ?? {});
      // Must follow the statement directly, because both functions report on the latest write of
      // this connection.
      const { changes, id } = db.get('SELECT changes() AS changes, last_insert_rowid() AS id') as never;
      // The first row leaves the buffer here. Of three rows, `getAllAsync` then returns the other
      // two.
      return { changes, lastInsertRowId: id, firstRowValues: Object.values(this.rows.shift() ?? {}) };
    };
    getColumnNamesAsync = async () => this.names;
    getAllAsync = async () => this.rows.splice(0).map((row) => Object.values(row));
    stepAsync = async () => Object.values(this.rows.shift() ?? {});
    resetAsync = async () => {};
    finalizeAsync = async () => {};
  }

  return {
    defaultDatabaseDirectory: '/databases',
    bundledExtensions: {},
    ensureDatabasePathExistsAsync: async () => {},
    NativeDatabase,
    NativeStatement,
  };
}
