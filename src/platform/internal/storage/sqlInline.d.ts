/**
 * Gives this sql.js build the package's own initializer type; a top-level import would turn the
 * declaration into an augmentation.
 */
declare module 'sql.js/dist/sql-wasm-inline.js' {
  import type { InitSqlJsStatic } from 'sql.js';

  const initSqlJs: InitSqlJsStatic;
  export default initSqlJs;
}
