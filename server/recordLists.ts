import type { Context } from './context';
import { Refusal } from './refusal';

interface Identified {
  id: number | string;
}

const same = (a: number | string, b: number | string) => String(a) === String(b);

export const find = <T extends Identified>(list: T[], id: number | string) => list.find((one) => same(one.id, id));

/** The record with that id. Throws a `Refusal` with a message for the user if there is none. */
export function need<T extends Identified>(list: T[], id: number | string): T {
  const record = find(list, id);
  if (!record) throw new Refusal(404, '记录不存在或已删除');
  return record;
}

/** Replaces the record with the same id, or adds it at the end. */
export function save<T extends Identified>(list: T[], record: T): T {
  const index = list.findIndex((one) => same(one.id, record.id));
  if (index < 0) list.push(record);
  else list[index] = record;
  return record;
}

/** Removes records by their ids, which are separated by ",". */
export function removeAll<T extends Identified>(list: T[], ids: string) {
  for (const id of ids.split(',').filter(Boolean)) {
    const index = list.findIndex((one) => same(one.id, id));
    if (index >= 0) list.splice(index, 1);
  }
}

/** Removes the project's records whose ids are in the query. */
export function removeOfProject<T extends Identified & { projectId: string }>(
  context: Context,
  create: (startedAt: number) => T[],
) {
  const named = context.query('ids').split(',');
  const own = context.ofProject(create).filter(({ id }) => named.includes(String(id)));
  removeAll(context.state.of(create), own.map(({ id }) => id).join());
}

/** True if the texts of a record contain all search words. */
export function holdsWords(texts: readonly unknown[], words: string): boolean {
  const text = texts.join('\n').toLowerCase();
  return words
    .toLowerCase()
    .split(/\s+/)
    .every((word) => text.includes(word));
}

/** One page of a list, in the format of all paged replies. `page` and `size` are read from the query. */
export function toPage<T>(context: Context, list: T[], defaultSize = 20) {
  const number = Number(context.query('page')) || 0;
  const size = Number(context.query('size')) || defaultSize;
  const totalPages = Math.ceil(list.length / size);
  return {
    content: list.slice(number * size, (number + 1) * size),
    number,
    size,
    last: number + 1 >= totalPages,
    totalPages,
    totalElements: list.length,
  };
}

/** Groups records by a value and keeps their order. */
export function grouped<T, Key>(records: readonly T[], keyOf: (record: T) => Key): [Key, T[]][] {
  const groups = new Map<Key, T[]>();
  for (const record of records) groups.set(keyOf(record), [...(groups.get(keyOf(record)) ?? []), record]);
  return [...groups];
}
