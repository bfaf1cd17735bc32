/** Works on all records, a few at a time, and answers in their order. */
export async function inTurns<T, Result>(
  records: readonly T[],
  work: (record: T) => Promise<Result>,
  atATime = 4,
): Promise<Result[]> {
  const results: Result[] = [];
  let next = 0;
  const take = async () => {
    while (next < records.length) {
      const index = next++;
      results[index] = await work(records[index] as T);
    }
  };
  await Promise.all(Array.from({ length: atATime }, take));
  return results;
}
