import { exact } from '#/core/constants/formats';
import type { ItemStandard, Range, Verdict } from '#/services/measurement';
import { isFigureWithin, isMissing, isReadingWithin, toNumber } from './ranges';

export type Value = number | string | null | undefined;

/** The readings of one point. */
export type Readings = Value[];

interface JudgeType {
  code: string;
  /** Whether a design value is required. The standard of an item can override this. */
  hasDesignValue: boolean;
  /** Each point is judged individually when a reading changes. Otherwise the points of an area are judged together. */
  autoCalculate: boolean;
  /** Judges the readings of several points. Types that judge points individually get only one point. */
  algorithm: (points: Readings[], range: Range | null | undefined, designValue: Value) => Verdict;
}

const deviation = (value: Value, designValue: Value) =>
  exact(toNumber(value) - (isMissing(designValue) ? 0 : toNumber(designValue)));

const deviations = (points: Readings[], designValue: Value) =>
  points.flat().map((value) => deviation(value, designValue));

const types: Record<string, Omit<JudgeType, 'code'>> = {
  /** Each reading must be within the range. */
  Allowable_Deviation: {
    hasDesignValue: false,
    autoCalculate: true,
    algorithm: (points, range, designValue) => {
      const value = points.flat()[0];
      return isMissing(value) ? null : isReadingWithin(deviation(value, designValue), range);
    },
  },
  /** The average of three readings must be within the range. */
  Allowable_Deviation_Design_Avg: {
    hasDesignValue: true,
    autoCalculate: true,
    algorithm: ([values = []], range, designValue) => {
      const average = averageOf(values);
      return average === null ? null : isReadingWithin(deviation(average, designValue), range);
    },
  },
  /** The largest absolute value of the readings must be within the range. */
  Extremum: {
    hasDesignValue: false,
    autoCalculate: false,
    algorithm: (points, range, designValue) =>
      isFigureWithin(Math.max(...deviations(points, designValue).map(Math.abs)), range),
  },
  /** The difference between the largest and the smallest reading must be within the range. */
  Range: {
    hasDesignValue: false,
    autoCalculate: false,
    algorithm: (points, range, designValue) => {
      const values = deviations(points, designValue);
      return isFigureWithin(exact(Math.max(...values) - Math.min(...values)), range);
    },
  },
  /** 0 means passed, 1 means failed. */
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

/** The ways of judging readings, by the code that an item's standard contains. */
export const TYPES: Readonly<Partial<Record<string, JudgeType>>> = Object.fromEntries(
  Object.entries(types).map(([name, type]) => [prefix + name, { code: prefix + name, ...type }]),
);

/** The number of readings for an average. */
export const readingsOfAverage = 3;

/** The average of a point's readings, or null until all of them are measured. */
function averageOf(values: Readings): number | null {
  const measured = values.slice(0, readingsOfAverage).filter((value) => !isMissing(value));
  if (measured.length < readingsOfAverage) return null;
  return measured.reduce<number>((sum, value) => sum + toNumber(value), 0) / readingsOfAverage;
}

/** The average as a text. It has one more digit than the readings, so that it isn't rounded to a limit it exceeds. */
export function averageText(values: Readings): string {
  const average = averageOf(values);
  if (average === null || Number.isNaN(average)) return '--';
  const digits = values.map((value) => String(value ?? '').split('.')[1]?.length ?? 0);
  return String(exact(Number(average.toFixed(Math.max(1, ...digits) + 1))));
}

export const judgeTypeOf = ({ judgeType }: ItemStandard): JudgeType | undefined => TYPES[judgeType?.code ?? ''];

export const needsDesignValue = (item: ItemStandard): boolean =>
  item.judgeType?.hasDesignValue ?? judgeTypeOf(item)?.hasDesignValue ?? false;
