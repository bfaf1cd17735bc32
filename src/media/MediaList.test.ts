/*
 * Runs a MediaList against a local server and checks what its form is told while photos upload,
 * fail, are retried or are deleted. A test opens a field with `openField`, changes the list, polls
 * with `until` for the state it needs, and then compares the list, the recorded `onChange` calls
 * or the server's requests. Server and client are shared, so the server is reset and the user
 * logged in again before each test.
 */
import { clientAndServer } from '#/transport/testing/localServer';
import type { MediaFile } from './files/mediaFile';

const load = () => ({
  ...(require('./MediaList') as typeof import('./MediaList')),
  ...(require('./files/mediaFile') as typeof import('./files/mediaFile')),
  ...(require('#/core/session') as typeof import('#/core/session')),
  ...(require('#/offline/dataFolders') as typeof import('#/offline/dataFolders')),
  ...(require('#/offline/projectQueues') as typeof import('#/offline/projectQueues')),
});

const { server, client } = clientAndServer(load);

beforeEach(async () => {
  await server.reset();
  client.storage.saveLoginToken(await server.login('zhanggong'), '9001');
  client.storage.saveLastTenant('101');
});

/**
 * `length` equals the size of the Blob only for ASCII names: "a.jpg" gives 5 for both. The name
 * also makes the `randomKey`, by which the list finds a finished upload, so photos in one list
 * need different names.
 */
const photo = (name: string): MediaFile => ({
  name,
  length: name.length,
  file: new Blob([name]),
  url: `blob:${name}`,
  randomKey: `key-${name}`,
});

/** Opens a field and records each list that its form gets. */
const openField = (needUpload = true) => {
  // `onChange` gets a copy of the list, so an entry here keeps the state at the time of its call.
  const told: MediaFile[][] = [];
  const settings = { needUpload, failedText: '上传图片失败', onChange: (files: MediaFile[]) => told.push(files) };
  const list = new client.MediaList(settings, () => undefined);
  // `start` runs here, before a test adds photos, because a list that is not open uploads nothing.
  return { list, told, close: list.start(), problem: () => client.uploadProblem(list.files) };
};

/**
 * Has no limit of its own: a condition that is never met ends only with the timeout of the test
 * runner.
 */
const until = async (done: () => unknown) => {
  while (!(await done())) await new Promise((resolve) => setTimeout(resolve, 5));
};

test('the form first gets the local photos, then their records in the same order', async () => {
  const { list, told, close, problem } = openField();
  list.show([{ objectId: 'ob-1' }]);
  list.add([photo('a.jpg'), photo('b.jpg')]);
  expect([told[0]?.map(({ url }) => url), problem()]).toEqual([
    [undefined, 'blob:a.jpg', 'blob:b.jpg'],
    '照片上传中，请稍等！',
  ]);
  await until(() => !problem());
  // The index is the position in the whole list, so the stored file at 0 moves the new photos to 1
  // and 2.
  expect(told.at(-1)).toMatchObject([{ objectId: 'ob-1' }, { name: 'a.jpg', index: 1 }, { name: 'b.jpg', index: 2 }]);
  expect(list.files.map(list.pictureOf)).toEqual([undefined, 'blob:a.jpg', 'blob:b.jpg']);
  close();
});

test('a photo whose upload fails keeps its bytes, blocks the form, and is retried', async () => {
  await server.fail('/pfo/v1/upload');
  const { list, close, problem } = openField();
  list.add([photo('a.jpg'), photo('b.jpg')]);
  // Uploads run one after another, so the first photo has already failed once the second has its
  // id.
  await until(() => list.files[1]?.objectId);
  const [failed] = list.files;
  expect([failed?.file, problem()]).toEqual([expect.any(Blob), '存在上传失败的照片，请删除后重新上传!']);
  for (const { sendFailed } of client.senders) sendFailed();
  await until(() => !problem());
  close();
});

test('a form that passes an older list neither undoes nor repeats an upload', async () => {
  const { list, told, close, problem } = openField();
  list.add([photo('a.jpg')]);
  await until(() => !problem());
  // `told[0]` still holds the photo without an `objectId`. `show` swaps in the record by its
  // `randomKey`, so nothing is left to upload.
  list.show(told[0] ?? []);
  expect(list.files).toEqual(told.at(-1));
  expect((await server.requests()).filter(({ path }) => path === '/pfo/v1/upload')).toHaveLength(1);
  close();
});

test('a photo that the server cannot take stays in the project of its form, also while another one is open', async () => {
  client.storage.saveProject('2001', '滨江花园一期');
  const { list, close, problem } = openField();
  await server.loseReply('/pfo/v1/upload');
  list.add([photo('a.jpg')]);
  // The list took its folder when it was constructed, so this switch must not move the photo to
  // 2002.
  client.storage.saveProject('2002', '滨江花园二期');
  await until(() => !problem());
  const { fileDataTask } = client.projectQueues(client.userFolder('2001'));
  expect(fileDataTask.taskItems.map(({ id }) => id)).toEqual([list.files[0]?.objectId]);
  close();
});

test('a photo deleted during its upload does not come back', async () => {
  await server.delay('/pfo/v1/upload', 200);
  const { list, told, close } = openField();
  list.add([photo('a.jpg'), photo('b.jpg')]);
  const [first] = list.files;
  // Waits for the request to arrive, so that the removal falls into the upload and not before it.
  await until(async () => (await server.requests()).some(({ path }) => path === '/pfo/v1/upload'));
  if (first) list.remove(first);
  await until(() => list.files[0]?.objectId);
  expect(told.at(-1)).toMatchObject([{ name: 'b.jpg' }]);
  close();
});

test('a photo is also deleted if its upload ends while the user confirms that', async () => {
  const { list, told, close, problem } = openField();
  list.add([photo('a.jpg'), photo('b.jpg')]);
  const [uploading] = list.files;
  await until(() => !problem());
  // This is the object from before the upload. `remove` has to find its record first, or the
  // stored photo would stay in the list.
  if (uploading) list.remove(uploading);
  expect(told.at(-1)).toMatchObject([{ name: 'b.jpg' }]);
  close();
});

test('a form that uploads the photos itself only gets the list', async () => {
  const { list, close } = openField(false);
  list.add([photo('a.jpg')]);
  // There is no event to wait for when nothing is sent, so a wrongly started upload gets some time
  // to show up.
  await new Promise((resolve) => setTimeout(resolve, 50));
  expect((await server.requests()).filter(({ path }) => path === '/kelvo/attachment/operationCode')).toEqual([]);
  close();
});
