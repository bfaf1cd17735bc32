/*
 * Runs the notice queue against a local test server to check when the link from a bill to its
 * visit is sent, kept, or given up. Before each test the server is reset and user 9001 is logged
 * in. Some tests then save the token of user 9041, because a notice is only sent for the user who
 * was logged in when its sender was made.
 */
import { clientAndServer } from '#/transport/testing/localServer';

const load = () => ({
  ...(require('#/core/session') as typeof import('#/core/session')),
  ...(require('#/platform/events') as typeof import('#/platform/events')),
  ...(require('#/widgets/overlay/Toast') as typeof import('#/widgets/overlay/Toast')),
  ...(require('./notices') as typeof import('./notices')),
  ...(require('./write') as typeof import('./write')),
});

const { server, client } = clientAndServer(load);

const visit = { projectId: 2001, inspectionId: 8001 };
/**
 * Repeats the ids of `visit`, as `isTold` does; if they differ, `tries` stays at 0.
 */
const path = '/safety/2001/fixedPointInspectionTasks/8001/questionId';
/**
 * Also true for a refused notice, which is dropped, so this alone does not prove that the link was
 * stored.
 */
const isTold = () => !client.hasWaitingNotice((notice) => notice.visit?.inspectionId === 8001);
/**
 * Failed tries count too: a 502 followed by a success gives 2.
 */
const tries = async () => (await server.requests()).filter((request) => request.path === path).length;

beforeEach(async () => {
  await server.reset();
  client.storage.saveLoginToken(await server.login('zhanggong'), '9001');
  client.storage.saveLastTenant('101');
  client.storage.saveProject('2001', '滨江花园一期');
});

test('a failed link from a bill to its visit is retried at the next start, then reported to the module', async () => {
  const heard = jest.fn();
  client.subscribe(client.pageTopic('my visit', 'receive')!, heard);
  await server.fail(path, { status: 502, body: 'Bad Gateway' });
  await client.noticeSender()({ visit: { ...visit, topic: 'my visit' } }, 9101);
  expect([isTold(), heard.mock.calls]).toEqual([false, []]);

  // Kept so that the same user can return after the other one, whose `sendNotices` must leave the
  // count at 1.
  const token = client.storage.getLoginToken();
  client.storage.saveLoginToken(await server.login('ligong'), '9041');
  await client.sendNotices();
  expect(await tries()).toBe(1);

  client.storage.saveLoginToken(token, '9001');
  // The event that the network is back may come twice.
  await Promise.all([client.sendNotices(), client.sendNotices()]);
  expect([isTold(), await tries()]).toEqual([true, 2]);
  // `topic` is taken out of the visit before the request, and the new bill's id is added as
  // `safetyId`.
  const params = { ...visit, safetyId: 9101 };
  expect(JSON.parse(heard.mock.lastCall?.[0])).toMatchObject({ params, onSuccessSubKey: 'my visit' });
});

test('the link from a bill to its visit waits for its user if he logs out before the bill is stored', async () => {
  const token = client.storage.getLoginToken();
  const bills = '/quality/2001/qualityPractice/commit';
  // Holds the reply back until the other user is logged in. `writeBill` has made its sender by
  // then, so the notice still belongs to 9001.
  await server.delay(bills, 200);
  const body = { description: '护栏松动', segmentId: 1, buildingId: 11, constructionCompanyId: 300, files: [] };
  const sent = client.writeBill(bills, { method: 'POST', body, proof: 'id', notice: { visit } });
  client.storage.saveLoginToken(await server.login('ligong'), '9041');
  await (await sent).noticed;
  await client.sendNotices();
  expect(await tries()).toBe(0);
  client.storage.saveLoginToken(token, '9001');
  await client.sendNotices();
  expect(await tries()).toBe(1);
});

test('if the server refuses the link, the user sees the reason and there is no retry', async () => {
  const said = jest.spyOn(client.Toast, 'info').mockImplementation();
  await server.fail(path, { status: 400, body: { message: '该任务已关联检查单' } });
  await client.noticeSender()({ visit }, 9101);
  expect(said).toHaveBeenCalledWith('关联失败：该任务已关联检查单', 2);
  // The notice no longer waits, although nothing was linked.
  expect(isTold()).toBe(true);
});

test('a link that is refused after its user has logged out is reported to that user later', async () => {
  const said = jest.spyOn(client.Toast, 'info').mockImplementation();
  // Spying again on the same method can return the earlier mock together with its calls.
  said.mockClear();
  const token = client.storage.getLoginToken();
  // Fetched in advance, so that the user changes right after the request starts and before the
  // delayed refusal arrives.
  const next = await server.login('ligong');
  await server.fail(path, { status: 400, body: { message: '该任务已关联检查单' }, always: true, delay: 200 });
  const sent = client.noticeSender()({ visit }, 9101);
  client.storage.saveLoginToken(next, '9041');
  await sent;
  expect(said).not.toHaveBeenCalled();
  client.storage.saveLoginToken(token, '9001');
  await client.sendNotices();
  expect(said).toHaveBeenCalledTimes(1);
});
