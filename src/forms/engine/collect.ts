import { isUnderWay } from '#/media/files/mediaFile';
import type { Field, Values } from './field';
import { problemOf, unsentIn, withoutUnsent } from './unsentFiles';

export interface Refusal {
  field: Field;
  message: string;
  /** Ends by itself: photos are on their way. */
  passes?: boolean;
}

export interface Collected {
  /** What the form submits. */
  values: Values;
  /** What is wrong, in the order of the fields. */
  valids: string[];
  refusals: Refusal[];
}

export const isMissing = (value: unknown): boolean =>
  value === undefined || value === null || value === '' || (Array.isArray(value) && value.length === 0);

export const holdsAnything = (value: unknown): boolean =>
  Object.prototype.toString.call(value) === '[object Object]'
    ? Object.values(value as object).some(holdsAnything)
    : !isMissing(value);

/** The fields begin as somebody has left them; see `asLeft`. */
export function leftAs(fields: Field[]): Field[] {
  for (const field of withChildren(fields)) field.asLeft = true;
  return fields;
}

/**
 * Marks what fields begin with as somebody's word: what whoever opened the page has chosen under these names, or without
 * names all that a stored record holds.
 */
export function wordsOf(fields: Field[], dataKeys?: readonly string[]): Field[] {
  for (const field of withChildren(fields)) {
    if (dataKeys?.includes(field.dataKey) !== false && holdsAnything(field.value)) field.touched = true;
  }
  return dataKeys ? fields : leftAs(fields);
}

/** The title of a required field that lacks a value, or the names of those that a field without title lacks. */
export function validData(converted: Values | null, { props = {}, visible }: Field): string | null {
  if (!props.required || visible === false) return null;
  const missing = converted ? Object.keys(converted).filter((key) => isMissing(converted[key])) : [];
  return converted && !missing.length ? null : props.title || missing.join('，');
}

/** All fields in the order in which they are drawn, children after their parent. */
export const withChildren = (fields: readonly Field[]): Field[] =>
  fields.flatMap((field) => [field, ...withChildren(field.children ?? [])]);

/** The record that the fields make together, and what it lacks. Of two equal names the later field's counts. */
export function collect(fields: readonly Field[]): Collected {
  const earlier: (Values | null)[] = [];
  const refusals: Refusal[] = [];
  for (const field of withChildren(fields)) {
    if (!field.convert) continue;
    const unsent = field.sendsFiles ? [] : unsentIn(field.value);
    const value = unsent.length ? withoutUnsent(field.value) : field.value;
    const converted = value === undefined || value === null ? null : field.convert(value, earlier, field);
    const message = problemOf(unsent) ?? (field.valid ?? validData)(converted, field);
    earlier.push(converted);
    if (message) refusals.push({ field, message, passes: unsent.length > 0 && unsent.every(isUnderWay) });
  }
  return { values: Object.assign({}, ...earlier), valids: refusals.map(({ message }) => message), refusals };
}
