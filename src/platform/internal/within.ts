import { Unavailable } from '../unavailable';

/** Some work of the system never ends; the user then hears why. Without a time it may take as long as it likes. */
export const within = <Result>(time: number | undefined, work: Promise<Result>, reason: string): Promise<Result> => {
  if (!time) return work;
  let timer: ReturnType<typeof setTimeout>;
  const late = new Promise<never>((_, fail) => {
    timer = setTimeout(() => fail(new Unavailable(reason)), time);
  });
  return Promise.race([work, late]).finally(() => clearTimeout(timer));
};
