import { t } from '#/core/i18n';
export type SqlValue = string | number | boolean | null | Uint8Array;

/** One open database. Reading and writing are synchronous; "?" marks take the parameters in order. */
export interface SqlDatabase {
  /** The rows of a query. */
  all<T>(sql: string, params?: readonly SqlValue[]): T[];
  run(sql: string, params?: readonly SqlValue[]): { changes: number };
  /** All changes of `task`, or none of them when it throws. */
  transaction<T>(task: () => T): T;
  /** Resolves when everything written so far is on disk; rejects when it could not be stored. */
  saved(): Promise<void>;
  close(): Promise<void>;
}

export const closedDatabase = (): Error => new Error(t('数据库已经关闭'));
