/*
 * Runs the offline form queue against a local server and checks when a to-do accepts a form, what
 * survives a restart and how a damaged queue file is handled. The helpers read the shared `client`
 * at call time, so after each `client = restart()` they work with the new one and find only what
 * was kept on the device. Before each test the queues are emptied and the to-dos loaded anew, and
 * the test starts in offline mode.
 */
import { startServerForClient } from '#/services/testing/localServer';
import { restarter } from '../testing/restart';

let server: Awaited<ReturnType<typeof startServerForClient>>;
let restart: ReturnType<typeof restarter>;
let client: ReturnType<typeof restart>;
let storage: typeof import('#/core/session').storage;
const told = jest.fn();

beforeAll(async () => {
  server = await startServerForClient();
  restart = restarter();
  ({ storage } = require('#/core/session') as typeof import('#/core/session'));
  const { Toast } = require('#/widgets/Toast') as typeof import('#/widgets/Toast');
  jest.spyOn(Toast, 'info').mockImplementation(told);
});
afterAll(() => server.close());

/**
 * With the data type this makes the to-do's key, "quality-20001", so the form, the to-do and the
 * refusal all concern one record.
 */
const id = 20_001;
const rectify = '/quality/2001/qualityRectification/commit';
const answer = () =>
  client.saveCacheForm({
    url: rectify,
    method: 'post',
    formId: id,
    dataType: 'quality',
    body: { inspectionId: id, flawId: id, description: '已修补' },
  });

const todo = async () => (await client.TaskManager.taskDataTaskQueue()).findTask(`quality-${id}`);
const forms = () => client.TaskManager.formDataTaskQueue();
const refusal = () => client.checkCacheFormInfo(id, 'quality');

/**
 * Resolves at the first callback that carries a message; callbacks without one are passed over.
 */
const send = async () => {
  const queue = await forms();
  await new Promise((done) => {
    queue.startAllTask(client.TaskItemStates.formPending, (_ok, message) => message && done(message));
  });
};

beforeEach(async () => {
  await server.reset();
  client = restart();
  storage.saveLoginToken(await server.login('ligong'), '9041');
  storage.saveLastTenant('101');
  storage.saveProject(2001, '');
  client.setOfflineModal(false);
  // Forms go first, because a waiting form would hold its to-do through the next load.
  await (await forms()).clearTask();
  await (await client.TaskManager.taskDataTaskQueue()).clearTask();
  await client.loadTaskDataQuene(false);
  client.setOfflineModal(true);
});

test('a to-do takes one form: it opens again when that is deleted, and stays closed once it was sent', async () => {
  expect(refusal()).toBe('');
  await answer();
  // After a restart the refusal can only come from the stored queue, not from memory.
  client = restart();
  await expect(answer()).rejects.toThrow('已经存在为同步单据，不支持重复操作，请处理后重试');
  await (await forms()).clearTask();
  expect(refusal()).toBe('');

  await answer();
  await server.fail(rectify, { status: 400, body: { message: '期限已过' } });
  await send();
  expect((await forms()).taskItems).toMatchObject([{ errorMsg: '期限已过', taskItemState: { code: 'failed' } }]);
  expect(refusal()).toBe('已经存在同步失败单据，请处理后重试');
  await (await forms()).startTask({ id: (await forms()).taskItems[0]?.id ?? '' });
  // The queue may still be running here; `setImmediate` lets its pending work proceed between
  // checks.
  while ((await forms()).isRunning) await new Promise(setImmediate);
  // With the sent form gone, `checkCacheFormInfo` has only the to-do's own state to go by.
  await (await forms()).clearTask(client.TaskItemStates.synchronized);
  client = restart();
  expect((await todo())?.state?.name).toBe('已同步');
  expect(refusal()).toBe('已经存在已经同步单据，不支持重复操作，请处理后重试');
});

test('to-dos follow the server, but one whose form waits stays, also when the cache is cleared', async () => {
  await answer();
  const queue = await client.TaskManager.taskDataTaskQueue();
  const [other] = queue.taskItems.filter(({ formId }) => String(formId) !== String(id));
  if (!other) throw new Error('one to-do is not enough');
  // A changed time on one to-do makes the next load count exactly one change.
  await queue.saveTask(Object.assign(other, { updateTime: 1 }));
  await client.loadTaskDataQuene(false);
  expect(told).toHaveBeenCalledWith('有1条待办数据变更，需要您重新下载', 3);
  expect(queue.taskItems.filter(({ isDataUpdate }) => isDataUpdate)).toMatchObject([{ id: other.id }]);

  const list = '/statistic/offline/app/queryCurrentOffLines/:projectId';
  // An answer without a list must leave the to-dos alone, whereas the empty list below removes
  // those without a waiting form.
  await server.fail(list, { status: 200, body: {} });
  await expect(client.loadTaskDataQuene(false)).rejects.toThrow('服务器没有返回数据');
  expect(queue.taskItems.length).toBeGreaterThan(1);
  await server.fail(list, { status: 200, body: [] });
  await client.loadTaskDataQuene(false);
  await client.clearCache();
  client = restart();
  expect((await client.TaskManager.taskDataTaskQueue()).taskItems).toMatchObject([{ id: `quality-${id}` }]);
  await send();
  expect((await forms()).loadTaskItems(client.TaskItemStates.synchronized)).toHaveLength(1);
});

test('a queue that cannot be read is an error, not an empty one', async () => {
  await answer();
  const { readDir, writeFile } = require('#/platform/files') as typeof import('#/platform/files');
  const [file] = await readDir(`${client.userFolder()}/taskQuene/formDataTask`);
  await writeFile(file?.path ?? '', '{"pl');
  client = restart();
  await expect(forms()).rejects.toThrow('JSON');
  // Saving must fail too, rather than start from an empty queue.
  await expect(answer()).rejects.toThrow('JSON');
  await writeFile(file?.path ?? '', '{"place":1,"item":{"id":"x"}}');
  // No restart comes before this, so a failed read must not be remembered.
  expect((await forms()).taskItems).toEqual([{ id: 'x' }]);
});
