/*
 * Checks that `pickAction` settles the project before it starts the picker. The fake picker
 * switches from project 2001 to 2002 while it runs, and the file must still turn up under 2001.
 */
import '#/platform/testing/browserStorage';
import { storage } from '#/core/session';
import { OfflineManager2 } from '#/offline/fileTasks';
import { folders, writeFile } from '#/platform/storage/files';
import type { PageView } from '../PageView';
import { pickAction } from './pickAnswer';

test('a photo for a web module is stored in the project of the module, although it is ready only in another one', async () => {
  storage.saveLastTenant('101');
  storage.saveProject(2001, '');
  const path = `${folders.temp}/a.jpg`;
  await writeFile(path, 'a');
  const { run } = pickAction(async () => {
    storage.saveProject(2002, '');
    return { files: [{ path, name: 'a.jpg' }], ok: true };
  });
  await run({ callBack: 'onPhoto', needUpload: false, moduleCode: 'patrol' }, {} as PageView);
  // The query names no project, so the first one is made current again before it.
  storage.saveProject(2001, '');
  expect((await OfflineManager2.queryFiles({ moduleCode: 'patrol' })).data).toMatchObject([{ name: 'a.jpg' }]);
});
