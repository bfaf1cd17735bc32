/*
 * Prepares server replies and checks how the client assembles the user's waiting step from them.
 * The replies must be in place before the call, since one call reads the list, the step, its
 * predecessors and the choices of its form fields.
 */
import { clientAndServer } from '#/transport/testing/localServer';

const { server, client } = clientAndServer(() => ({
  ...(require('../session/login') as typeof import('../session/login')),
  ...(require('./index') as typeof import('./index')),
}));

const answer = (path: string, body: unknown) => server.fail(path, { status: 200, body });

test('the step that waits for the user has its form and the earlier steps', async () => {
  await client.openSession('zhanggong', await server.login('zhanggong'));
  const list = '/flow-app/v4/flow/runtime/tasks/my-tasks';
  await answer(list, { data: [] });
  expect(await client.flowAppMyTasks(2001, 701)).toBeUndefined();

  const task = '/flow-engine-service/v4/runtime/tasks/5';
  // Only the first step counts: nothing is prepared for step 6.
  await answer(list, { data: [{ id: 5, name: '监理审核' }, { id: 6 }] });
  await answer(task, { id: 5, configuration: { approveForm: [{ id: 'opinion' }] } });
  await answer(`${task}/before-tasks`, [{ id: 4 }]);
  await answer(`${task}/approve-form-fields/opinion/datasource`, ['同意']);
  expect(await client.flowAppMyTasks(2001, 701, {}, 'flow/Start', 0, 0)).toEqual({
    id: 5,
    name: '监理审核',
    beforeTasks: [{ id: 4 }],
    approveForms: [{ id: 'opinion', datasource: ['同意'] }],
  });
  // The list was requested twice. The last request is the one with size 0, which must go out as
  // 10000.
  const asked = (await server.requests()).filter(({ path }) => path === list).at(-1);
  expect(asked?.query).toMatchObject({ size: '10000', businessKey: '701', mgtGroupId: '2001', formId: 'flow/Start' });
});
