/*
 * Tests the saving of patrol visits against a local test server, above all where two things
 * overlap: a change of user, a running download, a photo not yet uploaded or a visit still waiting
 * on the device. Most tests sign in through `enter` and then call the service or the offline store
 * directly. Delayed replies and polling of the server's request log put each overlap at a known
 * point.
 */
import { sameId } from '#/core/ids';
import type { ToDoItem } from '#/records/todo';
import { clientAndServer } from '#/transport/testing/localServer';

/**
 * The modules are required inside the callback, so they load when the helper calls it and not
 * together with this file.
 */
const { server, client } = clientAndServer(() => ({
  ...(require('#/core/session') as typeof import('#/core/session')),
  ...(require('./FixPointService') as typeof import('./FixPointService')),
}));

/**
 * Signs in and selects tenant, member and project 2001. The second value saved with the token is
 * built from the member: '41' gives '9041'.
 */
const enter = async (account: string, memberId: string) => {
  const { storage } = client;
  storage.saveLoginToken(await server.login(account), `90${memberId}`);
  storage.saveLastTenant('101');
  storage.saveTenant(memberId);
  storage.saveProject(2001, '');
};

test('a visit is not submitted under the name of the next user of the device', async () => {
  const { storage, FixPointService } = client;
  await enter('ligong', '41');
  const next = await server.login('zhangjian');
  const path = '/safety/2001/fixedPointInspectionTasks/8001';
  // Because `opened.current` is set below, the service first requests the task to compare records.
  // The delay holds it there, after it has noted the user and before it checks the user again.
  await server.delay(path, 500);
  const visit = { description: '护栏松动', qualified: true };
  const sending = FixPointService.createFixPointInspection({ projectId: 2001, inspectionId: 8001 }, visit, 'visit', {
    current: {},
  });
  // Waits until the request for the task has reached the server, so that the change of user falls
  // into the delay.
  while ((await server.requests()).at(-1)?.path !== path) await new Promise((done) => setTimeout(done, 20));
  storage.saveLoginToken(next, '9031');
  await expect(sending).rejects.toThrow('用户或租户已切换');
  // The rejection alone wouldn't prove that nothing was sent, so the server's log is checked as
  // well.
  expect((await server.requests()).filter(({ method }) => method === 'PUT')).toEqual([]);
});

test('visits that are sent during the first download of the tasks are not overwritten by it', async () => {
  const { FixPointOfflineStore, downloadList } =
    require('#/offline/fixedPoints') as typeof import('#/offline/fixedPoints');
  await enter('ligong', '41');
  const last = '/safety/2001/fixedPointInspectionTasks/8003';
  // Holds the download at task 8003 for a second, which leaves time to send the two visits.
  await server.delay(last, 1000, { method: 'GET' });
  const download = downloadList('2001');
  while ((await server.requests()).at(-1)?.path !== last) await new Promise((done) => setTimeout(done, 20));
  const send = (inspectionId: number, visit: object) =>
    client.FixPointService.createFixPointInspection({ projectId: 2001, inspectionId }, visit, `visit-${inspectionId}`);
  // This visit has a result, so it is submitted and its task must leave the list of open tasks.
  // The next one has only a description, so its task stays open with the new text.
  await send(8001, {
    description: '护栏松动',
    qualified: true,
    files: [{ objectId: 'ob-1', name: '护栏.jpg', length: 3 }],
  });
  await send(8002, { description: '箱门已关' });
  // The download ends after both visits were sent, so tasks that it read earlier could overwrite
  // them.
  await download;
  const store = await FixPointOfflineStore.open('2001');
  expect((await store.queryList({ state: '0' })).content.map(({ id }) => id)).toEqual([8002, 8003, 8004]);
  expect(await store.getFixPointInspectionDetail(8002)).toMatchObject({ description: '箱门已关' });
});

test('a user who continues a saved visit is not taken for a colleague if its photo was uploaded only with it', async () => {
  // `withServerFiles` replaces the ids of local files only if `requestSlots.storeFiles` is set.
  require('#/app/fillSlots');
  const { saveCacheFilePfo } = require('#/offline/waitingForms') as typeof import('#/offline/waitingForms');
  const { ActionModal } = require('#/widgets/dialogs/ActionModal') as typeof import('#/widgets/dialogs/ActionModal');
  // jsdom doesn't implement this function.
  URL.createObjectURL = () => 'blob:photo';
  await enter('ligong', '41');
  const { id, ...photo } = (await saveCacheFilePfo({ name: '护栏.jpg', length: 3, file: new Blob(['jpg']) })).data;
  // Answers the question with cancel, so an unexpected dialog makes the save return 'nobody'
  // instead of leaving it waiting.
  const asked = jest.spyOn(ActionModal, 'alertConfirmNormal').mockImplementation((_title, _text, cancel) => {
    cancel?.onPress?.();
  });
  // Both saves share this object. The first one puts its saved record into `current`, and the
  // second is compared with that.
  const opened = { current: await client.FixPointService.getFixPointInspectionDetail(2001, 8003) };
  // Each call passes the photo with its local id again, as a form that stays open would.
  const save = (more: object, key: string) =>
    client.FixPointService.createFixPointInspection(
      { projectId: 2001, inspectionId: 8003 },
      { description: '护栏松动', files: [{ ...photo, objectId: id }], ...more },
      key,
      opened,
    );
  expect(await save({}, 'draft')).toBe('server');
  expect(await save({ qualified: true }, 'visit')).toBe('server');
  expect(asked).not.toHaveBeenCalled();
});

test('a visit that waits on this device is no longer a to-do, and a refused one is marked', async () => {
  require('#/app/fillSlots');
  const { getToDoList } = require('#/records/todo') as typeof import('#/records/todo');
  const { FixPointOfflineStore, downloadList } =
    require('#/offline/fixedPoints') as typeof import('#/offline/fixedPoints');
  await enter('ligong', '41');
  await downloadList('2001');
  const store = await FixPointOfflineStore.open('2001');
  for (const inspectionId of [8001, 8002]) {
    const props = { description: '护栏松动', qualified: true };
    // Written straight to the store, because the service would send the visits while the server
    // can be reached.
    await store.saveFixPointInfoById({ projectId: '2001', inspectionId, submitKey: `visit-${inspectionId}`, props });
  }
  const refused = (await store.getAsyncFixPointList()).find(({ inspectionId }) => sameId(inspectionId, 8002));
  if (refused) await store.markRefused(refused, '任务已关闭');
  // The promise keeps the list of the first callback; later calls have no effect on it.
  const todos = await new Promise<ToDoItem[]>((done) => void getToDoList({ projectId: '2001' }, done));
  const find = (id: number) => todos.find((todo) => todo.id === id);
  expect([find(8001), find(8002)?.unsent]).toEqual([undefined, { problem: '任务已关闭' }]);
});

// Project 2001 is entered in both cases. The first code fits it, but its point has no task of the
// user; the second names project 2002 and is refused before tasks are requested.
test.each([
  [2001, 8104, '该巡视点没有您的任务'],
  [2002, 8201, '当前项目与巡视点项目不一致'],
])('a scanned code of project %s at a point without a task of the user says why no form opens', async (...code) => {
  const [projectId, pointId, reason] = code;
  const { Toast } = require('#/widgets/overlay/Toast') as typeof import('#/widgets/overlay/Toast');
  const told = jest.spyOn(Toast, 'info').mockReturnValue(undefined as never);
  await enter('ligong', '41');
  const data = `/fixpoint?projectId=${projectId}&pointId=${pointId}`;
  await client.FixPointService.runMyTask({ data, type: 'qr' }, null);
  expect(told).toHaveBeenLastCalledWith(reason);
});
