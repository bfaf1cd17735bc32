/** Settings that tenants write and modules read: there a null can be meant. */
const settings = new Set(['extData', 'config']);

/**
 * The server writes null for what is missing, also in place of a record in a list. Both go.
 * A null among numbers stays, since readings are known by their places.
 */
export const withoutNulls = (value: unknown): unknown => {
  if (value === null) return undefined;
  if (typeof value !== 'object') return value;
  if (Array.isArray(value)) {
    const isReadings = value.some((entry) => typeof entry === 'number');
    return isReadings ? value : value.filter((entry) => entry !== null).map(withoutNulls);
  }
  const record = value as Record<string, unknown>;
  for (const [name, member] of Object.entries(record)) {
    if (member === null) delete record[name];
    else if (typeof member === 'object' && !settings.has(name)) record[name] = withoutNulls(member);
  }
  return record;
};
