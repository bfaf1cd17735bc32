import { t } from '#/core/i18n';
import { logError } from '#/core/log';
import type { MaybeNavigator } from '#/core/session';
import { Unavailable } from '#/platform/unavailable';
import { ActionModal } from '#/widgets/dialogs/ActionModal';
import { Toast } from '#/widgets/overlay/Toast';
import { type Capture, type SourceRequest, sources } from '../sources';
import type { ChosenFile, MediaFile } from './mediaFile';

export { saveToCameraRoll } from '../localPhotoSettings';

export type AnswerFiles = (files: MediaFile[], ok: boolean) => void;

let lastKey = 20241100;

/** Temporary key of a file until it is stored. Its upload progress is reported under this key. */
const fileKey = (video = false): string => {
  lastKey += 1;
  return `${video ? 'k_imv_' : 'k_im_'}${lastKey}_${Date.now()}`;
};

const isVideo = (capture: Capture) => ['video', 'videorecord', 'camcorder'].includes(capture);

/**
 * Lets the user take or choose files. Always returns a list: an empty one if the user leaves or refuses a permission,
 * and the first files if too many were chosen. The user has then seen the reason.
 */
export const choose = async (capture: Capture, request: SourceRequest): Promise<ChosenFile[]> => {
  let files: Awaited<ReturnType<(typeof sources)[Capture]>>;
  try {
    files = await sources[capture](request);
  } catch (error) {
    logError(`choosing files, ${capture}`, error);
    Toast.fail(error instanceof Unavailable ? error.message : t('获取文件失败'));
    return [];
  }
  const { max } = request;
  if (files.length > max) {
    ActionModal.alertTip(t('数量超过限制'), t('最多可选{{max}}个，已保留前{{max}}个', { max }), { text: t('知道了') });
  }
  return files.slice(0, max).map((file) => ({ ...file, randomKey: fileKey(isVideo(capture)) }));
};

interface ChooseOptions extends Partial<SourceRequest> {
  navigation?: MaybeNavigator;
  /** Called once, with the list and whether files were added to it. */
  retFun: AnswerFiles;
  /** New files are added to this list. */
  retFiles?: MediaFile[];
  maxLength?: number;
  multiple?: boolean;
  capture?: Capture;
  isAddWaterMark?: boolean;
  continuousShooting?: boolean;
}

export const chooseFilesV2 = async (options: ChooseOptions): Promise<void> => {
  const { retFun, retFiles = [], maxLength = 9, multiple, capture = 'camera', isAddWaterMark, ...rest } = options;
  const takesOne = capture === 'camera' || capture === 'waterCamera';
  const chosen = multiple && takesOne ? [] : await choose(capture, { max: maxLength, stamp: isAddWaterMark, ...rest });
  retFiles.push(...chosen);
  retFun(retFiles, chosen.length > 0);
};

export const chooseFiles = (
  callback: AnswerFiles,
  files: MediaFile[] = [],
  max = 9,
  multiple = false,
  capture: Capture = 'camera',
  watermark = false,
  navigation: MaybeNavigator = null,
  filePath: string | null = null,
): Promise<void> =>
  chooseFilesV2({
    navigation,
    retFun: callback,
    retFiles: files,
    maxLength: max,
    multiple,
    capture,
    isAddWaterMark: watermark,
    filePath,
  });

/** The link that opens the client's own photo album as a web module. Pass it to `MessageOpener`. */
export const chooseLocalPhotoFiles = (
  callback: AnswerFiles,
  selected: MediaFile[] = [],
  max = 9,
  _navigation: MaybeNavigator = null,
  title: string = t('选择APP相册'),
) => ({
  mobile: {
    moduleCode: 'Tellan_Local_Photo',
    type: 'SelectedLocalPhotoAlbumPage',
    params: { item: { value: { title, maxCount: max, defaultData: selected, inModuleSelect: true } } },
    callback: (picked: MediaFile[], ok: boolean) => {
      selected.push(...picked.map((file) => ({ ...file, randomKey: fileKey() })));
      callback(selected, ok);
    },
  },
});
