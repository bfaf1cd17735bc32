/*
 * Checks which folders the local server exposes when a user changes project and when another user
 * follows. A fake platform server records the folder list of each running instance. The steps
 * build on each other, because the server module keeps its state between calls.
 */
import '#/platform/testing/browserStorage';
import { storage } from '#/core/session';
import * as platform from '#/platform/staticServer';
import { rootPath, userFolder } from '../../dataFolders';
import { LocalStaticServer } from './LocalStaticServer';

jest.mock('#/platform/staticServer');

test('only folders of the current user are served, for each project that the user has visited', async () => {
  const running: string[][] = [];
  jest.mocked(platform.createStaticServer).mockImplementation((_folder, _port, open = []) => ({
    start: async () => {
      // Simultaneous starts of one server pass the same array, so it is recorded once.
      if (!running.includes(open)) running.push(open);
      // Fails the start if the previous server has not been stopped first.
      if (running.length > 1) throw new Error('one at a time');
      return 'http://127.0.0.1:1';
    },
    stop: async () => void running.splice(running.indexOf(open), 1),
    isRunning: async () => running.includes(open),
  }));
  const enter = async (user: number, project: number) => {
    storage.saveLoginToken('token', user);
    storage.saveLastTenant('101');
    storage.saveProject(project, '');
    // The pictures of a page are requested at the same time.
    await Promise.all([1, 2, 3].map(() => LocalStaticServer.startServer()));
    return userFolder().slice(rootPath.length + 1);
  };
  const first = await enter(9001, 2001);
  const second = await enter(9001, 2002);
  expect(running).toEqual([expect.arrayContaining([first, second])]);
  // Project 2001 again, but the new user id discards the folders collected so far.
  const others = await enter(9002, 2001);
  expect(running).toEqual([expect.arrayContaining([others])]);
  expect(running[0]).not.toContain(first);
  expect(running[0]).not.toContain('CommonStoreData/9001');
});
