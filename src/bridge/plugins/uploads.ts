import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import { logError } from '#/core/log';
import { on } from '#/platform/events';
import { Toast } from '#/widgets/overlay/Toast';
import { type PageData, type Plugin, plain, silent } from '../action';
import { type Choice, chooseAction } from '../chooseAction';
import { fileFromPage, type GivenFile, rememberPicked } from '../fromPage';
import type { PageView } from '../PageView';
import { refuseUnfinished } from '../refusal';
import { bridgeSlots, type PageFile as PickedFile } from '../slots';
import { type ManagedUploadFile, type UploadFileData, UploadFileManager } from '../uploads/UploadFileManager';
import type { Picked } from './pickAnswer';

const callbackNames = new WeakMap<PageView, string[]>();

/** Reports a step of an upload to the page. Without a record, the file does not belong to the page. */
const reportToPage = (view: PageView, type: string, data: UploadFileData | null, message?: string): void => {
  if (!data) return;
  for (const callbackName of callbackNames.get(view) ?? []) {
    view.call(callbackName, { callbackName, message, type, key: data.key, data }, !message);
  }
};

const managers = new WeakMap<PageView, UploadFileManager>();

/** Each page has its own files. Its uploads stop when the page ends, because nobody would receive their result. */
const managerOf = (view: PageView): UploadFileManager => {
  const known = managers.get(view);
  if (known) return known;
  const manager = new UploadFileManager((file) => {
    const data = manager.covertToFileData(file);
    if (file.error) reportToPage(view, 'error', data, file.error.message || t('上传失败'));
    else reportToPage(view, 'finished', data);
  });
  managers.set(view, manager);
  view.listen('upload files', () => void manager.stopUpload());
  return manager;
};

const LISTENER = 'upload state';

/**
 * These events cover the uploads of all pages. The manager reports their end, once the record contains the server's
 * reply.
 */
const listen = (view: PageView): void => {
  const manager = managerOf(view);
  const full = (key: string) => manager.covertToFileData(manager.findFile({ randomKey: key }));
  const ends = [
    on('uploadProcessStart', (key) => reportToPage(view, 'start', full(key))),
    on('uploadProcessCancel', (key) => reportToPage(view, 'cancel', full(key))),
    on('uploadProcessPercent', (key, written, total) =>
      reportToPage(view, 'percent', manager.onProgress(key, written, total)),
    ),
  ];
  view.listen(LISTENER, () => {
    for (const end of ends) end();
  });
};

const addListener = ({ callbackName }: PageData, view: PageView): void => {
  const names = callbackNames.get(view) ?? [];
  if (!names.length) listen(view);
  if (callbackName && !names.includes(callbackName)) callbackNames.set(view, [...names, callbackName]);
};

const removeListeners = ({ callbackName }: PageData, view: PageView): void => {
  view.stop(LISTENER);
  callbackNames.delete(view);
  view.call(callbackName, true, { callbackName });
};

interface ChooseData {
  onConfirm?: string;
  onCancel?: string;
  onError?: string;
  config?: {
    camera?: { title?: string } | null;
    video?: { title?: string } | null;
    /** Largest number of photos in a row. Without it, the camera stays open until the user leaves it. */
    maxCount?: number;
    groupId?: Id;
  };
}

const settings = { watermark: false, needEdit: false, needSave: false };

const choose = async ({ onConfirm, onCancel, onError, config = {} }: ChooseData, view: PageView): Promise<void> => {
  const { camera = { title: t('拍照') }, video = { title: t('拍摄') }, groupId = 0, maxCount = 9999 } = config;
  if (maxCount < 1) {
    Toast.info(t('数量超过限制'));
    return view.call(onCancel, [], true);
  }
  const { takePhoto = refuseUnfinished, recordVideo = refuseUnfinished } = bridgeSlots;
  const take = (open: (answer: (files: PickedFile[], ok: boolean) => void) => void) => (): Promise<Picked> =>
    new Promise((resolve) => open((files, ok) => resolve({ files, ok })));
  const photos = take((answer) => takePhoto(answer, { ...settings, shots: Number(maxCount) }, view.navigation));
  const oneVideo = take((answer) => recordVideo(answer, 1, 'camcorder', view.navigation));
  const choices: Choice<Picked>[] = [];
  if (camera?.title) choices.push({ title: camera.title, run: photos });
  if (video?.title) choices.push({ title: video.title, run: oneVideo });
  if (!choices.length) return;
  const picked = await chooseAction(choices);
  if (!picked) return view.call(onCancel, [], true);
  if (!picked.ok) {
    if (picked.files.length) Toast.info(t('资源获取失败'));
    logError('chooseImageV1', t('资源获取失败'));
    return view.call(onError, [], true, false);
  }
  const added = await managerOf(view).addFiles(picked.files as ManagedUploadFile[], groupId, 'visionCamera');
  rememberPicked(picked.files);
  view.call(onConfirm, added, true);
};

/** A file that the page was given, with the result of its upload. */
type OwnFile = GivenFile & Pick<ManagedUploadFile, 'fileData' | 'groupId' | 'type' | 'thumbUrl'>;

interface FilesData {
  files?: OwnFile[];
  file?: { randomKey?: string };
  keys?: string[];
  groupId?: Id;
}

/**
 * Converts files that a page passes back. Stored files need no content. They keep the page's addresses of their picture,
 * because the device may no longer have the file.
 */
const toManagedFiles = (files: OwnFile[] = []): Promise<ManagedUploadFile[]> =>
  Promise.all(
    files.map(async ({ fileData, groupId, type, thumbUrl, ...file }) => ({
      ...(fileData?.objectId && { url: file.url, thumbUrl }),
      ...(await fileFromPage({ ...file, objectId: fileData?.objectId })),
      ...{ fileData, groupId, type },
    })),
  );

/**
 * Files that a page picks now and uploads when it wants to. The page gets their keys and records, but not their
 * content.
 */
export const uploads: Plugin = {
  chooseImageV1: silent<ChooseData>(choose),
  addUploadListeners: silent(addListener),
  removeUploadListeners: silent(removeListeners),
  addFilesExcludeSameKey: plain<FilesData>(async ({ files, groupId }, view) => {
    const manager = managerOf(view);
    await manager.addFilesExcludeSameKey(await toManagedFiles(files), groupId);
    return manager.covertToFilesData(manager.files);
  }),
  getUploadFiles: plain((_data, view) => managerOf(view).covertToFilesData(managerOf(view).files)),
  removeUploadFiles: plain<FilesData>(({ keys = [], groupId }, view) => managerOf(view).removeFiles(keys, groupId)),
  startUpload: plain((_data, view) => new Promise((resolve) => managerOf(view).startUpload(resolve))),
  stopUpload: plain<FilesData>(({ file }, view) => managerOf(view).stopUpload(file)),
  isUploading: plain<FilesData>(({ file }, view) => managerOf(view).isUploading(file)),
  isUploaded: plain<FilesData>(({ file }, view) => managerOf(view).isUploaded(file)),
};
