/**
 * Restarts the client in a project of a logged-in user: its memory is empty, but the disk is not. The named modules
 * keep no state that the tests check, so they are loaded only once. That makes many restarts affordable.
 */
export const lastingModules = (names: readonly string[]) => {
  const loaded = new Map<string, unknown>();
  const restart = (token: string) => {
    jest.resetModules();
    for (const name of ['#/core/session', ...names]) {
      const known = loaded.get(name) ?? jest.requireActual(name);
      loaded.set(name, known);
      jest.doMock(name, () => known);
    }
    const { storage } = loaded.get('#/core/session') as typeof import('#/core/session');
    storage.saveLoginToken(token, '9001');
    storage.saveLastTenant('101');
    storage.saveProject(2001, '');
    return storage;
  };
  return { loaded, restart };
};
