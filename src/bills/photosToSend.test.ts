/*
 * Checks against a local server which photos `photosToSend` downloads. One photo is already
 * stored, one has an address that fails, and one can be fetched.
 */
import { startServerForClient } from '#/transport/testing/localServer';

type Server = Awaited<ReturnType<typeof startServerForClient>>;
let server: Server;
beforeAll(async () => {
  server = await startServerForClient();
});
afterAll(() => server.close());

test('photos with only an address are made ready to be sent, and all others stay unchanged', async () => {
  // Required here, so that the module loads only after `beforeAll` has started the server.
  const { photosToSend } = require('./photosToSend') as typeof import('./photosToSend');
  const stored = { objectId: 'ob-1', name: '一层.png' };
  const lost = { name: '二层.png', url: `${server.phoneUrl}/no/such.png` };
  const ask = await server.as('zhangjian');
  const address = await ask('/kelvo/attachment/attachment/url?objectId=ob-1');
  const photo = { name: '三层.png', url: address.json<{ data: string }>().data };
  jest.spyOn(console, 'error').mockImplementation();
  const [first, second, third] = await photosToSend([stored, lost, photo]);
  // A failed download returns the photo as it came in.
  expect([first, second]).toEqual([stored, lost]);
  expect(third).toMatchObject({ name: '三层.png', path: expect.any(String) });
  expect(third?.length).toBeGreaterThan(100);
});
