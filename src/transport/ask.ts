import { t } from '#/core/i18n';
import { hasContent } from './options';
import { type QueryValues, query } from './query';
import { RequestError, type RequestOptions, requestJSON, requireData, requireList } from './request';

/** Reads records. Rejects without a reply, so that no page shows an empty list instead. */
export const read = async <T>(path: string, values: QueryValues = {}, options?: RequestOptions): Promise<T> => {
  const text = query(values);
  return requireData(await requestJSON<T>(text ? `${path}?${text}` : path, options));
};

/** Returns a stored record from a reply. An empty one is an error: a form would open empty, and then erase the record. */
export const recordOf = <T>(record: T | null | undefined): T => {
  if (!record || !hasContent({ data: record })) throw new RequestError(t('服务器返回的数据无法读取'));
  return record;
};

/** Reads one stored record. */
export const readRecord = async <T>(...asked: Parameters<typeof read>): Promise<T> =>
  recordOf(await read<T | undefined>(...asked));

/** Reads records with a query that is too long for a URL. */
export const ask = <T>(path: string, body: object): Promise<T> =>
  read<T>(path, {}, { kind: 'read', method: 'POST', body: JSON.stringify(body) });

/**
 * Changes records, and rejects if the server refuses. Pass the `submitKey` of the form, so that a retry creates no
 * second record. For a new record pass the proof `id`, so that it only counts as stored once it has one. Returns the
 * reply, which may be empty.
 */
export const send = async <T>(
  method: 'POST' | 'PUT' | 'PATCH' | 'DELETE',
  path: string,
  body?: object,
  submitKey?: string,
  proof?: RequestOptions['proof'],
  options?: RequestOptions,
): Promise<T> => {
  const text = body && JSON.stringify(body);
  return requireData(await requestJSON<T>(path, { method, body: text, idempotencyKey: submitKey, proof, ...options }));
};

/** Reads a list. An empty reply is an empty list. */
export const readList = async <T>(...asked: Parameters<typeof read>): Promise<T[]> =>
  requireList({ data: await read<T[] | undefined>(...asked) });

/** Reads a list with a query that is too long for a URL. */
export const askList = async <T>(path: string, body: object): Promise<T[]> =>
  requireList({ data: await ask<T[] | undefined>(path, body) });

/** Part of a long list. `last` or `totalPages` shows whether more pages follow. */
export interface Page<T> {
  content: T[];
  last?: boolean;
  totalPages?: number;
  totalElements?: number;
}

/** Returns the records of a page. An empty reply has none, but a page without any members is an error. */
export const rowsOf = <T>(page: Partial<Page<T>> | null | undefined): T[] => {
  if (page && !hasContent({ data: page })) throw new RequestError(t('服务器返回的数据无法读取'));
  return requireList({ data: page?.content });
};

/** Returns a page of a reply, with its records. */
export const pageOf = <T>(page: Partial<Page<T>> | null | undefined): Page<T> => ({ ...page, content: rowsOf(page) });

/** Reads one page of a list. */
export const readPage = async <T>(...asked: Parameters<typeof read>): Promise<Page<T>> =>
  pageOf(await read<Partial<Page<T>> | undefined>(...asked));
