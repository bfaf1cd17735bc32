/*
 * Runs the real client modules against a local server to test uploads in batches, one by one and
 * for forms, as well as the lookup of file URLs. The tests build tiny files, send them, and
 * compare the results, the events and the server's list of requests. Server and client modules are
 * shared by the whole file, so the server is reset and the login saved before each test, and tests
 * remove their own event listeners.
 */
import { clientAndServer } from '../testing/localServer';
import type { UploadResult, UploadSourceFile } from './uploadTypes';

const load = () => ({
  ...(require('./index') as typeof import('./index')),
  ...(require('#/core/session') as typeof import('#/core/session')),
  ...(require('#/platform/events') as typeof import('#/platform/events')),
});

/**
 * Both are still empty here, so read their members only inside hooks and tests.
 */
const { server, client } = clientAndServer(load);

beforeEach(async () => {
  await server.reset();
  client.storage.saveLoginToken(await server.login('zhanggong'), '9001');
  client.storage.saveLastTenant('101');
});

/**
 * The content is the name itself, so a download can be checked against it. `length` equals the
 * size in bytes only for ASCII names: 'a.jpg' gives 5 for both.
 */
const photo = (name: string): UploadSourceFile => ({
  name,
  length: name.length,
  file: new Blob([name], { type: 'image/jpeg' }),
  randomKey: `key-${name}`,
});
/**
 * Builds new objects on each call, because a successful upload writes `objectId` into its file and
 * deletes the content.
 */
const photos = () => ['a.jpg', 'b.jpg', 'c.jpg'].map(photo);

/** Gives the second file a wrong checksum, so that its upload fails. */
const damaged = (files: UploadSourceFile[]) =>
  files.map((file, index) => (index === 1 ? { ...file, md5: '00000000000000000000000000000000' } : file));

/**
 * Counts attempts, including refused ones, but not the requests for operation codes.
 */
const sent = async () => (await server.requests()).filter(({ path }) => path === '/pfo/v1/upload').length;

const oneByOne = (files: UploadSourceFile[]) =>
  new Promise<UploadResult[]>((resolve, reject) => {
    client.asyncUploadFiles(files, (status, result) => (status === 'success' ? resolve(result) : reject(result)));
  });

test('one by one: a failed file keeps its position and has an error, and the others are uploaded', async () => {
  const failed = jest.fn();
  const stop = client.on('uploadProcessError', failed);
  const results = await oneByOne(damaged(photos()));
  stop();
  expect(results).toMatchObject([
    { name: 'a.jpg', index: 0, objectId: expect.any(String) },
    { name: 'b.jpg', index: 1, error: '上传失败' },
    { name: 'c.jpg', index: 2, objectId: expect.any(String) },
  ]);
  // `toMatchObject` ignores extra properties, so this checks that the uploaded files have no
  // `error`.
  expect(results.map((result) => 'error' in result)).toEqual([false, true, false]);
  expect(failed.mock.calls).toEqual([['key-b.jpg', null]]);
});

test('does not upload a file again', async () => {
  const results = await oneByOne([{ ...photo('a.jpg'), objectId: 'ob-7' }, photo('b.jpg')]);
  expect(results).toMatchObject([{ objectId: 'ob-7' }, { name: 'b.jpg', objectId: expect.any(String) }]);
  expect(await sent()).toBe(1);
});

test('in parallel: the first failure ends the batch and names its file, and a retry uploads the rest', async () => {
  const done = jest.fn();
  const files = damaged(photos());
  await client.upLoadFiles(files, done);
  expect(done).toHaveBeenCalledTimes(1);
  expect(done).toHaveBeenCalledWith('fail', expect.objectContaining({ message: expect.stringContaining('b.jpg') }));

  // The batch fails while the other uploads may still be running. Without this wait, the retry
  // could send them a second time.
  while (!files[0]?.objectId || !files[2]?.objectId) await new Promise((resolve) => setTimeout(resolve, 5));
  // The checksum goes out with the request for the operation code, so the retry needs a file
  // without the wrong one.
  delete files[1]?.md5;
  await client.upLoadFiles(files, done);
  expect(done).toHaveBeenLastCalledWith('success', [
    expect.objectContaining({ name: 'a.jpg', index: 0 }),
    expect.objectContaining({ name: 'b.jpg', index: 1 }),
    expect.objectContaining({ name: 'c.jpg', index: 2 }),
  ]);
  // Three attempts in the first batch and one in the retry.
  expect(await sent()).toBe(4);
});

test('a form gets the attachment records of its files, or there is no form if an upload fails', async () => {
  const upload = (files: UploadSourceFile[]) =>
    new Promise<object | undefined>((resolve) => {
      // After a failure the callback gets no argument, so the promise resolves to undefined.
      client.UploadFilesUtil.uploadFiles({ description: '露筋', files }, 9001, resolve);
    });
  const record = { targetId: 9001, targetType: '', uploadId: '', objectId: expect.any(String), extension: 'jpg' };
  expect(await upload([photo('a.jpg')])).toEqual({ description: '露筋', files: [expect.objectContaining(record)] });
  expect(await upload(damaged(photos()))).toBeUndefined();
  expect(await upload([])).toEqual({ description: '露筋', files: [] });
});

test('reports progress with the key of the file, by which the upload can be cancelled', async () => {
  const events: string[] = [];
  const stops = (['uploadProcessStart', 'uploadProcessPercent', 'uploadProcessFinished'] as const).map((topic) =>
    client.on(topic, (key: string) => events.push(`${topic} ${key}`)),
  );
  await client.asyncUploadFile(photo('a.jpg'));
  expect(events[0]).toBe('uploadProcessStart key-a.jpg');
  expect(events.at(-1)).toBe('uploadProcessFinished key-a.jpg');

  await server.delay('/pfo/v1/upload', 500);
  const cancelled = client.asyncUploadFile(photo('b.jpg'));
  // The start event comes only after the operation code has arrived, so listening now is early
  // enough. The timer delays the cancellation until `uploadFileBlob` is waiting for the transfer.
  stops.push(client.on('uploadProcessStart', () => setTimeout(() => client.emit('uploadProcessCancel', 'key-b.jpg'))));
  await expect(cancelled).rejects.toThrow('canceled!');
  for (const stop of stops) stop();
});

test('finds the URL of a picture, and that of the file itself if there is no picture', async () => {
  const picture = await client.asyncUploadFile(photo('a.jpg'));
  const document = await client.asyncUploadFile(photo('a.pdf'));
  const read = async (address = '') => (await fetch(address)).text();
  expect(await read(await client.getBimFileUrl(picture.objectId))).toBe('a.jpg');
  expect(await client.getBimFileUrl(document.objectId)).toBeUndefined();
  const answered = jest.fn();
  expect(await read(await client.getBimFileUrl2(document.objectId, answered))).toBe('a.pdf');
  // Two requests were made, for the picture and then for the file, but only the final result is
  // reported.
  expect(answered).toHaveBeenCalledTimes(1);

  // The login page of a public Wi-Fi must not be stored as a URL.
  const body = '<!doctype html><title>Wi-Fi</title>';
  await server.fail('/kelvo/attachment/attachment/url', { status: 200, body });
  expect(await client.getBimFileUrl(picture.objectId)).toBeUndefined();

  const files = [{ objectId: picture.objectId }, { objectId: 'gone', url: 'old' }];
  // The URLs are written into the given objects. 'gone' yields none and keeps 'old'.
  await client.UploadFilesUtil.getUrlFilesByFiles(files, answered);
  expect(files).toMatchObject([{ url: expect.stringContaining(picture.objectId) }, { url: 'old' }]);
});
