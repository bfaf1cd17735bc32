import { startServerForClient } from '#/services/testing/localServer';

test('a draft in which somebody was left open does not get the person of the last patrol', async () => {
  const server = await startServerForClient();
  const { storage } = require('#/core/session') as typeof import('#/core/session');
  const { setLastSegment } = require('#/services/kept/localValues') as typeof import('#/services/kept/localValues');
  const { loadStart } = require('./startValues') as typeof import('./startValues');
  storage.saveLoginToken(await server.login('zhangjian'), '9031');
  storage.saveLastTenant('101');
  storage.saveTenant('31');
  storage.saveProject(2001, '');
  setLastSegment({ id: 1, name: '一标段' }, 'othersInspections');
  expect((await loadStart('othersInspections', {})).bill).toMatchObject({ responsibleUserName: '李工' });

  const draft = { segmentId: 2, segmentName: '二标段', description: '裸土未覆盖', qcState: 'staged' };
  const path = '/statistic/2001/projectInspections/othersInspections';
  const answer = await (await server.as('zhangjian'))(path, { method: 'POST', body: draft });
  const { id } = answer.json<{ id: number }>();
  const { bill, usualAt } = await loadStart('othersInspections', { id, inspectionType: 'othersInspections' });
  for (const people of [bill, usualAt({ segmentId: 2 })]) expect(people).not.toHaveProperty('responsibleUserId');
  await server.close();
});
