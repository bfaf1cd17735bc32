import { t } from '#/core/i18n';
export type SqlValue = string | number | boolean | null | Uint8Array;

/** An open database. Queries and writes are synchronous. Parameters replace the "?" marks in order. */
export interface SqlDatabase {
  /** Returns the rows of a query. */
  all<T>(sql: string, params?: readonly SqlValue[]): T[];
  run(sql: string, params?: readonly SqlValue[]): { changes: number };
  /** Applies all changes of `task`, or none of them if it throws. */
  transaction<T>(task: () => T): T;
  /** Resolves when everything written so far is on disk. Rejects if it could not be stored. */
  saved(): Promise<void>;
  close(): Promise<void>;
}

export const closedDatabase = (): Error => new Error(t('数据库已经关闭'));
