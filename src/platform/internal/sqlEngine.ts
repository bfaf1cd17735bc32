import type { SqlJsStatic } from 'sql.js';

let engine: Promise<SqlJsStatic> | undefined;

/** Large, so it is fetched when the first database is opened. This build carries its WebAssembly inside. */
export const loadSqlEngine = (): Promise<SqlJsStatic> => {
  engine ??= import('sql.js/dist/sql-wasm-inline.js').then((module) => module.default());
  return engine;
};
