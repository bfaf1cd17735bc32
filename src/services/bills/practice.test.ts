/*
 * Checks that loading a good practice bill fails on a reply of status 200 with an empty object, in
 * both the quality and the safety service.
 */
import { clientAndServer } from '#/transport/testing/localServer';

const { server, client } = clientAndServer(() => ({
  ...(require('#/core/session') as typeof import('#/core/session')),
  quality: require('../quality') as typeof import('../quality'),
  safety: require('../safety') as typeof import('../safety'),
}));

test.each([
  ['quality', () => client.quality.getQualityInspectionDetail(2001, 77, 'practice')],
  ['safety', () => client.safety.getSafetyInspectionDetail(2001, 77, 'practice')],
])('a draft about good %s practice does not open empty after an empty reply', async (key, load) => {
  client.storage.saveLoginToken(await server.login('zhanggong'), '9001');
  // With the key `quality` this is `/quality/2001/qualityPractice/77`, matching the project and
  // bill in `load`.
  await server.fail(`/${key}/2001/${key}Practice/77`, { status: 200, body: {} });
  await expect(load()).rejects.toThrow('服务器返回的数据无法读取');
});
