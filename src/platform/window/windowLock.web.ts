/**
 * Reserves a name for this window until the result is called or the window closes. Returns nothing while another window
 * has it. On plain http browsers have no locks, so every window gets the name.
 */
export const lockName = (name: string): Promise<(() => void) | undefined> =>
  new Promise((resolve, reject) => {
    if (!navigator.locks) return resolve(() => undefined);
    const hold = (lock: Lock | null) => {
      if (!lock) return resolve(undefined);
      return new Promise<void>((letGo) => resolve(letGo));
    };
    navigator.locks.request(name, { ifAvailable: true }, hold).catch(reject);
  });

/** The names that all open windows have reserved, including this one. */
export const lockedNames = async (): Promise<readonly string[]> => {
  const { held = [] } = (await navigator.locks?.query()) ?? {};
  return held.flatMap(({ name }) => name ?? []);
};
