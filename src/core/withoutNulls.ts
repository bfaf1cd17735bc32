type Members = Record<string, unknown>;

/**
 * The server writes null for what is missing, also in place of a record in a list. Both go; members named in `keeps` stay
 * as they are. A null among numbers stays, since readings are known by their places. What is given is not changed.
 */
export const withoutNulls = (value: unknown, keeps?: ReadonlySet<string>): unknown => {
  if (value === null) return undefined;
  if (typeof value !== 'object') return value;
  if (Array.isArray(value)) {
    if (value.some((entry) => typeof entry === 'number')) return value;
    const list = value.includes(null) ? value.filter((entry) => entry !== null) : value;
    const read = list.map((entry) => withoutNulls(entry, keeps));
    return read.every((entry, index) => entry === value[index]) && list === value ? value : read;
  }
  let read: Members | undefined;
  for (const [name, member] of Object.entries(value)) {
    const kept = member !== null && keeps?.has(name) ? member : withoutNulls(member, keeps);
    if (kept === member) continue;
    read ??= { ...value };
    if (kept === undefined) delete read[name];
    else read[name] = kept;
  }
  return read ?? value;
};
