/*
 * Checks that the paths DirManager builds stay inside their folders and that clearing deletes only
 * the current project's files, each time with a session set up by `enter`.
 */
import '#/platform/testing/browserStorage';
import { storage } from '#/core/session';
import { exists, writeFile } from '#/platform/storage/files';
import { DirManager } from './DirManager';

/**
 * The session must be saved before the instance is created, because it fixes its project name
 * then. The space after the phone number is trimmed from that name.
 */
const enter = (projectId: number) => {
  storage.saveUserInfo({ accountInfo: { phone: '13800003001 ' } } as Parameters<typeof storage.saveUserInfo>[0]);
  storage.saveLastTenant('101');
  storage.saveProject(projectId, '');
  return new DirManager();
};

test('names from the server and from users never lead out of their folder', () => {
  const folders = enter(2001);
  expect(folders.getProjectName()).toBe('13800003001_101_2001');
  const paths = [
    folders.getModelPathByVersionIndex('../..', '..'),
    folders.getDocumentPathById('f1', 'a.b/../../c'),
    folders.getImagePathByName('../x.png'),
  ];
  // Compares whole segments, since dots may remain within a name: '../..' becomes '.._..', while a
  // bare '..' becomes '_'.
  for (const path of paths) expect(path.split('/')).not.toContain('..');
  expect(folders.getDocumentPathById('f1', 'plan.final.pdf')).toMatch(/\/document\/f1\.pdf$/);
  // Without a dot, `lastIndexOf` gives -1, which is raised to 0, so the whole name follows the id.
  expect(folders.getDocumentPathById('f1', 'README')).toMatch(/\/document\/f1README$/);
});

test('clearing one project leaves the others, and its folders exist again', async () => {
  const other = enter(2002).getDocumentPathById('f1', 'a.pdf');
  await writeFile(other, 'x');
  const folders = enter(2001);
  const own = folders.getDocumentPathById('f1', 'a.pdf');
  await writeFile(own, 'x');
  await folders.clear();
  expect([await exists(own), await exists(other)]).toEqual([false, true]);
  // `clear` removes the project folder with its markers, so this one must have been written anew.
  expect(await exists(`${folders.getImagePath()}/.nomedia`)).toBe(true);
});
