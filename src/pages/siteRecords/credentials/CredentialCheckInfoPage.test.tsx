/*
 * Tests that repeating a check after its reply was lost does not store a second one. It confirms
 * the same worker twice through the real page, first while the server loses replies and then with
 * the fault removed, and compares the number of stored checks before and after.
 */
import { fireEvent, screen, waitFor } from '@testing-library/react-native';
import { clientAndServer } from '#/transport/testing/localServer';

/**
 * The modules are required inside the callback, so they load when clientAndServer calls it and not
 * with the imports above.
 */
const { server, client } = clientAndServer(() => ({
  ...(require('#/core/session') as typeof import('#/core/session')),
  ...(require('#/rights/predicates') as typeof import('#/rights/predicates')),
  ...(require('#/services/siteRecords/workerPapers') as typeof import('#/services/siteRecords/workerPapers')),
  ...(require('#/widgets/overlay/Toast') as typeof import('#/widgets/overlay/Toast')),
  ...(require('#/widgets/overlay/testHelpers') as typeof import('#/widgets/overlay/testHelpers')),
  ...(require('./CredentialCheckInfoPage') as typeof import('./CredentialCheckInfoPage')),
}));

test('a worker who is opened and checked again after a lost reply has one check', async () => {
  const { storage, predicates, default: Page } = client;
  storage.saveLoginToken(await server.login('zhangjian'), '9002');
  storage.saveLastTenant('101');
  storage.saveProject('2001', '滨江花园一期');
  // Without this right the page offers no buttons to press.
  jest.spyOn(predicates, 'isCreateCredential').mockReturnValue(true);
  // Navigation is an empty object here, so the real goBack is replaced. The page closes only after
  // a successful save, which makes this call the sign of success.
  const goBack = jest.spyOn(storage, 'goBack').mockImplementation();
  const count = async () => (await client.getStaffCheckRecords({ projectId: '2001' })).totalElements ?? 0;
  const before = await count();
  // Both attempts use identical params, as if the user had found the same worker again.
  const check = () => {
    const params = { identification: '000000199001010011', name: '周强' };
    client.renderOverlays(undefined, <Page navigation={{} as never} route={{ key: 'page', params } as never} />);
    fireEvent.press(screen.getByRole('button', { name: '人证合一' }));
    fireEvent.press(screen.getByText('确认'));
  };
  // Set after the first count, so that the fault concerns only the attempts to save.
  await server.loseReply('/safety/management/2001/certificate/records', { method: 'POST', always: true });
  check();
  await screen.findByText('网络连接失败，请稍后重试');
  screen.unmount();
  await server.clearFaults();
  check();
  await waitFor(() => expect(goBack).toHaveBeenCalled());
  // The difference is compared, so records that already exist do not matter: 5 before and 6 after
  // passes, 7 would mean a duplicate.
  expect((await count()) - before).toBe(1);
  client.Toast.hide();
});
