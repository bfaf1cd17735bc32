import { type RecordsOptions, useRecords } from './useRecords';

interface Options<T, Query> extends Omit<RecordsOptions<T, Query>, 'load' | 'keyOf'> {
  /** Nothing stands for no answer, which is a failure. */
  load: (query: Query) => Promise<T | null | undefined>;
}

const onlyOne = () => '';

/** One record, loaded and loaded again as `useRecords` does with a list. It stays in sight meanwhile. */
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
