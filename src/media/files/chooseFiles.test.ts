/*
 * Runs `choose` and the functions built on it against a mocked picker, permission request and
 * photo editor. Each test sets what the picker or an opened page gives back, then checks the
 * returned list or the calls of `answer`. Pages are not rendered: a spy on `storage.pushNext`
 * calls their callbacks directly. The counter behind the temporary keys lives as long as the
 * module, so the test that expects exact keys has to be the first that chooses files.
 */
import '#/transport/testing/localServer';
import type { Pages } from '#/core/pages';
import { storage } from '#/core/session';
import * as permissions from '#/platform/device/permissions';
import * as picker from '#/platform/media/picker';
import { writeFile } from '#/platform/storage/files';
import { formKey } from '#/platform/storage/interruptedForm';
import { Unavailable } from '#/platform/unavailable';
import { toEditPhotoV1 } from '#/widgets/media/editPhoto';
import { mediaShortcuts } from '../shortcuts';
import { choose, chooseFiles } from './chooseFiles';
import { claimLostPhotos, expectLostPhotos } from './lostPhotos';
import type { MediaFile } from './mediaFile';

jest.mock('#/widgets/media/editPhoto');
jest.mock('#/platform/media/picker');
jest.mock('#/platform/device/permissions');

const picked = (...names: string[]) =>
  names.map((name) => ({ name, length: 3, path: `/${name}`, url: `file:///${name}` }));

// By default the permission is granted and nothing is picked, as if the user had closed the
// chooser. A test overrides only what it needs.
beforeEach(() => {
  jest.mocked(permissions.request).mockResolvedValue(true);
  jest.mocked(picker.pickFiles).mockResolvedValue([]);
  jest.mocked(picker.capture).mockResolvedValue([]);
});

test("new files are added to the form's list, each with its own key", async () => {
  jest.mocked(picker.pickFiles).mockResolvedValue(picked('a.jpg', 'b.jpg'));
  const list: MediaFile[] = [{ objectId: 'ob-1' }];
  const answer = jest.fn();
  await chooseFiles(answer, list, 9, true, 'image');
  expect(answer.mock.calls).toEqual([[list, true]]);
  // The counter starts at 20241100 and is raised before use, so the first two keys contain
  // 20241101 and 20241102. The time after it varies and is only matched as digits. `slice(1)`
  // skips the stored file, which has no key.
  const keys = list.slice(1).map(({ randomKey }) => /^k_im_(\d+)_\d+$/.exec(randomKey ?? '')?.[1]);
  expect(keys).toEqual(['20241101', '20241102']);
});

/**
 * `choose` turns a rejected source into an empty list, whether the error is `Unavailable` or
 * another one; only the message shown to the user differs.
 */
const noFiles: Record<string, () => void> = {
  'the user closes the chooser': () => undefined,
  'the user refuses the permission': () => jest.mocked(permissions.request).mockResolvedValue(false),
  'the permission cannot be asked for': () => jest.mocked(permissions.request).mockRejectedValue(new Error('-')),
  'the chooser fails': () => jest.mocked(picker.pickFiles).mockRejectedValue(new Unavailable('-')),
};
test.each(Object.entries(noFiles))('the form gets one empty answer when %s', async (_name, arrange) => {
  arrange();
  const answer = jest.fn();
  await mediaShortcuts.pickerImages(answer, 2);
  expect(answer.mock.calls).toEqual([[[], false]]);
});

test('if more files are chosen than fit, the first ones are kept', async () => {
  jest.mocked(picker.pickFiles).mockResolvedValue(picked('a', 'b', 'c'));
  expect((await choose('image', { max: 2 })).map(({ name }) => name)).toEqual(['a', 'b']);
});

test('leaving the camera page returns no files', () => {
  const open = jest.spyOn(storage, 'pushNext').mockImplementation((_navigation, _page, params) => {
    (params as { cancelCallback(): void }).cancelCallback();
  });
  // Both camera pages are registered, because `openCamera` picks one by the tenant's settings and
  // answers without a shot if its choice is missing.
  storage.screens = { VisionCameraPage: () => null, CameraPage: () => null };
  const answer = jest.fn();
  mediaShortcuts.takePhotoNew(answer, { watermark: true, watermarkSetting: 'quality' });
  expect(answer.mock.calls).toEqual([[[], false]]);
  open.mockRestore();
});

test('a photo is not added if the user leaves its editor', async () => {
  jest.mocked(toEditPhotoV1).mockResolvedValue(undefined);
  expect(await choose('waterCamera', { max: 1, filePath: '/taken.jpg' })).toEqual([]);
});

test('every photo that was taken in a row gets its stamp, except those whose page the user leaves', async () => {
  jest.mocked(picker.capture).mockResolvedValue(picked('a.jpg', 'b.jpg', 'c.jpg'));
  URL.createObjectURL = () => 'blob:photo';
  await writeFile('/stamped.jpg', 'jpg');
  // Plays the user on the stamp page: he leaves it for b.jpg and accepts the others. They all get
  // the same path, so the names show which photos were kept.
  const open = jest.spyOn(storage, 'pushNext').mockImplementation((_navigation, _page, params) => {
    const { file, callback, cancelCallback } = params as Pages['WaterMarkPage'];
    if (file.name === 'b.jpg') cancelCallback?.();
    else callback({ name: file.name, length: 3, path: '/stamped.jpg' });
  });
  storage.screens = { WaterMarkPage: () => null };
  const photos = await choose('camera', { max: 3, shots: 3, stamp: true });
  expect(photos.map(({ name, path }) => [name, path])).toEqual([
    ['a.jpg', '/stamped.jpg'],
    ['c.jpg', '/stamped.jpg'],
  ]);
  open.mockRestore();
});

test("a photo that was lost with a user's form does not appear in the form of the next user", async () => {
  jest.mocked(picker.interruptedChoice).mockResolvedValue(picked('lost.jpg'));
  expectLostPhotos();
  const next = jest.spyOn(formKey, 'current').mockReturnValue('next user');
  // A claim under another form key returns before `owner` is cleared, so the photo can still be
  // claimed by the user who took it.
  expect(await claimLostPhotos(9)).toEqual([]);
  next.mockRestore();
  expect(await claimLostPhotos(9)).toHaveLength(1);
});
