/*
 * Runs `perform` against a local test server in cases where the outcome of a change is unknown.
 * Both tests pass a failure text and expect another message, since the server may have made the
 * change although no proper answer came back.
 */
import { act, renderHook, waitFor } from '@testing-library/react-native';
import { clientAndServer } from '#/transport/testing/localServer';

const { server, client } = clientAndServer(() => ({
  ...(require('#/core/session') as typeof import('#/core/session')),
  ...(require('#/transport/ask') as typeof import('#/transport/ask')),
  ...(require('#/widgets/lists/useRecords') as typeof import('#/widgets/lists/useRecords')),
  ...(require('#/widgets/overlay/Toast') as typeof import('#/widgets/overlay/Toast')),
  ...(require('./perform') as typeof import('./perform')),
}));

test('after a deletion whose reply is lost, the user reads of no failure, and the list no longer has the record', async () => {
  const { storage, readPage, send, useRecords, perform, Toast } = client;
  storage.saveLoginToken(await server.login('zhanggong'), '9001');
  const deliveries = '/quality/2001/facilityAcceptances';
  const load = () => readPage<{ id: number }>(deliveries, { page: 0, size: 10 });
  const { result } = renderHook(() => useRecords({ load, query: null }));
  const ids = () => result.current.records.map(({ id }) => id);
  // The record has to be in the list first. Otherwise the last check would also pass on a list
  // that hasn't loaded yet.
  await waitFor(() => expect(ids()).toContain(8001));

  // The server deletes the record, but its answer gets lost. `perform` then emits the event that
  // makes mounted lists load again, which is how 8001 disappears.
  await server.loseReply(`${deliveries}/8001`, { method: 'DELETE', always: true });
  const tell = jest.spyOn(Toast, 'info').mockImplementation();
  await act(() => perform(() => send('DELETE', `${deliveries}/8001`), { failed: '删除失败' }));
  expect(tell.mock.lastCall?.[0]).toBe('网络连接失败，请稍后重试');
  await waitFor(() => expect(ids()).not.toContain(8001));
});

test('a change for which a gateway no longer waits is not reported as failed', async () => {
  const { send, perform, Toast } = client;
  const path = '/quality/2001/facilityAcceptances/8002';
  // The gateway's HTML page holds no reason from the server, so the message has to come from the
  // status.
  await server.fail(path, { status: 504, body: '<html>504 Gateway Time-out</html>' });
  const tell = jest.spyOn(Toast, 'info').mockImplementation();
  await perform(() => send('DELETE', path), { failed: '删除失败' });
  expect(tell.mock.lastCall?.[0]).toBe('请求超时，请稍后重试');
});
