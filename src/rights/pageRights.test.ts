/*
 * Checks that loading the rights for a page waits for each of its modules and still rejects with
 * the reason of the one that failed. The stored menu has two entries for the same page, so both
 * modules are asked.
 */
import '#/platform/testing/browserStorage';
import { storage } from '#/core/session';
import { getModuleAuthTargets } from './modules';
import { loadPageRights } from './pageRights';

jest.mock('./modules', () => ({
  getModuleInfoByCode: (code: string) => ({ code }),
  getModuleAuthTargets: jest.fn(),
}));

test('a module whose rights cannot be loaded does not take those of the others from a page', async () => {
  const entry = (moduleCode: string) => ({ id: moduleCode, name: moduleCode, type: 'PlanPage', moduleCode });
  storage.saveProject('2001', '');
  storage.setActionRightsAll('2001', { availableMenus: [{ plans: entry('plans'), reports: entry('reports') }] });
  const loaded: unknown[] = [];
  // The failure comes at once and the other answer 10 ms later. If loading ended at the first
  // rejection, `loaded` would still be empty below.
  jest.mocked(getModuleAuthTargets).mockImplementation(async (_project, code) => {
    if (code === 'plans') throw new Error('503');
    await new Promise((answer) => setTimeout(answer, 10));
    loaded.push(code);
    return [];
  });
  await expect(loadPageRights('PlanPage')).rejects.toThrow('503');
  expect(loaded).toEqual(['reports']);
});
