/*
 * Runs the submit action of a record card against a local server and checks what is sent and what
 * the user is told. Each test presses the button through cardActions and then waits for a toast or
 * an event, because onPress returns before the work is done. The tests share one client and one
 * server, so logins, the open project and simulated faults carry over from one test to the next.
 */
import { clientAndServer } from '#/transport/testing/localServer';

/**
 * The modules are merged into one client object, so the tests set up the session and spy on the
 * rights through the same object that offers the actions.
 */
const { server, client } = clientAndServer(() => ({
  ...(require('#/core/session') as typeof import('#/core/session')),
  ...(require('#/platform/events') as typeof import('#/platform/events')),
  ...(require('#/rights/predicates') as typeof import('#/rights/predicates')),
  ...(require('#/services/materials/entryRecords') as typeof import('#/services/materials/entryRecords')),
  ...(require('#/widgets/overlay/Toast') as typeof import('#/widgets/overlay/Toast')),
  ...(require('./recordActions') as typeof import('./recordActions')),
}));

test('a record is not submitted with the data of another project that is opened meanwhile', async () => {
  const { storage, predicates, Toast } = client;
  storage.saveLoginToken(await server.login('zhanggong'), '9001');
  storage.saveLastTenant('101');
  storage.saveProject('2001', '滨江花园一期');
  jest.spyOn(predicates, 'isEquipmentCreate').mockReturnValue(true);
  // Resolves with the text of the first toast. The spies must be in place before the press, or an
  // early message would be missed.
  const told = new Promise((done) => {
    for (const kind of ['info', 'success'] as const) jest.spyOn(Toast, kind).mockImplementation(done);
  });
  // The submission comes after the deletion in the list, so the last action is the right one with
  // or without the right to delete. Calling onPress directly skips the question to the user.
  client.cardActions({ id: 8501 }).at(-1)?.onPress?.();
  // The submit has already noted project 2001 and is waiting for the stored record. Its check
  // after that reply finds 2002 and stops before the PUT.
  storage.saveProject('2002', '滨江花园二期');
  expect(await told).toBe('项目已切换，请回到原项目后重新提交');
  expect((await server.requests()).filter(({ method }) => method === 'PUT')).toEqual([]);
});

test('a record is not submitted without its data after an empty reply', async () => {
  const { storage, predicates, Toast } = client;
  storage.saveProject('2001', '滨江花园一期');
  jest.spyOn(predicates, 'isEquipmentCreate').mockReturnValue(true);
  // The request succeeds with status 200, so the status alone does not reveal that the record is
  // missing.
  await server.fail('/quality/2001/facilityAcceptance/8501', { status: 200, body: {} });
  const told = new Promise((done) => {
    for (const kind of ['info', 'fail', 'success'] as const) jest.spyOn(Toast, kind).mockImplementation(done);
  });
  client.cardActions({ id: 8501 }).at(-1)?.onPress?.();
  await told;
  expect((await server.requests()).filter(({ method }) => method === 'PUT')).toEqual([]);
});

test('the list reloads after a submit whose reply is lost', async () => {
  const { storage, predicates } = client;
  storage.saveProject('2001', '滨江花园一期');
  jest.spyOn(predicates, 'isEquipmentCreate').mockReturnValue(true);
  // The empty reply from the test before would end the work before the commit, and the event is
  // emitted only once the commit has been tried.
  await server.clearFaults();
  await server.loseReply('/quality/2001/facilityAcceptance/8501/commit', { always: true });
  // Listens before the press, so that the event cannot be missed.
  const reload = new Promise((done) => client.on(client.ENTRY_RECORDS_CHANGED, () => done('reloaded')));
  client.cardActions({ id: 8501 }).at(-1)?.onPress?.();
  expect(await reload).toBe('reloaded');
});
