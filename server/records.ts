import type { Context } from './context';
import { Refusal } from './refusal';

interface Identified {
  id: number | string;
}

const same = (a: number | string, b: number | string) => String(a) === String(b);

export const find = <T extends Identified>(list: T[], id: number | string) => list.find((one) => same(one.id, id));

/** The record with that id, else a refusal that the client can show. */
export function need<T extends Identified>(list: T[], id: number | string): T {
  const record = find(list, id);
  if (!record) throw new Refusal(404, '记录不存在或已删除');
  return record;
}

/** Puts a record in the place of the one with its id, or at the end. */
export function save<T extends Identified>(list: T[], record: T): T {
  const index = list.findIndex((one) => same(one.id, record.id));
  if (index < 0) list.push(record);
  else list[index] = record;
  return record;
}

/** Takes out the records whose ids a query names, as "1,2". */
export function removeAll<T extends Identified>(list: T[], ids: string) {
  for (const id of ids.split(',').filter(Boolean)) {
    const index = list.findIndex((one) => same(one.id, id));
    if (index >= 0) list.splice(index, 1);
  }
}

/** Takes out those of the project's records whose ids the query names. */
export function removeOfProject<T extends Identified & { projectId: string }>(
  context: Context,
  create: (startedAt: number) => T[],
) {
  const named = context.query('ids').split(',');
  const own = context.ofProject(create).filter(({ id }) => named.includes(String(id)));
  removeAll(context.state.of(create), own.map(({ id }) => id).join());
}

/** Whether the texts of a record hold each of the words that somebody looks for. */
export function holdsWords(texts: readonly unknown[], words: string): boolean {
  const text = texts.join('\n').toLowerCase();
  return words
    .toLowerCase()
    .split(/\s+/)
    .every((word) => text.includes(word));
}

/** One page of a list in the form that every paged reply has; `page` and `size` come from the query. */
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

/** The records under each value that they have of something, in their order. */
export function grouped<T, Key>(records: readonly T[], keyOf: (record: T) => Key): [Key, T[]][] {
  const groups = new Map<Key, T[]>();
  for (const record of records) groups.set(keyOf(record), [...(groups.get(keyOf(record)) ?? []), record]);
  return [...groups];
}
