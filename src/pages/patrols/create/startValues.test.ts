/*
 * Checks with which values a patrol form begins, by running the client's own modules against a
 * local test server. The tests first leave traces on the device, such as a last place or a last
 * patrol, or change the project on the server. Then they load the start values and look at the
 * bill, the remembered people or the values of a form built from them. Device storage and server
 * are reset before each test, so no test depends on another.
 */
import { clientAndServer } from '#/transport/testing/localServer';

/**
 * Merges the exports into one flat client object. If two modules export the same name, the later
 * one in this list wins.
 */
const load = () => ({
  ...(require('#/core/session') as typeof import('#/core/session')),
  ...(require('#/bills/lastPlace') as typeof import('#/bills/lastPlace')),
  ...(require('#/forms/engine') as typeof import('#/forms/engine')),
  ...(require('#/forms/engine/useForm') as typeof import('#/forms/engine/useForm')),
  ...(require('#/offline/storedReplies') as typeof import('#/offline/storedReplies')),
  ...(require('#/transport/request') as typeof import('#/transport/request')),
  ...(require('#/core/kept/localValues') as typeof import('#/core/kept/localValues')),
  ...(require('./kinds') as typeof import('./kinds')),
  ...(require('./lastPatrol') as typeof import('./lastPatrol')),
  ...(require('./startValues') as typeof import('./startValues')),
});

const { server, client } = clientAndServer(load);
// The server is reset before the login, and the storage before the token, tenant and project are
// saved, because a later reset would wipe them. Project 2001 is also the one in the server paths
// below.
beforeEach(async () => {
  await server.reset();
  client.storage.resetStorageData();
  client.storage.saveLoginToken(await server.login('zhangjian'), '9031');
  client.storage.saveLastTenant('101');
  client.storage.saveTenant('31');
  client.storage.saveProject(2001, '');
});

const type = 'othersInspections';

test('a draft without a responsible person does not get the one of the last patrol', async () => {
  client.setLastSegment({ id: 1, name: '一标段' }, type);
  // Makes sure that section 1 alone does bring a responsible person. Otherwise their absence from
  // the draft below would prove nothing.
  expect((await client.loadStartValues(type, {})).bill).toMatchObject({ responsibleUserName: '李工' });

  const draft = { segmentId: 1, segmentName: '一标段', description: '裸土未覆盖', qcState: 'staged' };
  const path = `/statistic/2001/projectInspections/${type}`;
  const answer = await (await server.as('zhangjian'))(path, { method: 'POST', body: draft });
  const { id } = answer.json<{ id: number }>();
  const start = await client.loadStartValues(type, { id, inspectionType: type });
  // Builds the whole form instead of looking only at the bill, because the people fields can also
  // fill themselves from the usual people of the section.
  const form = client.makeForm((made) => client.markUserSet(client.otherFields({ ...start, form: made })));
  expect(form.loadData().values).toMatchObject({ segmentId: 1, description: '裸土未覆盖' });
  expect(form.loadData().values).not.toHaveProperty('responsibleUserId');
});

test('the only building of a section is preselected', async () => {
  const start = await client.loadStartValues('qualityInspections', {});
  const form = client.makeForm((made) => client.qualityFields({ ...start, form: made }));
  // Section 2 has the single building 13. Section 1 has several, so switching to it must clear the
  // value and choose none.
  for (const [id, buildingId] of [
    [2, 13],
    [1, undefined],
  ]) {
    form.setValue('segment', { id, name: '标段' });
    expect(form.loadData().values.buildingId).toBe(buildingId);
  }
});

test('a safety patrol of the offices does not name the last building', async () => {
  // The place is remembered without a type, so it also counts for a safety patrol.
  client.rememberPlace({ segmentId: 1, buildingId: 11 });
  const start = await client.loadStartValues('safetyInspections', {});
  const form = client.makeForm((made) => client.safetyFields({ ...start, form: made }));
  const buildingIn = (area: string) => {
    form.setValue('location', { code: `Tellan_Safety_Address_${area}`, name: area });
    return form.loadData().values.buildingId;
  };
  // The second 'Job' shows that the building is only left out of the values for the other areas,
  // and is back as soon as the site itself is chosen again.
  expect(['Job', 'Office', 'Living', 'Job'].map(buildingIn)).toEqual([11, undefined, undefined, 11]);
});

test('the next patrol of a round, restored after a restart, gets no photos and text of the first one', async () => {
  const given = { description: '裸土未覆盖', files: [{ objectId: 'ob-1', name: 'a.jpg' }] };
  expect((await client.loadStartValues(type, given)).bill).toMatchObject(given);
  // The bill of a restored form is an empty object and not undefined, so neither a draft nor the
  // last patrol fills it.
  expect((await client.loadStartValues(type, { ...given, isRecover: true })).bill).toEqual({});
});

/**
 * Works for no firm of the project, and serves below both as the responsible person and as a
 * reviewer.
 */
const person = { userId: 99, userName: '离职的人' };

test("a patrol starts at the user's last place, with the values of the last patrol that still exist in the project", async () => {
  const last = {
    segmentId: 1,
    buildingId: 11,
    responsibleUserId: 99,
    constructionCompanyId: 900,
    reviewers: [person, { userId: 51, userName: '王监' }],
  };
  const begin = async () => (await client.loadStartValues(type, {})).bill;
  // Building 11 has no floor 5, so the floor is dropped, while floor 111 in the next step exists
  // and stays.
  client.rememberPatrol(type, { ...last, floorId: 5 });
  expect(await begin()).not.toHaveProperty('floorId');
  client.rememberPatrol(type, { ...last, floorId: 111 });
  expect(await begin()).toMatchObject({ segmentId: 1, buildingId: 11, floorId: 111 });
  // The newer place wins over the last patrol. Its building is 13 and not 11, so floor 111 no
  // longer applies.
  client.rememberPlace({ segmentId: 2, buildingId: 13 });
  expect(await begin()).toMatchObject({ segmentId: 2, buildingId: 13 });
  expect(await begin()).not.toHaveProperty('floorId');
  // Section 77 does not exist, so the search falls back to section 1 and building 11 of the last
  // patrol.
  client.rememberPlace({ segmentId: 77, buildingId: 78 });
  expect(await begin()).toMatchObject({ segmentId: 1, buildingId: 11 });
  // The responsible person takes the firm 900 with them, but the section stays, because the
  // remaining reviewer is still tied to it.
  expect((await client.loadLastPatrol(type)).people).toEqual({
    segmentId: 1,
    reviewers: [{ userId: 51, userName: '王监' }],
    notificationUsers: undefined,
  });
});

test('a patrol does not begin with a reviewer who has left, although the device has an older list of the firms', async () => {
  // Lets the answers kept on the device take part in requests, which the older list of firms in
  // this test needs.
  Object.assign(client.requestSlots, client.offlineAnswers);
  client.rememberPatrol(type, { segmentId: 1, reviewers: [{ userId: 51, userName: '王监' }] });
  const reviewers = async () => (await client.loadLastPatrol(type)).people.reviewers;
  // This first load must come before the change on the server, since it leaves the older list on
  // the device.
  expect(await reviewers()).toHaveLength(1);
  const path = '/pmbasic/projects/2001/coperationCorps/22/coperationRoles/51';
  await (await server.as('zhanggong'))(path, { method: 'PUT', body: { active: false } });
  expect(await reviewers()).toEqual([]);
});

test('a patrol does not begin with a responsible person who has changed firms', async () => {
  client.rememberPatrol(type, { segmentId: 1, responsibleUserId: 41, constructionCompanyId: 200 });
  const responsible = async () => (await client.loadLastPatrol(type)).people.responsibleUserId;
  expect(await responsible()).toBe(41);
  const manager = await server.as('zhanggong');
  const firms = '/pmbasic/projects/2001/coperationCorps';
  // The new firm is added before the old one is ended, so the person still works in the project.
  // Only a check against the firm of the last patrol, 200, notices the change.
  await manager(`${firms}/22/coperationRoles`, { method: 'POST', body: { userId: 41 } });
  await manager(`${firms}/21/coperationRoles/41`, { method: 'PUT', body: { active: false } });
  expect(await responsible()).toBeUndefined();
});
