import { t } from '#/core/i18n';
import { logError } from '#/core/log';
import { type AppFile, fileEngine, OfflineManager2 } from '#/offline/fileTasks';
import { folders } from '#/platform/storage/files';
import { download } from '#/platform/transfer';
import { type UploadSourceFile, uploadAll } from '#/transport/uploads';
import { Toast } from '#/widgets/overlay/Toast';
import { type Action, callbackOf, type PageData, plain } from '../action';
import type { PageView } from '../PageView';
import { Refusal } from '../refusal';
import type { PageFile } from '../slots';

export interface Picked {
  files: PageFile[];
  ok: boolean;
  /** The camera is still open, so do not cover it with a progress overlay. */
  goesOn?: boolean;
}

/** Receives what the user picks after the first answer, for example with a camera that stays open. */
export type OnNext = (picked: Picked) => void;

export interface PickData {
  maxLength?: number;
  capture?: string;
}

export interface StoreData {
  /** True by default: the files are uploaded, and the page gets their records. */
  needUpload?: boolean;
  /** Where files that are not uploaded are stored on the device. */
  moduleCode?: string;
  fileSource?: string;
}

/** Browsers return files without a path, so write them to the device first. */
const withPath = async (file: PageFile): Promise<AppFile> => {
  const { name = '', url = '' } = file;
  if (file.path) return { ...file, name, path: file.path };
  const path = `${folders.temp}/picked/${file.randomKey ?? Date.now()}`;
  await download({ url, path }).done;
  return { ...file, name, path };
};

const storeFiles = async (files: PageFile[], { moduleCode, fileSource }: StoreData, project = fileEngine()) => {
  const local = await Promise.all(files.map(withPath));
  return OfflineManager2.saveAppFiles(local, moduleCode, fileSource, project);
};

/** Waits for a step. If it fails, shows the text to the user and rejects with an empty list for the page. */
const showIfFailed = async <Result>(text: string, work: Promise<Result>): Promise<Result> => {
  try {
    const result = await work;
    Toast.hide();
    return result;
  } catch (error) {
    logError(text, error);
    Toast.info(text);
    throw new Refusal(text, []);
  }
};

/**
 * Uploads the files that the user has picked, or stores them in a project, by default the current one. Returns their
 * records for the page.
 */
export const storePicked = async (
  { files, ok, goesOn }: Picked,
  data: StoreData,
  project?: ReturnType<typeof fileEngine>,
): Promise<unknown[]> => {
  if (!ok) {
    if (!files.length) throw new Refusal(t('已取消'), []);
    Toast.info(t('资源获取失败'));
    throw new Refusal(t('资源获取失败'), []);
  }
  if (data.needUpload === false) return showIfFailed(t('保存文件出错。'), storeFiles(files, data, project));
  if (!goesOn) Toast.loading(t('正在上传'), 0);
  return showIfFailed(t('上传文件出错。'), uploadAll(files as UploadSourceFile[]));
};

/** An action that lets the user pick files for the page. */
export const pickAction = <Data extends object>(
  pick: (data: Data & PageData, view: PageView, onNext: OnNext) => Promise<Picked | undefined>,
): Action =>
  plain<Data & StoreData>(async (data, view) => {
    const callback = callbackOf(data);
    // Without a callback function the files would be lost, so do not even open the camera.
    if (!callback) return Toast.info(t('接口没有回调'));
    // A photo gets its watermark first. Meanwhile the user may open a message about another project.
    const project = fileEngine();
    const onNext: OnNext = (next) =>
      void view.countAsWaiting(storePicked(next, data, project)).then(
        (files) => view.call(callback, files, true),
        ({ message }: Error) => view.call(callback, [], false, message),
      );
    const picked = await pick(data, view, onNext);
    if (!picked) throw new Refusal(t('已取消'), []);
    return storePicked(picked, data, project);
  });
