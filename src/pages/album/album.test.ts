/*
 * Tests which photos the client's own album keeps, to which project a new photo belongs, and how
 * photos are laid out in columns and days. The first two tests go through the real storage and
 * file modules, with browser storage set up for Node by the first import. They share that storage,
 * so each saves its own project numbers before it stores photos.
 */
import '#/platform/testing/browserStorage';
import { dayFromToday } from '#/core/days';
import { storage } from '#/core/session';
import { ALBUM_CHANGED } from '#/media/ownAlbum';
import { mediaShortcuts } from '#/media/shortcuts';
import { OfflineManager2 } from '#/offline/fileTasks';
import { on } from '#/platform/events';
import { exists, folders, writeFile } from '#/platform/storage/files';
import { loadOwnPhotos } from './ownAlbum';
import { albumColumns, albumRows } from './photos';
import { takePhotos } from './takePhotos';

// Node has no service worker, which serves files under a URL in browsers.
jest.mock('#/platform/staticServer', () => ({ fileAddress: async (path: string) => path }));

test('the album deletes old photos only if they are in the cloud', async () => {
  storage.saveLastTenant('101');
  storage.saveProject(2001, '');
  // The age of each photo in days. The name also decides whether it counts as uploaded: those
  // containing "sent" get cloud data below. Only "sent" is both uploaded and 89 days old, so it
  // alone should go, while "alone" stays even after 200 days.
  const taken = { sent: 89, alone: 200, young: 88, 'young and sent': 88 };
  for (const [name, days] of Object.entries(taken)) {
    const path = `${folders.temp}/${name}.jpg`;
    await writeFile(path, name);
    const extData = name.includes('sent') ? '{"fileData":{"objectId":"ob-1"},"cloudId":"7"}' : undefined;
    const photo = { path, name: `${name}.jpg`, ctime: dayFromToday(-days).getTime(), extData };
    await OfflineManager2.saveAppFiles([photo], 'Tellan_Local_Photo', 'local');
  }
  // Read before the album is first loaded, because loading is what deletes old photos. This list
  // still includes the deleted one, whose file can then be checked.
  const all = (await OfflineManager2.queryFiles({ moduleCode: 'Tellan_Local_Photo' })).data;
  const names = async () => (await loadOwnPhotos()).map(({ name }) => name).sort();
  const kept = ['alone.jpg', 'young and sent.jpg', 'young.jpg'];
  expect(await names()).toEqual(kept);
  // Checks the files themselves, since a photo could vanish from the list while its file stays
  // behind.
  const files = await Promise.all(
    all.map(async (file) => [file.name, await exists(await OfflineManager2.filePath(file))]),
  );
  expect(
    files
      .filter(([, isThere]) => isThere)
      .map(([name]) => name)
      .sort(),
  ).toEqual(kept);
});

test('a photo goes to the album of the project in which it was taken, although it is ready only in another one', async () => {
  storage.saveProject(2002, '');
  // The mock does nothing but record its call. The test can thus change the project first and then
  // hand over the picture through the recorded callback.
  const takePhoto = jest.spyOn(mediaShortcuts, 'takePhotoNew').mockImplementation();
  takePhotos();
  storage.saveProject(2003, '');
  const path = `${folders.temp}/a.jpg`;
  await writeFile(path, 'a');
  // The listener has to be in place before the callback runs, or the event could be missed and the
  // test would wait forever.
  const stored = new Promise<void>((done) => on(ALBUM_CHANGED, done));
  takePhoto.mock.lastCall?.[0]([{ path, name: 'a.jpg' }], true);
  await stored;
  // Project 2003 is open when the photo arrives, yet its album stays empty.
  expect(await loadOwnPhotos()).toEqual([]);
  storage.saveProject(2002, '');
  expect(await loadOwnPhotos()).toMatchObject([{ name: 'a.jpg' }]);
});

test.each([
  [319, 3],
  [320, 4],
  [479, 4],
  [1280, 12],
])('an album in a window of width %i has %i columns', (width, columns) => expect(albumColumns(width)).toBe(columns));

test('photos are grouped by day, whatever their order', () => {
  const day = (date: number) => new Date(2027, 0, date, 10).getTime();
  // The ids are positions: photo 1 is from the first of January, the others from the second. With
  // 3 columns the four photos of the later day fill one row and leave photo 4 for the next.
  const photos = [2, 1, 2, 2, 2].map((date, index) => ({ id: String(index), name: '', time: day(date) }));
  const rows = albumRows(photos, 3, true).map((one) => one.title ?? one.row.map(({ id }) => id).join('-'));
  expect(rows).toEqual(['2027年01月02日', '0-2-3', '4', '2027年01月01日', '1']);
});
