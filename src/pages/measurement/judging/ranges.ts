import type { Bound, Range, Verdict } from '#/services/measurement';

type Value = number | string | null | undefined;

/** Whether there is no reading. A sign without digits, as while typing, isn't a reading yet. */
export const isMissing = (value: Value): value is null | undefined | '' => !/\d/.test(String(value ?? ''));

/** Parses the number at the start of a text. */
export const toNumber = (value: Value): number => Number.parseFloat(String(value));

const limitOf = (bound: Bound | null | undefined) => {
  const value = toNumber(bound?.value);
  return Number.isNaN(value) ? undefined : { value, isInside: bound?.containBoundary === true };
};

type Limit = NonNullable<ReturnType<typeof limitOf>>;

const isBelow = (value: number, max: Limit) => value < max.value || (max.isInside && value === max.value);
const isAbove = (value: number, min: Limit) => value > min.value || (min.isInside && value === min.value);

/** Whether a reading is within a range. Without a lower limit, the upper one applies to both directions. */
export const isReadingWithin = (reading: Value, range: Range | null | undefined): Verdict => {
  const [min, max] = [limitOf(range?.min), limitOf(range?.max)];
  if (isMissing(reading) || !(min || max)) return null;
  const value = toNumber(reading);
  if (max && !isBelow(value, max)) return false;
  if (min) return isAbove(value, min);
  return !max || isBelow(Math.abs(value), max);
};

const onlyZero: Range = { min: { value: 0, containBoundary: true }, max: { value: 0, containBoundary: true } };

/** Whether a value that was calculated from several readings is within a range. Without a range, only 0 is. */
export const isFigureWithin = (figure: number, range: Range | null | undefined): Verdict => {
  const { min, max } = range ?? onlyZero;
  const [lower, upper] = [limitOf(min), limitOf(max)];
  if (!(lower || upper)) return null;
  return (!lower || isAbove(figure, lower)) && (!upper || isBelow(figure, upper));
};

/** Formats a range: "【-3，5」 mm". Square brackets include the limit. */
export const rangeText = (range: Range | null | undefined): string => {
  if (!range) return '';
  const { min, max, unit } = range;
  const from = `${min?.containBoundary ? '【' : '「'}${min?.value || 0}`;
  const to = `${isMissing(max?.value) ? '∞' : max?.value}${max?.containBoundary ? '】' : '」'}`;
  return `${from}，${to} ${unit ?? ''}`;
};
