/*
 * Checks which source wins when `loadCreateInfo` fills a bill: the opener's parameters, a stored
 * record, the last bill or place, or the project's own lists. Before each test the server is
 * reset, the client's storage is cleared and the user logs in again. A test then prepares its case
 * through client storage, a posted bill or a failing route, and looks at what the load returns.
 */
import { clientAndServer } from '#/transport/testing/localServer';

/**
 * The modules are required inside the function, so they load when it is called and not along with
 * the imports above. Their exports end up in one object, where a later module replaces an equal
 * name of an earlier one.
 */
const load = () => ({
  ...(require('#/core/session') as typeof import('#/core/session')),
  ...(require('#/rights/AuthorityUtil') as typeof import('#/rights/AuthorityUtil')),
  ...(require('#/services/session/login') as typeof import('#/services/session/login')),
  ...(require('#/services/tenant') as typeof import('#/services/tenant')),
  ...(require('#/pages/quality/settings/quality') as typeof import('#/pages/quality/settings/quality')),
  ...(require('./lastBill') as typeof import('./lastBill')),
  ...(require('./lastPlace') as typeof import('./lastPlace')),
  ...(require('.') as typeof import('.')),
});

const { server, client } = clientAndServer(load);
beforeEach(async () => {
  await server.reset();
  client.storage.resetStorageData();
  await client.openSession('zhangjian', await server.login('zhangjian'));
  await client.changeTenantAndProject('101', '2001', true);
  await client.AuthorityUtil.getModuleAuthTargets('2001', 'Tellan_Integration_Quality_Manage_For_Mobile');
});

type Params = Parameters<typeof client.loadCreateInfo>[1];
const begin = async (params: Params = {}) => (await client.loadCreateInfo(client.quality, params)).bill;

test('a new bill contains nothing of a bill that was changed before', async () => {
  const own = await client.loadBills(client.quality, 0, { qcState: 'staged', inspectionType: 'inspection' });
  const [draft] = own?.content ?? [];
  if (!draft) throw new Error('no draft');
  expect(await begin({ item: { value: draft } })).toMatchObject({ id: draft.id, description: draft.description });
  // Without an id nothing is taken from a record, and the cleared storage offers no last place, so
  // only the type is left.
  expect(await begin()).toEqual({ inspectionType: 'inspection' });
});

// Each row has the parameters, the stored last section and the expected section id. A building
// decides before the last section: 12 gives section 1 although 2 was last. "1号楼/3层" is split at
// the slash, and the part "1号楼" matches. "北门" matches nothing but still counts as a named place,
// so the last section is not used. The last section is found by id, so its old name gives way to
// the current one.
test.each<[string, Params, { id: number; name: string } | undefined, number | undefined]>([
  ['that of the chosen building', { relevantModel: { buildingId: 12 } }, { id: 2, name: '二标段' }, 1],
  ['the named one', { segmentName: '一标段', buildingName: '1号楼/3层' }, { id: 2, name: '二标段' }, 1],
  ['none if the named place belongs to no section', { buildingName: '北门' }, { id: 2, name: '二标段' }, undefined],
  ['that of the last bill', {}, { id: 2, name: '旧名' }, 2],
  ['none if that of the last bill was deleted', {}, { id: 99, name: '三标段' }, undefined],
  [
    'none for a building whose id only begins like that of another one',
    { relevantModel: { buildingId: 1 } },
    undefined,
    undefined,
  ],
])('the section of a new bill: %s', async (_what, params, last, segmentId) => {
  if (last) client.storage.setLastSegment(last);
  const names: Record<string, string> = { 1: '一标段', 2: '二标段' };
  const { segmentId: id, segmentName } = await begin(params);
  // Without a section the lookup finds no name either, so both values are expected to be
  // undefined.
  expect({ id, segmentName }).toEqual({ id: segmentId, segmentName: names[String(segmentId)] });
});

test('a draft without a place gets neither the last place nor the people who are usual there', async () => {
  client.rememberPlace({ segmentId: 1, segmentName: '一标段', buildingId: 11 });
  const ask = await server.as('zhangjian');
  const reply = await ask('/quality/2001/qualityInspection', { method: 'POST', body: { description: '裂缝' } });
  const { id } = reply.json<{ id: number }>();
  // An id means that the bill is not a new one, so the last bill and the last section are both
  // passed over.
  const { bill, beginsAtLast } = await client.loadCreateInfo(client.quality, { id });
  expect(bill).toMatchObject({ id, description: '裂缝' });
  expect([bill.segmentId, bill.buildingId, beginsAtLast]).toEqual([undefined, undefined, false]);
});

test('good practice names the user’s own unit and the first firm, and keeps those that the bill already has', async () => {
  const practice = { code: 'practice' } as const;
  expect(await begin({ qualityType: practice })).toMatchObject({
    inspectionCompanyName: '业主工程部',
    constructionCompanyName: '建工一公司',
    notifyAllConstructionDept: true,
  });
  const ask = await server.as('zhangjian');
  const body = { description: '样板', segmentId: 1, buildingId: 11, constructionCompanyId: 300 };
  const reply = await ask('/quality/2001/qualityPractice/commit', { method: 'POST', body });
  const { id } = reply.json<{ id: number }>();
  // The stored firm 300 stays, because the first firm is filled in only where the bill has none.
  expect(await begin({ id, qualityType: practice })).toMatchObject({ id, constructionCompanyId: 300 });
  // Web modules use another parameter for the type of a bill.
  expect(await begin({ id, inspectionType: 'practice' })).toMatchObject({ id, inspectionType: 'practice' });
});

test('the first of several errors is shown, and missing default people are not an error', async () => {
  const associations = '/statistic/:projectId/InspectionAssociations/:module';
  await server.fail(associations);
  await expect(begin()).resolves.toBeDefined();
  await server.fail('/pmbasic/projects/:projectId/segments');
  await server.fail('/pmbasic/projects/:projectId/buildings');
  // Both lists fail here. `all` waits for every request and throws the first failure by position,
  // and buildings stand before sections, whichever answer arrives first.
  await expect(begin()).rejects.toThrow('获取单体信息失败');
});

// The first row expects nothing: the responsible user is taken over only if the firm is remembered
// too.
test.each([
  [['inspectionResponsibleUserName'], {}],
  [
    ['inspectionResponsibleUserName', 'inspectionConstructionCompany'],
    { constructionCompanyId: 200, responsibleUserId: 41 },
  ],
  [['reviewers'], { reviewers: [{ userId: 51 }] }],
])('with %j remembered, the next bill starts with %j of the last one', async (fields, expected) => {
  const form = Object.fromEntries(fields.map((field) => [field, { saveLast: true }]));
  client.storage.saveCustomConfig({ qualityConfig: { form } });
  // The bill holds more than any row remembers, such as the deadline, so the exact comparison
  // below also shows that the other values stay behind.
  client.rememberBill(client.quality, {
    inspectionType: 'inspection',
    lastRectificationDate: Date.now(),
    constructionCompanyId: 200,
    responsibleUserId: 41,
    reviewers: [{ userId: 51 }],
  });
  expect(JSON.parse(JSON.stringify(await begin()))).toEqual({ inspectionType: 'inspection', ...expected });
});

test('good practice is still copied to all firms if its firm is that of the last bill', async () => {
  client.storage.saveCustomConfig({ qualityConfig: { form: { inspectionConstructionCompany: { saveLast: true } } } });
  // The firm is already set when the practice defaults are applied. The flag therefore depends on
  // the firm of the stored record, which a new bill lacks, and not on that of the bill.
  client.rememberBill(client.quality, { inspectionType: 'inspection', constructionCompanyId: 300 });
  expect(await begin({ qualityType: { code: 'practice' } })).toMatchObject({
    constructionCompanyId: 300,
    notifyAllConstructionDept: true,
  });
});
