import type { ItemStandard, Verdict } from '#/services/measurement';
import { judgeTypeOf, needsDesignValue, type Value } from './judgeTypes';
import { isMissing } from './ranges';

/** A reading, or the design value for all readings with the same key. */
interface Keyed {
  key: string | number;
  value?: Value;
}

/** Judges an item by a flat list of readings. Readings with the same key are judged together. */
export function checkItems(
  records: readonly Keyed[] | null | undefined,
  item: ItemStandard | null | undefined,
  designValues: readonly Keyed[] = [],
): Verdict {
  const type = item && judgeTypeOf(item);
  if (!records?.length || !type || (item.checkPointCount ?? 0) > records.length) return null;

  const usesDesign = needsDesignValue(item);
  const verdicts = [...new Set(records.map(({ key }) => key))].flatMap((key) => {
    const values = records.filter((one) => one.key === key).map(({ value }) => value);
    const design = designValues.find((one) => one.key === key)?.value;
    if (values.some(isMissing) || (usesDesign && isMissing(design))) return null;
    const judged = type.autoCalculate ? values.map((value) => [[value]]) : [values.map((value) => [value])];
    return judged.map((points) => type.algorithm(points, item.standard, usesDesign ? design : null));
  });
  return verdicts.includes(null) ? null : !verdicts.includes(false);
}
