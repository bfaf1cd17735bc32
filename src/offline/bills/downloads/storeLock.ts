/**
 * The running downloads into the store of bills. The details and photos of a bill are stored before its row names them.
 */
const running = new Set<Promise<unknown>>();
let removing: Promise<void> | undefined;

/** Runs a download into the store, but not while files are being removed. */
export const runDownload = async (bring: () => Promise<void>): Promise<void> => {
  while (removing) await removing.catch(() => undefined);
  const arrival = bring();
  running.add(arrival);
  await arrival.finally(() => running.delete(arrival));
};

/** Removes files that no row names, after all running downloads have stored their rows. */
export const runRemoval = async (remove: () => Promise<void>): Promise<void> => {
  while (removing) await removing.catch(() => undefined);
  removing = Promise.allSettled(running)
    .then(remove)
    .finally(() => {
      removing = undefined;
    });
  await removing;
};
