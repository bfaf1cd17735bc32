/*
 * Reads one path through the client while `server.fail` sets the reply, to pin down which empty
 * replies count as no data and which are errors. A prepared reply serves a single read, so it is
 * set again before the next one.
 */
import { clientAndServer } from './testing/localServer';

const { server, client } = clientAndServer(() => ({
  ...(require('./ask') as typeof import('./ask')),
  ...(require('#/services/session/login') as typeof import('#/services/session/login')),
}));

const path = '/statistic/graphicProgress/inspectionTypes';

test('null from the server is an empty list, but anything else that is not a list is an error', async () => {
  jest.spyOn(console, 'error').mockImplementation();
  await client.loginUser('zhanggong', 'demo1234');
  await server.fail(path, { status: 200, body: null });
  expect(await client.readList(path)).toEqual([]);
  await server.fail(path, { status: 200, body: null });
  expect(await client.askList(path, {})).toEqual([]);
  await server.fail(path, { status: 200, body: null });
  expect((await client.readPage(path)).content).toEqual([]);
  for (const read of [client.readList, client.readPage]) {
    await server.fail(path, { status: 200, body: {} });
    await expect(read(path)).rejects.toThrow('服务器返回的数据无法读取');
  }
  // With no reply prepared, the same path returns rows, so the empty lists above come from the
  // null replies and not from missing data.
  expect((await client.readList(path)).length).toBeGreaterThan(0);
});

test.each([{}, null])('a reply of %j is not taken for a stored record, which a form would then erase', async (body) => {
  await server.fail(path, { status: 200, body });
  await expect(client.readRecord(path)).rejects.toThrow('服务器返回的数据无法读取');
});
