import { isUploading } from '#/media/files/mediaFile';
import type { Field, Values } from './field';
import { problemOf, unsentFilesIn, withoutUnsent } from './unsentFiles';

export interface Refusal {
  field: Field;
  message: string;
  /** The problem resolves itself: photos are still being uploaded. */
  passes?: boolean;
}

export interface Collected {
  /** The values that the form submits. */
  values: Values;
  /** The error messages, in the order of the fields. */
  valids: string[];
  refusals: Refusal[];
}

export const isMissing = (value: unknown): boolean =>
  value === undefined || value === null || value === '' || (Array.isArray(value) && value.length === 0);

export const hasContent = (value: unknown): boolean =>
  Object.prototype.toString.call(value) === '[object Object]'
    ? Object.values(value as object).some(hasContent)
    : !isMissing(value);

/** Marks the fields as filled in earlier, by the user or in a stored record; see `filledEarlier`. */
export function markFilledEarlier(fields: Field[]): Field[] {
  for (const field of withChildren(fields)) field.filledEarlier = true;
  return fields;
}

/**
 * Marks initial values as set by a user, so that defaults don't replace them: the fields in `dataKeys`, or without that
 * all fields of a stored record.
 */
export function markUserSet(fields: Field[], dataKeys?: readonly string[]): Field[] {
  for (const field of withChildren(fields)) {
    if (dataKeys?.includes(field.dataKey) !== false && hasContent(field.value)) field.touched = true;
  }
  return dataKeys ? fields : markFilledEarlier(fields);
}

/** Returns the title of a required field without a value, or without a title the names of its missing values. */
export function validData(converted: Values | null, { props = {}, visible }: Field): string | null {
  if (!props.required || visible === false) return null;
  const missing = converted ? Object.keys(converted).filter((key) => isMissing(converted[key])) : [];
  return converted && !missing.length ? null : props.title || missing.join('，');
}

/** All fields in drawing order: children follow their parent. */
export const withChildren = (fields: readonly Field[]): Field[] =>
  fields.flatMap((field) => [field, ...withChildren(field.children ?? [])]);

/** Builds the record from the fields and lists its problems. If two fields have the same name, the later one wins. */
export function collect(fields: readonly Field[]): Collected {
  const earlier: (Values | null)[] = [];
  const refusals: Refusal[] = [];
  for (const field of withChildren(fields)) {
    if (!field.convert) continue;
    const unsent = field.sendsFiles ? [] : unsentFilesIn(field.value);
    const value = unsent.length ? withoutUnsent(field.value) : field.value;
    const converted = value === undefined || value === null ? null : field.convert(value, earlier, field);
    const message = problemOf(unsent) ?? (field.valid ?? validData)(converted, field);
    earlier.push(converted);
    if (message) refusals.push({ field, message, passes: unsent.length > 0 && unsent.every(isUploading) });
  }
  return { values: Object.assign({}, ...earlier), valids: refusals.map(({ message }) => message), refusals };
}
