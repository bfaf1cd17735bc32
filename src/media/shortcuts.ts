import { type MaybeNavigator, storage } from '#/core/session';
import { isWebClient } from '#/platform/client';
import type { PlaceRow } from './camera/place/places';
import { openCamera } from './cameraPage';
import { type AnswerFiles, chooseFiles, chooseFilesV2, saveToCameraRoll } from './files/chooseFiles';
import { ownFile } from './sources';

interface TakePhotoOptions {
  watermark?: boolean;
  watermarkSetting?: unknown;
  needEdit?: boolean;
  needSave?: boolean;
  /** The camera stays open, and every photo is answered. */
  continuousShooting?: boolean;
  /** The plain camera takes so many photos in a row; one unless told otherwise. */
  shots?: number;
  /** Places of which the user chooses one for the photo. */
  positionDatas?: unknown;
  [setting: string]: unknown;
}

const takeWithPlace = (
  callback: (...answer: [...Parameters<AnswerFiles>, extra?: unknown]) => void,
  options: TakePhotoOptions,
) => {
  storage.pushNext(null, 'SimpleCameraPage', {
    ...options,
    // Web modules send what they like, and the page makes sure of it.
    positionDatas: options.positionDatas as PlaceRow[],
    callback: async (file: { path: string }, extra: unknown) => {
      const photo = { ...(await ownFile(file)), ...file, randomKey: `kscp-${Date.now()}` };
      callback([photo], true, extra);
      if (options.needSave) await saveToCameraRoll(photo.url);
    },
    cancelCallback: () => callback([], false),
  });
  if (!Object.hasOwn(storage.screens, 'SimpleCameraPage')) callback([], false);
};

/** Take, record and choose without a field on the page. Each answers with (files, ok), also when the user leaves. */
export const mediaShortcuts = {
  takePhoto: (callback: AnswerFiles, isAddWaterMark = false) =>
    chooseFiles(callback, [], 1, false, 'camera', isAddWaterMark),

  /** A photo by the camera that the options ask for. */
  takePhotoNew: (
    callback: Parameters<typeof takeWithPlace>[0],
    options: TakePhotoOptions = {},
    navigation: MaybeNavigator = null,
  ): void => {
    const { watermark = false, needEdit, needSave, continuousShooting, shots = 1 } = options;
    const common = { retFun: callback, maxLength: 1, navigation, needEdit, needSave };
    const plain = { ...common, capture: 'camera', maxLength: shots, shots, isAddWaterMark: watermark } as const;
    if (isWebClient()) void chooseFilesV2(plain);
    else if (options.positionDatas) takeWithPlace(callback, options);
    else if (options.watermarkSetting && watermark) {
      openCamera('ONLY_PHOTO', options, (shot) => {
        if (!shot) callback([], false);
        else void chooseFilesV2({ ...common, capture: 'waterCamera', filePath: shot.path, continuousShooting });
      });
    } else void chooseFilesV2(plain);
  },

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
