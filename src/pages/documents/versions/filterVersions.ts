/** A rule by which a module filters its versions. */
export interface VersionRule {
  /** "includes" by default. */
  type?: string;
  /** Path of the property to compare, separated by dots. */
  key: string;
  /** Used for versions that don't have this property. */
  defaultValue?: unknown;
  /** For "equals". */
  value?: unknown;
  /** For "includes". */
  range?: readonly unknown[];
  /** For "max" and "min": the number of versions to keep. */
  count?: number;
}

const valueIn = (record: object, { key, defaultValue }: VersionRule): unknown =>
  key.split('.').reduce<unknown>((value, name) => Object(value)[name], record) ?? defaultValue;

/** Keeps the records with the largest values, or with `turn` -1 those with the smallest. Their order doesn't change. */
const extremes = <T extends object>(list: readonly T[], rule: VersionRule, turn: number): T[] => {
  const number = (record: T) => turn * Number(valueIn(record, rule));
  const kept = new Set([...list].sort((a, b) => number(b) - number(a)).slice(0, rule.count ?? 1));
  return list.filter((record) => kept.has(record));
};

const apply = <T extends object>(list: readonly T[], rule: VersionRule): readonly T[] => {
  const { type = 'includes', value, range = [] } = rule;
  if (type === 'equals') return list.filter((record) => valueIn(record, rule) === value);
  if (type === 'includes') return list.filter((record) => range.includes(valueIn(record, rule)));
  if (type === 'max') return extremes(list, rule, 1);
  return type === 'min' ? extremes(list, rule, -1) : list;
};

/** Applies the rules one after the other. */
export const filterArrayByConfig = <T extends object>(list: readonly T[], rules: readonly VersionRule[] = []) =>
  rules.reduce<readonly T[]>(apply, list);
