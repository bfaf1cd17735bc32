import { renderHook, waitFor } from '@testing-library/react-native';
import { clientAndServer } from '#/transport/testing/localServer';

const { server, client } = clientAndServer(() => ({
  ...(require('#/core/session') as typeof import('#/core/session')),
  ...(require('#/offline/storedReplies') as typeof import('#/offline/storedReplies')),
  ...(require('#/transport/request') as typeof import('#/transport/request')),
  ...(require('#/transport/network/connection') as typeof import('#/transport/network/connection')),
  ...(require('./useReview') as typeof import('./useReview')),
  ...(require('./useMeasurement') as typeof import('./useMeasurement')),
}));

test('a review can be started in offline mode', async () => {
  const { storage, requestSlots, offlineAnswers, setOfflineModal, useMeasurement, useReview } = client;
  Object.assign(requestSlots, offlineAnswers);
  storage.saveLoginToken(await server.login('zhangjian'), '9031');
  storage.saveLastTenant('101');
  storage.savePortalType(storage.project);
  storage.saveProject(2001, '');
  const page = await (await server.as('zhangjian'))('/measurement/2001/measurementInventory/all?qcState=unreviewed');
  const id = page.json<{ content: { id: number }[] }>().content[0]?.id ?? 0;
  const online = renderHook(() => useMeasurement(id));
  await waitFor(() => expect(online.result.current.bill).toBeDefined());
  online.unmount();

  setOfflineModal(true);
  const { result } = renderHook(() => useReview(id));
  await waitFor(() => expect(result.current.records).toMatchObject([{ itemName: '垂直度' }]));
});
