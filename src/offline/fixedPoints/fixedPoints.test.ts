import { startServerForClient } from '#/services/testing/localServer';

let server: Awaited<ReturnType<typeof startServerForClient>>;
let storage: typeof import('#/core/session').storage;
let offline: typeof import('.');
const told = jest.fn();

beforeAll(async () => {
  URL.createObjectURL = () => 'blob:photo';
  server = await startServerForClient();
  ({ storage } = require('#/core/session') as typeof import('#/core/session'));
  const { Toast } = require('#/widgets/Toast') as typeof import('#/widgets/Toast');
  jest.spyOn(Toast, 'info').mockImplementation(told);
  offline = require('.') as typeof import('.');
});
afterAll(() => server.close());

const enterAs = async (account: string, memberId: string) => {
  storage.saveLoginToken(await server.login(account), '9041');
  storage.saveLastTenant('101');
  storage.saveTenant(memberId);
  storage.saveProject(2001, '');
};

beforeEach(async () => {
  await server.reset();
  told.mockClear();
  await enterAs('ligong', '41');
});

const photo = { name: '护栏.jpg', length: 3, file: new Blob(['jpg']), randomKey: 'photo-1' };
const visit = (inspectionId: number, props: object) => ({
  projectId: '2001',
  inspectionId,
  submitKey: `visit-${inspectionId}`,
  props: { description: '护栏松动', files: [photo], ...props } as never,
});
const open = () => offline.FixPointOfflineStore.open('2001');
const idsIn = async (state?: string) => (await (await open()).queryList({ state })).content.map(({ id }) => id);
const onServer = async (id: number) =>
  (await (await server.as('ligong'))(`/safety/2001/fixedPointInspectionTasks/${id}`)).json<Record<string, unknown>>();

test('a visit that was handed in without a network reaches the server once, with its photo', async () => {
  await offline.downloadList('2001');
  expect(await idsIn('0')).toEqual([8001, 8002, 8003, 8004]);
  expect(await idsIn()).toContain(8005);
  expect(await (await open()).saveFixPointInfoById(visit(8001, { qualified: false }))).toBe(true);
  // Nothing takes a result back: neither a later draft nor the next download.
  expect(await (await open()).saveFixPointInfoById(visit(8001, {}))).toBe(false);
  await offline.downloadList('2001');
  expect(await idsIn('1')).toEqual([8001]);

  await server.fail('/safety/:projectId/fixedPointInspectionTasks/:id', { method: 'PUT', status: 503 });
  await offline.asyncFixPoint('2001');
  expect(told).not.toHaveBeenCalledWith('定点巡视离线数据同步完成！');
  expect((await onServer(8001)).committed).toBeNull();

  await Promise.all([offline.asyncFixPoint('2001'), offline.asyncFixPoint('2001')]);
  expect(told).toHaveBeenCalledWith('定点巡视离线数据同步完成！');
  expect(await onServer(8001)).toMatchObject({
    committed: 1,
    qualified: false,
    description: '护栏松动',
    files: [{ objectId: expect.any(String), name: '护栏.jpg' }],
  });
  const sent = (await server.requests()).filter(({ method, path }) => method === 'PUT' && path.endsWith('/8001'));
  expect(sent).toHaveLength(2);
  expect(await (await open()).getAsyncFixPointList()).toEqual([]);
});

test('a visit that a colleague has handed in meanwhile is given up, and the user hears why', async () => {
  await offline.downloadList('2001');
  await (await open()).saveFixPointInfoById(visit(8002, { qualified: true }));
  const body = { description: '正常', files: [{ objectId: 'ob-1' }], qualified: true };
  await (await server.as('ligong'))('/safety/2001/fixedPointInspectionTasks/8002', { method: 'PUT', body });
  await offline.asyncFixPoint('2001');
  expect(told).toHaveBeenCalledWith('定点巡视离线数据同步失败：该任务已提交', 2);
  expect(await (await open()).getAsyncFixPointList()).toEqual([]);
  expect((await onServer(8002)).description).toBe('正常');
});

test('a saved record opens again as it was left, and another user of the device finds none of it', async () => {
  await offline.downloadList('2001');
  await (await open()).saveFixPointInfoById(visit(8002, { description: '待复核' }));
  expect(await (await open()).getFixPointInspectionDetail(8002)).toMatchObject({
    committed: 0,
    description: '待复核',
    files: [{ name: '护栏.jpg', file: expect.any(Blob) }],
  });
  expect(await (await open()).saveFixPointInfoById(visit(9999, {}))).toBe(false);
  await enterAs('wangwu', '61');
  expect(await idsIn()).toEqual([]);
});
