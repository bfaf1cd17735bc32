import { Unavailable } from '../unavailable';

/** Rejects with `reason` after `time`, because some calls to the system never end. Without `time` there is no limit. */
export const withTimeout = <Result>(
  time: number | undefined,
  work: Promise<Result>,
  reason: string,
): Promise<Result> => {
  if (!time) return work;
  let timer: ReturnType<typeof setTimeout>;
  const late = new Promise<never>((_, fail) => {
    timer = setTimeout(() => fail(new Unavailable(reason)), time);
  });
  return Promise.race([work, late]).finally(() => clearTimeout(timer));
};
