import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import { logError } from '#/core/log';
import { on } from '#/platform/events';
import { Toast } from '#/widgets/Toast';
import { notYet, type PageData, type Plugin, plain, silent } from '../action';
import { type Choice, chooseAction } from '../chooseAction';
import { ownPath } from '../folders';
import type { PageView } from '../PageView';
import { bridgeSlots } from '../slots';
import { type ManagedUploadFile, type UploadFileData, UploadFileManager } from '../uploads/UploadFileManager';
import type { Picked } from './pickAnswer';

const managers = new WeakMap<PageView, UploadFileManager>();

/** Each page has its own files. Nobody would hear of an upload that outlives its page. */
const managerOf = (view: PageView): UploadFileManager => {
  const known = managers.get(view);
  if (known) return known;
  const manager = new UploadFileManager();
  managers.set(view, manager);
  view.listen('upload files', () => void manager.stopUpload());
  return manager;
};

const LISTENER = 'upload state';
const callbackNames = new WeakMap<PageView, string[]>();

/** Tells the page of every step of its own uploads; other uploads of the client are none of its business. */
const listen = (view: PageView): void => {
  const manager = managerOf(view);
  const full = (key: string) => manager.covertToFileData(manager.findFile({ randomKey: key }));
  const push = (type: string, key: string, data: UploadFileData | null, error?: unknown) => {
    if (!data) return;
    const message = error instanceof Error ? error.message : error ? String(error) : undefined;
    for (const callbackName of callbackNames.get(view) ?? []) {
      view.call(callbackName, { callbackName, message, type, key, data }, !message);
    }
  };
  const ends = [
    on('uploadProcessStart', (key) => push('start', key, full(key))),
    on('uploadProcessCancel', (key) => push('cancel', key, full(key))),
    on('uploadProcessPercent', (key, written, total) => push('percent', key, manager.onProgress(key, written, total))),
    on('uploadProcessFinished', (key) => push('finished', key, full(key))),
    on('uploadProcessError', (key, error) => push('error', key, full(key), error ?? t('上传失败'))),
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
    maxCount?: number;
    groupId?: Id;
  };
}

const settings = { watermark: false, needEdit: false, needSave: false };

const choose = async ({ onConfirm, onCancel, onError, config = {} }: ChooseData, view: PageView): Promise<void> => {
  const { camera = { title: t('拍照') }, video = { title: t('拍摄') }, groupId = 0 } = config;
  const take = (slot: 'takePhoto' | 'recordVideo') => (): Promise<Picked> =>
    new Promise((resolve) =>
      (bridgeSlots[slot] ?? notYet)((files, ok) => resolve({ files, ok }), {
        ...settings,
        navigation: view.navigation,
      }),
    );
  const choices: Choice<Picked>[] = [];
  if (camera?.title) choices.push({ title: camera.title, run: take('takePhoto') });
  if (video?.title) choices.push({ title: video.title, run: take('recordVideo') });
  if (!choices.length) return;
  const picked = await chooseAction(choices);
  if (!picked) return view.call(onCancel, [], true);
  if (!picked.ok) {
    if (picked.files.length) Toast.info(t('资源获取失败'));
    logError('chooseImageV1', t('资源获取失败'));
    return view.call(onError, [], true, false);
  }
  view.call(onConfirm, await managerOf(view).addFiles(picked.files as ManagedUploadFile[], groupId), true);
};

interface FilesData {
  files?: ManagedUploadFile[];
  file?: ManagedUploadFile;
  keys?: string[];
  groupId?: Id;
}

/** A page can hand back files that it was given, and no others of the device. */
const given = (files: ManagedUploadFile[] = []) =>
  files.map((file) => ({ ...file, path: file.path && !file.fileData?.objectId ? ownPath(file.path) : undefined }));

/** Files that a page picks and sends when it wants to. It works with their keys and records, never with their content. */
export const uploads: Plugin = {
  chooseImageV1: silent<ChooseData>(choose),
  addUploadListeners: silent(addListener),
  removeUploadListeners: silent(removeListeners),
  addFilesExcludeSameKey: plain<FilesData>(async ({ files, groupId }, view) => {
    const manager = managerOf(view);
    await manager.addFilesExcludeSameKey(given(files), groupId);
    return manager.covertToFilesData(manager.files);
  }),
  getUploadFiles: plain((_data, view) => managerOf(view).covertToFilesData(managerOf(view).files)),
  removeUploadFiles: plain<FilesData>(({ keys = [], groupId }, view) => managerOf(view).removeFiles(keys, groupId)),
  startUpload: plain((_data, view) => new Promise((resolve) => managerOf(view).startUpload(resolve))),
  stopUpload: plain<FilesData>(({ file }, view) => managerOf(view).stopUpload(file)),
  isUploading: plain<FilesData>(({ file }, view) => managerOf(view).isUploading(file)),
  isUploaded: plain<FilesData>(({ file }, view) => managerOf(view).isUploaded(file)),
};
