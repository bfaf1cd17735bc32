/*
 * Turns short calls into requests to chooseFiles and chooseFilesV2, in some cases after opening a
 * camera page first. A shot from such a page comes back through a callback. It then goes either
 * straight to the caller or into chooseFilesV2 as the file of a "waterCamera" request. The module
 * keeps no state between calls.
 */
import type { PhotoSettings } from '#/bridge/slots';
import { type MaybeNavigator, storage } from '#/core/session';
import { isWebClient } from '#/platform/client';
import type { PlaceRow } from './camera/place/places';
import { openCamera } from './cameraPage';
import { type AnswerFiles, chooseFiles, chooseFilesV2, saveToCameraRoll } from './files/chooseFiles';
import { fileOfShot } from './sources';

const takeWithPlace = (
  callback: (...answer: [...Parameters<AnswerFiles>, extra?: unknown]) => void,
  options: PhotoSettings,
) => {
  storage.pushNext(null, 'SimpleCameraPage', {
    ...options,
    // Web modules may send any value. The page checks it.
    positionDatas: options.positionDatas as PlaceRow[],
    // The caller gets its answer before the photo is saved to the album, so a slow save does not
    // delay it. In the spread, fields that the page sends win over those read from the stored
    // file, and `randomKey` wins over both.
    callback: async (file: { path: string }, extra: unknown) => {
      const photo = { ...(await fileOfShot(file)), ...file, randomKey: `kscp-${Date.now()}` };
      callback([photo], true, extra);
      if (options.needSave) await saveToCameraRoll(photo.url);
    },
    cancelCallback: () => callback([], false),
  });
  // If no such screen is registered, no page exists that could call either callback, so the caller
  // is answered here as if the user had left.
  if (!Object.hasOwn(storage.screens, 'SimpleCameraPage')) callback([], false);
};

/**
 * Functions to take, record and choose files without a field on the page. Each calls back with (files, ok), also when
 * the user leaves.
 */
export const mediaShortcuts = {
  takePhoto: (callback: AnswerFiles, isAddWaterMark = false) =>
    chooseFiles(callback, [], 1, false, 'camera', isAddWaterMark),

  /** Takes a photo with the camera that the options require. */
  takePhotoNew: (
    callback: Parameters<typeof takeWithPlace>[0],
    options: PhotoSettings = {},
    navigation: MaybeNavigator = null,
  ): void => {
    const { watermark = false, needEdit, needSave, continuousShooting, shots = 1 } = options;
    const common = { retFun: callback, maxLength: 1, navigation, needEdit, needSave };
    // `shots` replaces the usual limit of one: with `shots` 3, `maxLength` is 3 as well.
    const plain = { ...common, capture: 'camera', maxLength: shots, shots, isAddWaterMark: watermark } as const;
    // The order matters: browsers take the plain way even if `positionDatas` is set, and
    // `positionDatas` wins over a watermark. Settings for a watermark count only if `watermark` is
    // true too.
    if (isWebClient()) void chooseFilesV2(plain);
    else if (options.positionDatas) takeWithPlace(callback, options);
    else if (options.watermarkSetting && watermark) {
      openCamera('ONLY_PHOTO', options, (shot) => {
        if (!shot) callback([], false);
        else void chooseFilesV2({ ...common, capture: 'waterCamera', filePath: shot.path, continuousShooting });
      });
    } else void chooseFilesV2(plain);
  },

  // The options are spread last, so a caller can replace the limit, the source and even `retFun`.
  videorecord: (callback: AnswerFiles, options: Partial<Parameters<typeof chooseFilesV2>[0]> = {}) =>
    chooseFilesV2({ retFun: callback, maxLength: 1, capture: isWebClient() ? 'camcorder' : 'videorecord', ...options }),

  pickerImages: (
    callback: AnswerFiles,
    max = 9,
    navigation: MaybeNavigator = null,
    capture: Parameters<typeof chooseFilesV2>[0]['capture'] = 'image',
  ) => chooseFilesV2({ navigation, retFun: callback, maxLength: max, multiple: true, capture }),

  pickerLocalImages: (callback: AnswerFiles) => callback([], true),

  pickerVideos: (callback: AnswerFiles, max = 3) => chooseFiles(callback, [], max, true, 'video'),

  pickerAll: (callback: AnswerFiles, max = 9) => chooseFiles(callback, [], max, true, 'all'),
};
