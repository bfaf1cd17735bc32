/*
 * Checks that the list of organisations held in storage does not pass from one user to the next.
 * The first user's list is either complete or still being requested at logout; the second user's
 * own request fails, so a list that appears could only be left over.
 */
import { act, renderHook, waitFor } from '@testing-library/react-native';
import { clientAndServer } from '#/transport/testing/localServer';

const { server, client } = clientAndServer(() => ({
  ...(require('#/core/session') as typeof import('#/core/session')),
  ...(require('#/services/session/login') as typeof import('#/services/session/login')),
  ...(require('#/services/tenant') as typeof import('#/services/tenant')),
  ...(require('./organisations') as typeof import('./organisations')),
}));

test.each([
  ['known', false],
  ['still loading', true],
])('projects that are %s when their user logs out are not offered to the next one', async (_, isLoading) => {
  const path = '/admin/depts/queryByDataScopeWithRoot';
  await server.reset();
  const { storage, openSession, changeTenantAndProject, useOrganisations } = client;
  storage.resetStorageData();
  await openSession('zhanggong', await server.login('zhanggong'));
  await changeTenantAndProject('101', '2001', true);
  await server.delay(path, isLoading ? 500 : 0);
  const his = renderHook(useOrganisations);
  expect(his.result.current.organisations?.length).toBeGreaterThan(1);
  if (!isLoading) await waitFor(() => expect(his.result.current.isLoading).toBe(false));
  his.unmount();
  storage.saveLoginToken('');

  await openSession('ligong', await server.login('ligong'));
  await server.fail(path, { status: 502, always: true });
  const hers = renderHook(useOrganisations);
  await waitFor(() => expect(hers.result.current.isLoading).toBe(false));
  // In the loading case the first user's reply is delayed by 500 ms, so 700 ms lets it arrive
  // during the second session.
  await act(() => new Promise((done) => setTimeout(done, 700)));
  // The hook reads the stored list while rendering, so a late change there might only show after
  // another render.
  hers.rerender({});
  expect(hers.result.current.organisations).toBeUndefined();
});
