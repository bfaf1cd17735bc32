/** How a module narrows down the versions that it lists. */
export interface VersionRule {
  /** "includes" when absent. */
  type?: string;
  /** Dotted path of the member that counts. */
  key: string;
  /** Stands in for a member that a version lacks. */
  defaultValue?: unknown;
  /** For "equals". */
  value?: unknown;
  /** For "includes". */
  range?: readonly unknown[];
  /** For "max" and "min": how many are kept. */
  count?: number;
}

const valueIn = (record: object, { key, defaultValue }: VersionRule): unknown =>
  key.split('.').reduce<unknown>((value, name) => Object(value)[name], record) ?? defaultValue;

/** Those with the largest values, or with `turn` -1 the smallest, in the order of the list. */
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

/** The list as the rules leave it, one after the other. */
export const filterArrayByConfig = <T extends object>(list: readonly T[], rules: readonly VersionRule[] = []) =>
  rules.reduce<readonly T[]>(apply, list);
