/*
 * Saves, loads and deletes forms with files against an emulated browser disk that is emptied
 * before each test. A client from `restarted` has its own fresh modules, so what it restores comes
 * from the disk and not from the memory of an earlier client. Tests that stay with one client
 * depend on what it remembers about stored files between saves. `fillDisk(true)` makes normal
 * writes fail until `fillDisk(false)`.
 */
import { emptyBrowserStorage, fillDisk } from '#/platform/testing/browserStorage';

// Use the phone's locks, because Node does not have those of a browser.
jest.mock('#/platform/window/windowLock', () => jest.requireActual('../window/windowLock'));
URL.createObjectURL = () => 'blob:photo';

beforeEach(emptyBrowserStorage);

/** Simulates a restart of the client: memory is lost, the disk is kept. */
const restarted = () => {
  // Without this, `require` would return the cached modules, whose `filesOf` map still knows the
  // stored files. Clients obtained earlier keep their own modules.
  jest.resetModules();
  return require('#/platform/storage/interruptedForm') as typeof import('#/platform/storage/interruptedForm');
};

/**
 * The blob contains its own key, so its text tells which photo came back. A `file` without an
 * `objectId` makes it count as waiting for upload.
 */
const photo = (randomKey: string) => ({ name: `${randomKey}.jpg`, length: 3, randomKey, file: new Blob([randomKey]) });
const form = (submitKey: string, files: object[] = []) => ({
  pageData: { name: 'CreatePage' },
  navigationData: {},
  formData: { description: submitKey, files },
  submitKey,
});

test('photos that are not uploaded yet are restored with their form and deleted with it', async () => {
  const before = restarted();
  await before.saveData(form('a', [photo('k1'), photo('k2'), { objectId: 'ob-1' }]));
  // Leaves out k2, whose file is dropped once this version is stored. `error` is not written to
  // the record, so it is absent from the restored k1.
  await before.saveData(form('a', [{ ...photo('k1'), error: '上传失败' }, { objectId: 'ob-2' }, { objectId: 'ob-1' }]));
  const after = restarted();
  const kept = (await after.loadData('a')) as unknown as { formData: { files: { file: Blob }[] } };
  const { files } = kept.formData;
  expect(files).toEqual([
    { name: 'k1.jpg', length: 3, randomKey: 'k1', file: expect.any(Blob), url: 'blob:photo' },
    { objectId: 'ob-2' },
    { objectId: 'ob-1' },
  ]);
  expect(await files[0]?.file.text()).toBe('k1');

  await after.clearData('a');
  expect(await after.loadData('a')).toBeNull();
  await after.saveData(form('b', [photo('k3')]));
  // Required after the last restart, so that it shares its modules with `after`. k3 belongs to
  // form b and must survive the deletion of form a.
  const { keptFile } =
    require('#/platform/internal/storage/waitingFiles') as typeof import('#/platform/internal/storage/waitingFiles');
  expect(await Promise.all(['k1', 'k2', 'k3'].map(async (key) => Boolean(await keptFile(key))))).toEqual([
    false,
    false,
    true,
  ]);
});

test('a form with its own field named "isKept" is restored completely', async () => {
  // `isKept` without a `randomKey` does not stand for a stored file, so the value passes through
  // unchanged.
  const entered = { opinion: '重点看核心筒', isKept: true, steps: [{ period: 2 }] };
  await restarted().saveData({ ...form('a'), formData: { values: entered } });
  const after = restarted();
  expect((await after.loadData('a'))?.formData).toEqual({ values: entered });
  await after.clearData('a');
  expect(await after.lastInterrupted()).toBeUndefined();
});

test('a record written while the window closes is restored, even if the normal store failed', async () => {
  const before = restarted();
  await before.saveData(form('a'));
  fillDisk(true);
  // `true` writes the text synchronously before the normal store is tried, so it remains although
  // the promise rejects.
  await expect(before.saveData({ ...form('a'), formData: { description: 'last' } }, undefined, true)).rejects.toThrow();
  fillDisk(false);
  const after = restarted();
  expect((await after.lastInterrupted())?.formData).toEqual({ description: 'last' });
  await after.clearData('a');
  expect(await after.lastInterrupted()).toBeUndefined();
});

test('a full device loses no photo: the older version of a form keeps its own, the next one also gets new ones', async () => {
  const uploaded = { objectId: 'ob-1' };
  const restored = async () => (await restarted().loadData('a'))?.formData.files;
  const client = restarted();
  await client.saveData(form('a', [photo('k1')]));
  fillDisk(true);
  // The failure comes before old files are dropped, so k1 stays with the older text. k2 is
  // forgotten as stored, and the next save writes it again.
  await expect(client.saveData(form('a', [uploaded, photo('k2')]))).rejects.toThrow();
  fillDisk(false);
  expect(await restored()).toMatchObject([{ randomKey: 'k1' }]);
  await client.saveData(form('a', [uploaded, photo('k2')]));
  expect(await restored()).toMatchObject([uploaded, { randomKey: 'k2' }]);
});

test('a full device loses no photo if the user goes on typing while it is being stored', async () => {
  const client = restarted();
  fillDisk(true);
  // The second save starts while the first is still storing k1, and skips that photo. When the
  // first fails, k1 must count as not stored, or the third save would skip it too.
  const saves = [1, 2].map(() => client.saveData(form('a', [photo('k1')])));
  for (const { status } of await Promise.allSettled(saves)) expect(status).toBe('rejected');
  fillDisk(false);
  await client.saveData(form('a', [photo('k1')]));
  expect((await restarted().loadData('a'))?.formData.files).toMatchObject([{ randomKey: 'k1' }]);
});

test('a form that could not be stored completely leaves no photo behind when it is deleted', async () => {
  const client = restarted();
  // No file exists at this path, so only k2 fails, while k1 and the text are still written.
  const gone = { name: 'k2.jpg', randomKey: 'k2', path: '/gone.jpg' };
  await expect(client.saveData(form('a', [photo('k1'), gone]))).rejects.toThrow();
  const { keptFile } =
    require('#/platform/internal/storage/waitingFiles') as typeof import('#/platform/internal/storage/waitingFiles');
  expect(await keptFile('k1')).toBeDefined();
  await client.clearData('a');
  expect(await keptFile('k1')).toBeUndefined();
});

test('a photo that could not be stored is stored with the next version, even if its record was loaded in between', async () => {
  const client = restarted();
  const gone = { name: 'k1.jpg', randomKey: 'k1', path: '/gone.jpg' };
  await expect(client.saveData(form('a', [gone]))).rejects.toThrow();
  // The stored text names k1 although its file is missing. Loading must not mark it as stored, or
  // the next save would skip it.
  await client.loadData('a');
  await client.saveData(form('a', [photo('k1')]));
  expect((await restarted().loadData('a'))?.formData.files).toMatchObject([{ randomKey: 'k1' }]);
});

test('offers the latest form that is not open anywhere, and keeps the others when that one is discarded', async () => {
  const client = restarted();
  const now = jest.spyOn(Date, 'now');
  // The index serves as the time: older is kept at 0, newer at 1 and open at 2. The latest form is
  // thus the locked one, and is offered only after `close`.
  for (const [time, name] of ['older', 'newer', 'open'].entries()) {
    now.mockReturnValue(time);
    await client.saveData(form(name));
  }
  now.mockRestore();
  const close = await client.lockForm('open');
  expect(await client.lockForm('open')).toBeUndefined();
  expect((await client.lastInterrupted())?.submitKey).toBe('newer');
  await client.clearData('newer');
  expect((await client.lastInterrupted())?.submitKey).toBe('older');
  close?.();
  expect((await client.lastInterrupted())?.submitKey).toBe('open');
});
