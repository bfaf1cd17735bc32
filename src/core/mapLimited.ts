const AT_A_TIME = 4;

/** Processes all records, a few at a time, and returns the results in the same order. */
export async function mapLimited<T, Result>(
  records: readonly T[],
  work: (record: T) => Promise<Result>,
): Promise<Result[]> {
  const results: Result[] = [];
  let next = 0;
  const take = async () => {
    while (next < records.length) {
      const index = next++;
      results[index] = await work(records[index] as T);
    }
  };
  await Promise.all(Array.from({ length: AT_A_TIME }, take));
  return results;
}
