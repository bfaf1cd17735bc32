/**
 * The server writes null for what is missing, also in place of a record in a list. Both go; members named in `keeps` stay
 * as they are. A null among numbers stays, since readings are known by their places.
 */
export const withoutNulls = (value: unknown, keeps?: ReadonlySet<string>): unknown => {
  if (value === null) return undefined;
  if (typeof value !== 'object') return value;
  if (Array.isArray(value)) {
    const isReadings = value.some((entry) => typeof entry === 'number');
    return isReadings ? value : value.filter((entry) => entry !== null).map((entry) => withoutNulls(entry, keeps));
  }
  const record = value as Record<string, unknown>;
  for (const [name, member] of Object.entries(record)) {
    if (member === null) delete record[name];
    else if (typeof member === 'object' && !keeps?.has(name)) record[name] = withoutNulls(member, keeps);
  }
  return record;
};
