import { clientAndServer } from '#/transport/testing/localServer';

const { server, client } = clientAndServer(() => ({
  ...(require('#/core/session') as typeof import('#/core/session')),
  ...(require('./FixPointService') as typeof import('./FixPointService')),
}));

test('a visit is not submitted under the name of the next user of the device', async () => {
  const { storage, FixPointService } = client;
  storage.saveLoginToken(await server.login('ligong'), '9041');
  storage.saveLastTenant('101');
  storage.saveTenant('41');
  storage.saveProject(2001, '');
  const path = '/safety/2001/fixedPointInspectionTasks/8001';
  await server.delay(path, 500);
  const visit = { description: '护栏松动', qualified: true };
  const sending = FixPointService.createFixPointInspection({ projectId: 2001, inspectionId: 8001 }, visit, 'visit', {
    current: {},
  });
  while ((await server.requests()).at(-1)?.path !== path) await new Promise((done) => setTimeout(done, 20));
  storage.saveLoginToken(await server.login('zhangjian'), '9031');
  await expect(sending).rejects.toThrow('用户或租户已切换');
  expect((await server.requests()).filter(({ method }) => method === 'PUT')).toEqual([]);
});
