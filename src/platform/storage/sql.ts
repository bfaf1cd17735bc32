import { openDatabaseAsync } from 'expo-sqlite';
import { refuseTransactionSql, savepoints } from '../internal/storage/sqlSavepoints';
import { closedDatabase, type SqlDatabase, type SqlValue } from '../internal/storage/sqlTypes';

export type { SqlDatabase, SqlValue } from '../internal/storage/sqlTypes';

/** Opens a database by its file name, and creates it if it does not exist. */
export const openDatabase = async (name: string): Promise<SqlDatabase> => {
  const database = await openDatabaseAsync(name);
  let open = true;
  const opened = () => {
    if (!open) throw closedDatabase();
    return database;
  };
  const transaction = savepoints((sql) => database.execSync(sql));
  return {
    all: <T>(sql: string, params: readonly SqlValue[] = []) => {
      refuseTransactionSql(sql);
      return opened().getAllSync<T>(sql, [...params]);
    },
    run: (sql, params = []) => {
      refuseTransactionSql(sql);
      return { changes: opened().runSync(sql, [...params]).changes };
    },
    transaction: (task) => {
      opened();
      return transaction(task);
    },
    // Each statement is on disk when it returns, so there is nothing to wait for.
    saved: async () => void opened(),
    close: async () => {
      opened();
      open = false;
      await database.closeAsync();
    },
  };
};
