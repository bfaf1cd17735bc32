/*
 * Runs the upload manager against a local test server and checks how many files go up at once.
 * Every upload response is delayed, so uploads overlap long enough for the start and finish events
 * to count them. The second start reuses the same manager and the same listeners, so its uploads
 * add to the earlier record.
 */
import { clientAndServer } from '#/transport/testing/localServer';

const load = () => ({
  ...(require('./UploadFileManager') as typeof import('./UploadFileManager')),
  ...(require('#/core/session') as typeof import('#/core/session')),
  ...(require('#/platform/events') as typeof import('#/platform/events')),
});

const { server, client } = clientAndServer(load);

beforeAll(async () => {
  client.storage.saveLoginToken(await server.login('zhanggong'), '9001');
  client.storage.saveLastTenant(101);
});

/**
 * The key equals the name, so the test can stop or remove a file by name. The length is text here,
 * but is expected back as the number 5.
 */
const photo = (name: string) => ({ name, length: '5', file: new Blob(['photo']), randomKey: name });

test('three files are uploaded at once, and a file that is stopped or removed while it waits is not uploaded', async () => {
  // On a busy machine, the first upload would otherwise end before the third one starts.
  await server.delay('/pfo/v1/upload', 300, { always: true });
  const manager = new client.UploadFileManager();
  await manager.addFiles(['a.jpg', 'b.jpg', 'c.jpg', 'd.jpg', 'e.jpg', 'f.jpg'].map(photo), 1);
  const started: string[] = [];
  let running = 0;
  let most = 0;
  const ends = [
    client.on('uploadProcessStart', (key) => {
      started.push(key);
      running += 1;
      most = Math.max(most, running);
    }),
    client.on('uploadProcessFinished', () => {
      running -= 1;
    }),
  ];
  const done = new Promise((resolve) => manager.startUpload(resolve));
  // The promise has already called `startUpload`, so the stop and the removal reach files that are
  // queued behind the first three.
  manager.stopUpload({ randomKey: 'd.jpg' });
  manager.removeFiles(['e.jpg']);
  await done;
  expect([most, started.sort()]).toEqual([3, ['a.jpg', 'b.jpg', 'c.jpg', 'f.jpg']]);
  expect(manager.covertToFilesData(manager.files)).toMatchObject([
    { name: 'a.jpg', length: 5, percent: 100, uploading: false, fileData: { objectId: expect.any(String) } },
    { name: 'b.jpg' },
    { name: 'c.jpg' },
    { name: 'd.jpg', percent: 0, uploading: false, cancel: true, fileData: {} },
    { name: 'f.jpg', percent: 100 },
  ]);

  // The next start uploads stopped files again, but not stored ones.
  await new Promise((resolve) => manager.startUpload(resolve));
  // Four starts from the first round plus `d.jpg`; `e.jpg` was removed.
  expect(started).toHaveLength(5);
  for (const end of ends) end();
});
