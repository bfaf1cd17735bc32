type Members = Record<string, unknown>;

/**
 * Removes null values, which the server sends for missing fields and even for records in a list. Fields named in
 * `keeps` are not changed. Lists of numbers keep their nulls, because readings are identified by their position. The
 * input is not modified.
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
