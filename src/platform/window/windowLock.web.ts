/**
 * Takes a name for this window, which lets go of it by the result or when it ends; nothing while a living window has it.
 * Browsers have no locks on plain http; there every window gets the name.
 */
export const holdName = (name: string): Promise<(() => void) | undefined> =>
  new Promise((resolve, reject) => {
    if (!navigator.locks) return resolve(() => undefined);
    const hold = (lock: Lock | null) => {
      if (!lock) return resolve(undefined);
      return new Promise<void>((letGo) => resolve(letGo));
    };
    navigator.locks.request(name, { ifAvailable: true }, hold).catch(reject);
  });

/** The names that living windows hold, this one among them. */
export const heldNames = async (): Promise<readonly string[]> => {
  const { held = [] } = (await navigator.locks?.query()) ?? {};
  return held.flatMap(({ name }) => name ?? []);
};
