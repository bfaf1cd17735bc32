/*
 * Checks the addresses that the methods of `SERVICE` produce: each is called with fixed ids, and
 * the last request in the local server's log is compared with the expected method, path and query.
 * Replies play no part in this. A second test compares the bodies of two deletions. The server is
 * reset and the login stored again before each test.
 */
import { clientAndServer } from '#/transport/testing/localServer';

const load = () => ({
  ...(require('#/core/session') as typeof import('#/core/session')),
  ...(require('./SERVICE') as typeof import('./SERVICE')),
});

const { server, client } = clientAndServer(load);
beforeEach(async () => {
  await server.reset();
  client.storage.saveLoginToken(await server.login('zhanggong'), '9001');
});

/**
 * Three different numbers, so that swapped arguments show up in the address. The order does vary:
 * the deletions take the bill first, and `deleteSafetyRepair(7, 2001, 5)` must lead to
 * /safety/2001/safetyRectification/5, without the 7.
 */
const [project, bill, step] = [2001, 7, 5];
const files = { files: [] };
const rectification = { description: '已补装', inspectionId: bill, flawId: bill, ...files };
const review = { description: '合格', inspectionId: bill, rectificationId: 4, status: 'closed', ...files };
/**
 * Measurement reviews carry their ids in a nested `baseInfo`, unlike the flat forms above.
 */
const measured = { baseInfo: { inspectionId: bill, rectificationId: 4 } };

/** No page of this repository calls these, so that only editions would notice a wrong address. */
test.each<[string, (service: typeof client.SERVICE) => Promise<unknown>]>([
  ['GET /quality/2001/qualityRectification/staged?inspectionId=7', (service) => service.getRepairInfo(project, bill)],
  ['GET /safety/2001/safetyReviews/staged?inspectionId=7', (service) => service.getSafetyReviewInfo(project, bill)],
  [
    'PUT /safety/2001/safetyRectification/5/commit',
    (service) => service.editSubmitSafetyRepair(project, step, rectification),
  ],
  [
    'PUT /safety/2001/safetyReviews/5/commit',
    (service) => service.editSubmitSafetyReview(project, step, { ...review, lastRectificationDate: null }),
  ],
  ['DELETE /safety/2001/safetyRectification/5', (service) => service.deleteSafetyRepair(bill, project, step)],
  ['DELETE /safety/2001/safetyReviews/5', (service) => service.deleteSafetyReview(bill, project, step)],
  [
    'GET /measurement/2001/measurementRectification/staged?inspectionId=7',
    (service) => service.getMeasurementRectificationInfo(project, bill),
  ],
  [
    'PUT /measurement/2001/measurementRectification/5/commit',
    (service) => service.editSubmitMeasurementRectification(project, step, rectification),
  ],
  [
    'DELETE /measurement/2001/measurementRectification/5',
    (service) => service.deleteMeasurementRectification(bill, project, step),
  ],
  ['POST /measurement/2001/measurementReviews', (service) => service.createSaveMeasurementReview(project, measured)],
  [
    'POST /measurement/2001/measurementReviews/commit',
    (service) => service.createSubmitMeasurementReview(project, measured),
  ],
  ['DELETE /measurement/2001/measurementReviews/5', (service) => service.deleteMeasurementReview(bill, project, step)],
  [
    'GET /statistic/2001/InspectionAssociations/safetyInspection',
    (service) => service.getSafetyDefaultSettingPersons({ projectId: project, moduleCode: 'safetyInspection' }),
  ],
  ['GET /uaa/auths/availableModules?tags=MODEL', (service) => service.getAvailableModulesCode('MODEL')],
  ['POST /app/modules/queryByCodes', (service) => service.getBasisModulesByCodes(['A', 'B'])],
])('%s', async (address, ask) => {
  // A rejected reply is swallowed, since only the request that was sent matters here.
  await ask(client.SERVICE).catch(() => undefined);
  // With an empty log, the fallback turns the result into 'undefined undefined', so the comparison
  // fails with a readable difference instead of a TypeError.
  const { method, path, query } = (await server.requests()).at(-1) ?? {};
  // Brings the logged query into one text form. When it is empty, the question mark is left out
  // too, as the paths without a query expect.
  const values = new URLSearchParams(query).toString();
  expect(`${method} ${path}${values && `?${values}`}`).toBe(address);
});

test('editions that name the project and version of deleted documents move them to the recycle bin', async () => {
  // Covers an omitted flag as well as a set one: `undefined` must reach the server as an explicit
  // `false`, not as a missing field.
  for (const purge of [undefined, true])
    await client.SERVICE.deleteDocFileBatch('701', ['7021'], '2001', '701', true, purge);
  // The calls are awaited one after the other, so the last two requests stand in the order of the
  // loop. Bodies are logged as text and need parsing.
  const bodies = (await server.requests()).slice(-2).map(({ body }) => JSON.parse(body));
  expect(bodies).toEqual([false, true].map((purge) => ({ fileIds: ['7021'], purge })));
});
