/*
 * Compares what one file offers in a list with what it offers once it is opened, under the same
 * module and rights. The two orders differ because each function returns its actions in the order
 * in which it names them.
 */
import '#/platform/testing/browserStorage';
import type { DocPrivilege } from '#/services/documents';
import { toFolderPlace } from './place';
import { actionsFor, actionsForOpened } from './rights';

const all: DocPrivilege = { view: true, download: true, create: true, update: true, delete: true };
const documents = 'Tellan_Document_For_Mobile';
const drawings = 'Demo_Drawing_For_Mobile';

// Sharing needs the right to download, so it disappears along with it. With reading only, the list
// drops the task for lack of `update`, which the opened file doesn't check.
test.each<[string, string, DocPrivilege, inList: string[], opened: string[]]>([
  ['all rights', drawings, all, ['download', 'share', 'task'], ['share', 'task', 'download']],
  ['no download', drawings, { ...all, download: false }, ['task'], ['task']],
  ['reading only', drawings, { view: true, download: true }, ['download', 'share'], ['share', 'task', 'download']],
  ['a module with attachments', documents, all, ['download', 'share', 'task'], ['share', 'download']],
])('what a file offers in its list and when it is open: %s', (_case, moduleCode, userPrivilege, inList, opened) => {
  const place = toFolderPlace({ containerId: 701, moduleCode, userPrivilege });
  const offered = actionsFor('DocProjectFileListView', place, { fileId: 1, name: '图纸目录.pdf', createTimeShow: '' });
  // The list can also offer actions such as copying or deleting, which an opened file never has.
  expect(offered.filter((action) => ['share', 'task', 'download'].includes(action))).toEqual(inList);
  expect(actionsForOpened({ containerId: 701, moduleCode, userPrivilege })).toEqual(opened);
});
