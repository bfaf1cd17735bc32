import type {
  CheckPoint,
  ItemStandard,
  MeasureArea,
  MeasurementItemRecord,
  Range,
  Verdict,
} from '#/services/measurement';
import { judgeTypeOf, needsDesignValue, type Readings, type Value } from './judgeTypes';
import { isMissing } from './ranges';

type Result = Required<Pick<CheckPoint, 'isOk' | 'isBurstPoint'>>;

const open: Result = { isOk: null, isBurstPoint: false };

export const readingsOf = ({ measureValues = [] }: CheckPoint): Readings => {
  const values: Readings = [];
  for (const { index, value } of measureValues) values[index] = value;
  return Array.from(values);
};

const measuredOf = (point: CheckPoint): Readings => readingsOf(point).filter((value) => !isMissing(value));

export const isMeasured = (point: CheckPoint): boolean => measuredOf(point).length > 0;

/** Splits the points of an area into the groups that are judged together. */
export function groupsOf<Point>(points: readonly Point[], { groupNum }: ItemStandard): Point[][] {
  const amount = Math.min(Math.max(groupNum ?? 1, 1), points.length);
  const groupOf = (place: number) => Math.floor((place * amount) / points.length);
  return Array.from({ length: amount }, (_, group) => points.filter((_point, place) => groupOf(place) === group));
}

/** True if all verdicts are true. Otherwise the first other one: false, or null if something isn't measured yet. */
const combineVerdicts = (verdicts: readonly (Verdict | undefined)[]): Verdict => {
  if (!verdicts.length) return null;
  const first = verdicts.findIndex((isOk) => isOk !== true);
  return first < 0 || (verdicts[first] ?? null);
};

/** Judges readings. Failed ones are also compared with the looser range: outside of it they are burst points. */
function judge(points: Readings[], item: ItemStandard, designValue: Value): Result {
  const type = judgeTypeOf(item);
  const usesDesign = needsDesignValue(item);
  if (!type || (usesDesign && isMissing(designValue))) return open;
  const within = (range: Range | null | undefined) => type.algorithm(points, range, usesDesign ? designValue : null);
  const isOk = within(item.standard);
  const isBurstPoint = isOk === false && Boolean(item.burstPointStandard) && within(item.burstPointStandard) === false;
  return { isOk, isBurstPoint };
}

/** Judges a point by its own readings. If points are judged in groups, the point has no verdict yet. */
export const judgePoint = (point: CheckPoint, item: ItemStandard, designValue: Value): CheckPoint => ({
  ...point,
  ...(judgeTypeOf(item)?.autoCalculate ? judge([readingsOf(point)], item, designValue) : open),
});

/**
 * Judges an area once enough of its points are measured. Points that are judged individually keep their verdicts; the
 * others get that of their group.
 */
export function judgeArea(area: MeasureArea, item: ItemStandard, designValue: Value): MeasureArea {
  const points = area.areaRecords ?? [];
  const measured = points.filter(isMeasured);
  const isComplete = measured.length >= Math.max(item.checkPointCount ?? 1, 1);
  if (judgeTypeOf(item)?.autoCalculate) {
    return { ...area, isOk: isComplete ? combineVerdicts(measured.map(({ isOk }) => isOk)) : null };
  }
  // A reading was removed, so the former verdict of the area no longer applies.
  if (!isComplete) return { ...area, areaRecords: points.map((point) => ({ ...point, ...open })), isOk: null };

  const groups = groupsOf(measured, item).map((own) => ({ own, ...judge(own.map(measuredOf), item, designValue) }));
  const resultOf = (point: CheckPoint): Result => {
    const { isOk, isBurstPoint } = groups.find(({ own }) => own.includes(point)) ?? open;
    return { isOk, isBurstPoint };
  };
  return {
    ...area,
    areaRecords: points.map((point) => ({ ...point, ...resultOf(point) })),
    isOk: combineVerdicts(groups.map(({ isOk }) => isOk)),
  };
}

/** The verdict on an item with several areas. */
export const judgeItem = (areas: readonly MeasureArea[] | null | undefined): Verdict =>
  combineVerdicts((areas ?? []).map(({ isOk }) => isOk));

/** The verdict on a whole bill, or null if one of its items has no verdict yet. */
export const judgeBill = (records: readonly Pick<MeasurementItemRecord, 'isOk'>[] | null | undefined): Verdict => {
  const verdicts = (records ?? []).map(({ isOk }) => isOk ?? null);
  return !verdicts.length || verdicts.includes(null) ? null : !verdicts.includes(false);
};
