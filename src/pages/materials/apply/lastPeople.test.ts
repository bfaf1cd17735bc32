/*
 * Checks removeFormerMembers against a local server, with a form that holds people from the last
 * delivery. Each test changes the roles in project 2001 or the current project, runs the removal
 * and then compares the people left in the form. The setup signs in and selects project 2001
 * first, because the removal reads the project from storage.
 */
import { clientAndServer } from '#/transport/testing/localServer';

const { server, client } = clientAndServer(() => ({
  ...(require('#/core/session') as typeof import('#/core/session')),
  ...(require('#/forms/engine') as typeof import('#/forms/engine')),
  ...(require('#/offline/storedReplies') as typeof import('#/offline/storedReplies')),
  ...(require('#/services/projects') as typeof import('#/services/projects')),
  ...(require('#/transport/request') as typeof import('#/transport/request')),
  ...(require('./lastPeople') as typeof import('./lastPeople')),
}));

const openForm = () =>
  client.makeForm(() => [
    { dataKey: 'acceptanceUserId', value: [{ userId: 41 }], props: { userTypes: ['SGDW'] } },
    { dataKey: 'supervisorUserId', value: [{ userId: 51 }], props: { userTypes: ['JLDW'] } },
  ]);
type Form = ReturnType<typeof openForm>;
const peopleIn = (form: Form) => form.fields.flatMap(({ value }) => value);

beforeEach(async () => {
  await server.reset();
  Object.assign(client.requestSlots, client.offlineAnswers);
  client.storage.saveLoginToken(await server.login('ligong'), '9041');
  client.storage.saveLastTenant('101');
  client.storage.saveProject('2001', '滨江花园一期');
});

test('a delivery is not announced to a supervisor who has left since the last one', async () => {
  // The device keeps a copy of the firms.
  await client.getCoperationCorpsList('2001', ['JLDW'], true);
  // User 51 stays in firm 22, but the role is no longer active. The list of firms fetched above
  // was stored before this change, so an answer from that copy would wrongly keep user 51.
  const path = '/pmbasic/projects/2001/coperationCorps/22/coperationRoles/51';
  await (await server.as('zhanggong'))(path, { method: 'PUT', body: { active: false } });
  const form = openForm();
  await client.removeFormerMembers(form);
  expect(peopleIn(form)).toEqual([{ userId: 41 }]);
});

test('the people stay if a message about another project is opened meanwhile', async () => {
  const form = openForm();
  const removal = client.removeFormerMembers(form);
  // The removal has already read its project id at this point, since that happens before its first
  // await. Both checks therefore go on with 2001 although storage now holds 2201.
  client.storage.saveProject('2201', '云杉里');
  await removal;
  expect(peopleIn(form)).toEqual([{ userId: 41 }, { userId: 51 }]);
});

test('a person who has changed firms does not receive a delivery for the former one', async () => {
  const firms = '/pmbasic/projects/2001/coperationCorps';
  const manager = await server.as('zhanggong');
  const body = { coperationAuthEnum: 'SGDW', coperationId: 904 };
  const { id } = (await manager(firms, { method: 'POST', body })).json<{ id: number }>();
  await manager(`${firms}/${id}/coperationRoles`, { method: 'POST', body: { userId: 41 } });
  // User 41 still works for a firm of type SGDW after this, namely the new one. A check by user id
  // alone would keep the person; deptId 200 limits the check to the former firm.
  await manager(`${firms}/21/coperationRoles/41`, { method: 'PUT', body: { active: false } });
  const form = client.makeForm(() => [
    { dataKey: 'acceptanceUserId', value: [{ userId: 41, deptId: 200 }], props: { userTypes: ['SGDW'] } },
  ]);
  await client.removeFormerMembers(form);
  expect(peopleIn(form)).toEqual([]);
});
