/*
 * Checks with a logged-in client how `getAlbumPhotos` treats replies that hold no list of photos.
 */
import { clientAndServer } from '#/transport/testing/localServer';

const { server, client } = clientAndServer(() => ({
  ...(require('../session/login') as typeof import('../session/login')),
  ...(require('./storedFiles') as typeof import('./storedFiles')),
}));

test('an empty album is a list without photos, and a reply without a list is an error', async () => {
  await client.openSession('zhanggong', await server.login('zhanggong'));
  await server.fail('/safety/appCloudAlbum/queryAll', { status: 200, body: null });
  expect(await client.getAlbumPhotos('2001', 90)).toEqual([]);
  // An object is not a list, so unlike null it must be rejected. Otherwise a broken reply would
  // look like an empty album.
  await server.fail('/safety/appCloudAlbum/queryAll', { status: 200, body: {} });
  await expect(client.getAlbumPhotos('2001', 90)).rejects.toThrow('服务器返回的数据无法读取');
});
