import { exact } from '#/core/constants/formats';
import type { ItemStandard, Range, Verdict } from '#/services/measurement';
import { isFigureWithin, isMissing, isReadingWithin, toNumber } from './ranges';

export type Value = number | string | null | undefined;

/** The readings of one point. */
export type Readings = Value[];

interface JudgeType {
  code: string;
  /** A design value must be known; the item's own standard may say otherwise. */
  hasDesignValue: boolean;
  /** Every point is judged on its own, as soon as a reading changes; else the points of an area together. */
  autoCalculate: boolean;
  /** Judges the readings of the points; a type that judges point by point gets one. */
  algorithm: (points: Readings[], range: Range | null | undefined, designValue: Value) => Verdict;
}

const deviation = (value: Value, designValue: Value) =>
  exact(toNumber(value) - (isMissing(designValue) ? 0 : toNumber(designValue)));

const deviations = (points: Readings[], designValue: Value) =>
  points.flat().map((value) => deviation(value, designValue));

const types: Record<string, Omit<JudgeType, 'code'>> = {
  /** Each reading lies within the range. */
  Allowable_Deviation: {
    hasDesignValue: false,
    autoCalculate: true,
    algorithm: (points, range, designValue) => {
      const value = points.flat()[0];
      return isMissing(value) ? null : isReadingWithin(deviation(value, designValue), range);
    },
  },
  /** The average of three readings lies within the range. */
  Allowable_Deviation_Design_Avg: {
    hasDesignValue: true,
    autoCalculate: true,
    algorithm: ([values = []], range, designValue) => {
      const average = averageOf(values);
      return average === null ? null : isReadingWithin(deviation(average, designValue), range);
    },
  },
  /** The largest reading, whatever its sign, lies within the range. */
  Extremum: {
    hasDesignValue: false,
    autoCalculate: false,
    algorithm: (points, range, designValue) =>
      isFigureWithin(Math.max(...deviations(points, designValue).map(Math.abs)), range),
  },
  /** The largest and the smallest reading lie close enough together. */
  Range: {
    hasDesignValue: false,
    autoCalculate: false,
    algorithm: (points, range, designValue) => {
      const values = deviations(points, designValue);
      return isFigureWithin(exact(Math.max(...values) - Math.min(...values)), range);
    },
  },
  /** 0 is qualified, 1 is not. */
  Boolean: {
    hasDesignValue: false,
    autoCalculate: true,
    algorithm: (points) => {
      const value = points.flat()[0];
      return isMissing(value) ? null : toNumber(value) === 0;
    },
  },
};

const prefix = 'Tellan_Measurement_Judge_Type_';
export const booleanType = `${prefix}Boolean`;
export const averageType = `${prefix}Allowable_Deviation_Design_Avg`;

/** How readings can be judged, by the code that an item's standard names. */
export const TYPES: Readonly<Partial<Record<string, JudgeType>>> = Object.fromEntries(
  Object.entries(types).map(([name, type]) => [prefix + name, { code: prefix + name, ...type }]),
);

/** How many readings of a point its average needs. */
export const readingsOfAverage = 3;

/** The average of a point that was measured three times; nothing until it was. */
function averageOf(values: Readings): number | null {
  const measured = values.slice(0, readingsOfAverage).filter((value) => !isMissing(value));
  if (measured.length < readingsOfAverage) return null;
  return measured.reduce<number>((sum, value) => sum + toNumber(value), 0) / readingsOfAverage;
}

/** The average in words, a digit finer than what was measured: else one beyond the limit may read as one on it. */
export function averageText(values: Readings): string {
  const average = averageOf(values);
  if (average === null || Number.isNaN(average)) return '--';
  const digits = values.map((value) => String(value ?? '').split('.')[1]?.length ?? 0);
  return String(exact(Number(average.toFixed(Math.max(1, ...digits) + 1))));
}

export const judgeTypeOf = ({ judgeType }: ItemStandard): JudgeType | undefined => TYPES[judgeType?.code ?? ''];

export const needsDesignValue = (item: ItemStandard): boolean =>
  item.judgeType?.hasDesignValue ?? judgeTypeOf(item)?.hasDesignValue ?? false;
