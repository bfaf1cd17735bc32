/*
 * Follows stored data through measuring and clearing, with a client that talks to a local test
 * server. The tests share one logged-in user and project, and they check both what disappears and
 * what has to stay.
 */
import { clientAndServer } from '#/transport/testing/localServer';

/**
 * The modules are required inside the function, so these calls run when clientAndServer uses it
 * and not while this module is being imported.
 */
const load = () => ({
  ...(require('#/core/session') as typeof import('#/core/session')),
  ...(require('#/offline/documentTransfers') as typeof import('#/offline/documentTransfers')),
  ...(require('#/offline/dataFolders') as typeof import('#/offline/dataFolders')),
  ...(require('#/offline/waitingForms') as typeof import('#/offline/waitingForms')),
  ...(require('#/offline/fixedPoints') as typeof import('#/offline/fixedPoints')),
  ...(require('#/offline/waitingForms/countUnsentForms') as typeof import('#/offline/waitingForms/countUnsentForms')),
  ...(require('#/offline/projectQueues') as typeof import('#/offline/projectQueues')),
  ...(require('./localData') as typeof import('./localData')),
});

const { server, client } = clientAndServer(load);

beforeAll(async () => {
  client.storage.saveLoginToken(await server.login('zhanggong'), '9001');
  client.storage.saveLastTenant('101');
  client.storage.saveProject(2001, '');
});

test('documents that were downloaded from the lists count as stored data, and are cleared with it', async () => {
  const place = { containerId: '701', projectId: 2001, folderName: '项目文档' };
  // The record declares a size of 0, so the positive size expected below cannot come from this
  // field.
  const file = { fileId: '7021', name: '施工组织设计.pdf', size: 0, versionIndex: 1 };
  const transfers = client.fileTask();
  await transfers.addDownloadTask(file, place);
  transfers.runTask();
  // The download is not awaited, so this polls up to 100 times with pauses of 20 ms, about two
  // seconds. Running out of tries raises no error here; the next expectation has to notice it.
  for (let tries = 0; tries < 100 && !(await transfers.isDownload(file)); tries++)
    await new Promise((resolve) => setTimeout(resolve, 20));
  expect(await client.downloadedSize()).toBeGreaterThan(0);
  await client.clearLocalData();
  expect([await transfers.isDownload(file), await client.downloadedSize()]).toEqual([null, 0]);
});

test('clearing the stored data keeps unsent forms, and no data counts as downloaded afterwards', async () => {
  const { OfflineBasicData, TaskItemStates, TaskManager, loadBasicDataQuene, saveCacheForm } = client;
  expect(await client.countUnsentForms()).toBe(0);
  await saveCacheForm({ url: '/quality/2001/qualityInspection/commit', method: 'POST', body: { description: '渗水' } });
  const [item] = (await loadBasicDataQuene()).taskItems;
  if (item) item.taskItemState = TaskItemStates.finished;
  await OfflineBasicData().saveData('/replies', 'x'.repeat(1_300_000));
  // 1,300,000 / 1,048,576 is 1.2397, which is cut to 1.23. Rounding would give 1.24.
  expect(await client.localDataSize()).toBe('1.23M');

  await client.clearLocalData();
  // The text is empty for any total below 0.01M, about 10 KB, so this does not prove that zero
  // bytes remain.
  expect(await client.localDataSize()).toBe('');
  expect(await client.countUnsentForms()).toBe(1);
  // Visits to fixed points are stored separately.
  const visits = await client.FixPointOfflineStore.open(2001);
  await visits.replace([{ task: { id: 8001 } }]);
  const props = { description: '护栏松动' };
  await visits.saveFixPointInfoById({ projectId: 2001, inspectionId: 8001, submitKey: 'visit', props });
  // The visit adds to the form that survived the clearing: 1 + 1.
  expect(await client.countUnsentForms()).toBe(2);
  expect((await TaskManager.basicDataTaskQueue()).taskItems).toEqual([]);
});
