import { withoutNulls } from './withoutNulls';

const read = new WeakMap<object, object>();

/**
 * The settings of a module, a menu entry or a tenant as the client reads them: null means "not set", at every depth.
 * The session keeps them as they came, because web modules get to see them.
 */
export const readSettings = <Settings extends object>(given?: object | null): Settings => {
  if (typeof given !== 'object' || given === null) return {} as Settings;
  const known = read.get(given) ?? (withoutNulls(given) as object);
  read.set(given, known);
  return known as Settings;
};
