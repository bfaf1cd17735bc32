/** What is being brought to the store of bills: its details and photos lie there before its row names them. */
const arriving = new Set<Promise<unknown>>();
let tidying: Promise<void> | undefined;

/** Brings something to the store, but not while somebody tidies up there. */
export const arrive = async (bring: () => Promise<void>): Promise<void> => {
  while (tidying) await tidying.catch(() => undefined);
  const arrival = bring();
  arriving.add(arrival);
  await arrival.finally(() => arriving.delete(arrival));
};

/** Removes files that no row names, once everything that was on its way has its row. */
export const tidyUp = async (remove: () => Promise<void>): Promise<void> => {
  while (tidying) await tidying.catch(() => undefined);
  tidying = Promise.allSettled(arriving)
    .then(remove)
    .finally(() => {
      tidying = undefined;
    });
  await tidying;
};
