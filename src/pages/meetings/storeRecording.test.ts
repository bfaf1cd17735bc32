/*
 * Checks that a recording is not lost when storing it fails or when its user has left the place
 * where it began. Both tests write real paths into the temp folder and then compare what
 * findUnstored returns.
 */
import '#/platform/testing/browserStorage';
import { storage } from '#/core/session';
import { OfflineManager2 } from '#/offline/fileTasks';
import { exists, folders, writeFile } from '#/platform/storage/files';
import { presentPlace } from '#/services/tenant/place';
import { findUnstored, noteRecording, storeRecording } from './storeRecording';

test('a recording that could not be stored is found again, even if others were stored since', async () => {
  storage.saveLastTenant('101');
  storage.saveProject(2001, '');
  const [recording, picture] = [`${folders.temp}/1.mp4`, `${folders.temp}/2.jpg`] as const;
  for (const path of [recording, picture]) await writeFile(path, path);

  // Only the first save is rejected. The recording therefore fails while the picture after it
  // succeeds, and taking the picture off the list must leave the recording's entry in place.
  const place = presentPlace();
  jest.spyOn(OfflineManager2, 'saveAppFiles').mockRejectedValueOnce(new Error('disk full'));
  await expect(storeRecording(recording, '902', place)).rejects.toThrow('disk full');
  await storeRecording(picture, '902', place);
  expect(await findUnstored('902')).toEqual([recording]);

  // The retry uses the same path, which the list holds once. Afterwards the list is empty, the
  // temp file is gone and both files are stored.
  await storeRecording(recording, '902', place);
  expect(await findUnstored('902')).toEqual([]);
  expect(await exists(recording)).toBe(false);
  expect((await OfflineManager2.queryFiles()).data).toHaveLength(2);
});

// Each change happens between noting and storing, so begun is no longer present and storeRecording
// returns before it touches the file.
test.each([
  ['another project is open', () => storage.saveProject('2002', '')],
  ['the login has expired', () => storage.saveLoginToken('')],
])('a recording that ends when %s is stored at the next visit of its user', async (_, change) => {
  storage.saveLoginToken('own', '9001');
  storage.saveProject('2001', '');
  const recording = `${folders.temp}/3.mp4`;
  await writeFile(recording, recording);
  const begun = presentPlace();
  const comeBack = storage.rememberUser();
  noteRecording(recording, '903');
  change();
  await storeRecording(recording, '903', begun);
  comeBack();
  expect(await findUnstored('903')).toEqual([recording]);
});
