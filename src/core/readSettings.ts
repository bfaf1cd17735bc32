import { withoutNulls } from './withoutNulls';

const read = new WeakMap<object, object>();

/**
 * Returns the settings of a module, a menu entry or a tenant without their null values, which mean "not set". The
 * session keeps the original, because web modules can read it.
 */
export const readSettings = <Settings extends object>(given?: object | null): Settings => {
  if (typeof given !== 'object' || given === null) return {} as Settings;
  const known = read.get(given) ?? (withoutNulls(given) as object);
  read.set(given, known);
  return known as Settings;
};
