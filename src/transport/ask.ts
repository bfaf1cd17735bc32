import { type QueryValues, query } from './query';
import { type RequestOptions, requestJSON, requireData, requireList } from './request';

/** Reads records. No reply at all is a failure, so that no page takes it for an empty list. */
export const read = async <T>(path: string, values: QueryValues = {}, options?: RequestOptions): Promise<T> => {
  const text = query(values);
  return requireData(
    await requestJSON<T>(text ? `${path}?${text}` : path, { method: 'GET', online: true, asks: true, ...options }),
  );
};

/** Reads what a body asks for, where no address could hold it. */
export const ask = <T>(path: string, body: object): Promise<T> =>
  read<T>(path, {}, { method: 'POST', body: JSON.stringify(body) });

/**
 * Changes records. What the server refuses rejects. Give the `submitKey` of the opened form, so that a second try makes
 * no second record, and for a new one the proof `id`, so that it only counts as stored once it has one. Answers what the
 * server says of the change, which may be nothing.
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
  return requireData(
    await requestJSON<T>(path, { method, body: text, idempotencyKey: submitKey, proof, online: true, ...options }),
  );
};

/** Reads a list, which is empty where the server has nothing to say. */
export const readList = async <T>(...asked: Parameters<typeof read>): Promise<T[]> =>
  requireList({ data: await read<T[] | undefined>(...asked) });

/** Part of a long list; one of the two fields after the records tells whether more follow. */
export interface Page<T> {
  content: T[];
  last?: boolean;
  totalPages?: number;
  totalElements?: number;
}

/** The same page by page. */
export const readPage = async <T>(...asked: Parameters<typeof read>): Promise<Page<T>> => {
  const page = await read<Partial<Page<T>> | undefined>(...asked);
  return { ...page, content: page?.content ?? [] };
};
