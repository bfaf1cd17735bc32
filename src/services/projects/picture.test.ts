/*
 * Changes the login while a project picture is being uploaded to the local server, and counts the
 * requests that then set the picture. The counts are compared with those from before the upload,
 * so requests of an earlier case do not matter.
 */
import { clientAndServer } from '#/transport/testing/localServer';

const { server, client } = clientAndServer(() => ({
  ...(require('#/core/session') as typeof import('#/core/session')),
  ...(require('.') as typeof import('.')),
}));

test.each([
  ['is set', () => undefined, 1],
  ['is not set in the name of the next user', () => client.storage.saveLoginToken('next', '9042'), 0],
])('the picture of a project %s once it is uploaded', async (_, meanwhile, times) => {
  client.storage.saveLoginToken(await server.login('zhanggong'), '9001');
  client.storage.saveLastTenant('101');
  const requests = async (name: string) => (await server.requests()).filter(({ path }) => path.endsWith(name)).length;
  const [before, uploads] = [await requests('/effectPicture'), await requests('/upload')];
  await server.delay('/pfo/v1/upload', 300);
  const file = new Blob(['picture']) as File;
  // A rejection is swallowed, because the count alone decides the result.
  const set = client.uploadProjectsPeffectPicture('2001', [{ name: 'a.jpg', length: 7, file }]).catch(() => undefined);
  // `meanwhile` may only run once the upload has reached the server.
  while ((await requests('/upload')) === uploads) await new Promise((done) => setTimeout(done, 20));
  meanwhile();
  await set;
  expect((await requests('/effectPicture')) - before).toBe(times);
});
