import { type RecordsOptions, useRecords } from './useRecords';

interface Options<T, Query> extends Omit<RecordsOptions<T, Query>, 'load' | 'keyOf'> {
  /** Null or undefined means that there was no reply, which is a failure. */
  load: (query: Query) => Promise<T | null | undefined>;
}

const onlyOne = () => '';

/** Loads a single record in the same way as `useRecords` loads a list. The record stays visible during a reload. */
export function useRecord<T, Query>({ load, ...options }: Options<T, Query>) {
  const { records, loading, error, retry, reload } = useRecords<T, Query>({
    ...options,
    load: async (_page, query) => {
      const record = await load(query);
      return record && [record];
    },
    keyOf: onlyOne,
  });
  return { record: records[0], isLoading: loading !== undefined, error, retry, reload };
}
