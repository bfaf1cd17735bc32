import '#/platform/testing/browserStorage';
import { storage } from '#/core/session';
import { OfflineManager2 } from '#/offline/fileTasks';
import { exists, folders, writeFile } from '#/platform/storage/files';
import { findUnstored, storeRecording } from './storeRecording';

test('a recording that could not be stored is found again, even if others were stored since', async () => {
  storage.saveLastTenant('101');
  storage.saveProject(2001, '');
  const [recording, picture] = [`${folders.temp}/1.mp4`, `${folders.temp}/2.jpg`] as const;
  for (const path of [recording, picture]) await writeFile(path, path);

  jest.spyOn(OfflineManager2, 'saveAppFiles').mockRejectedValueOnce(new Error('disk full'));
  await expect(storeRecording(recording, '902')).rejects.toThrow('disk full');
  await storeRecording(picture, '902');
  expect(await findUnstored('902')).toEqual([recording]);

  await storeRecording(recording, '902');
  expect(await findUnstored('902')).toEqual([]);
  expect(await exists(recording)).toBe(false);
  expect((await OfflineManager2.queryFiles()).data).toHaveLength(2);
});
