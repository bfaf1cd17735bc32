import { sameId } from '#/core/ids';
import type { JsonReply } from '#/transport/request';
import type { KeyRecord, Mapping } from '../moduleOfflineData';

type Matches = (value: unknown, wanted: string) => boolean;

/** Returns the value at a dotted path, or undefined if the path leads nowhere. */
const memberAt = (record: unknown, path: string): { value: unknown } | undefined => {
  let value = record;
  for (const name of path.split('.')) {
    if (!value || typeof value !== 'object') return undefined;
    value = (value as Record<string, unknown>)[name];
  }
  return { value };
};

const equals: Matches = (value, wanted) => sameId(value as string, wanted);

/**
 * The request names several values, such as "SGDW,JLDW", or none for all. A record without a value matches every
 * request.
 */
const isNamed: Matches = (value, wanted) => !wanted || wanted.includes(String(value ?? ''));

/** The path of the stored reply from which a request is answered. */
export const storedPath = (dataUrl: string, { replaceKeys = [] }: Mapping, groups: readonly string[]): string =>
  replaceKeys.reduce((path, { index, dataKey }) => {
    const text = groups[index];
    // Some keys are written as patterns, with escaped braces.
    return text === undefined || !dataKey ? path : path.replaceAll(dataKey.replaceAll('\\', ''), () => text);
  }, dataUrl);

/** Selects the answer to a request from the stored reply, according to the mapping. */
export const select = (stored: JsonReply<unknown>, mapping: Mapping, groups: readonly string[]): JsonReply<unknown> => {
  const { retArray = false, filterKeys = [], multirecordKeys = [], dataFiled } = mapping;
  const records = [stored.data ?? []].flat() as unknown[];
  const reply = (selection: unknown[]) => ({ data: retArray ? selection : (selection[0] ?? {}) });

  const keys = filterKeys.length ? filterKeys : multirecordKeys;
  if (!keys.length) return reply(records);
  const matches = filterKeys.length ? equals : isNamed;
  const fits =
    (record: unknown) =>
    ({ index, dataKey }: KeyRecord) => {
      const wanted = groups[index];
      if (wanted === undefined || !dataKey) return true;
      const member = memberAt(record, dataKey);
      return member !== undefined && matches(member.value, wanted);
    };
  const found = records.filter((record) => record && keys.every(fits(record)));
  if (!dataFiled) return reply(found);
  const members = found.flatMap((record) => memberAt(record, dataFiled) ?? []);
  return reply(members.map(({ value }) => value || (retArray ? [] : {})));
};
