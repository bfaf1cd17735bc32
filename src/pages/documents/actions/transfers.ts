import { t } from '#/core/i18n';
import { sameId } from '#/core/ids';
import { logError } from '#/core/log';
import { AppTheme } from '#/core/theme';
import { randomKey } from '#/media/camera/randomKey';
import type { MediaFile } from '#/media/files/mediaFile';
import { ImageChooserView } from '#/media/ImageChooserView';
import { fileTask, type TransferPlace, withFreeNames } from '#/offline/documentTransfers';
import { type DocFile, getDocsFilesChildrens } from '#/services/documents';
import { reachesServer } from '#/transport/network/connection';
import { ActionModal } from '#/widgets/dialogs/ActionModal';
import { Toast } from '#/widgets/overlay/Toast';
import type { FolderPlace } from '../place';
import type { Addition } from '../rights';

const placeOf = (folder: FolderPlace, folderName: string): TransferPlace => ({
  containerId: folder.containerId,
  projectId: folder.projectId,
  baseUrl: folder.baseUrl,
  moduleCode: folder.moduleCode,
  folderName: folderName || t('项目文档'),
  choice: randomKey('choice'),
});

type Queue = ReturnType<typeof fileTask>;

/** Adds files to the queue and returns how many are new. Returns undefined if an error occurred, which is shown. */
const queueAll = async <File>(queue: Queue, files: readonly File[], add: (file: File) => Promise<boolean>) => {
  const { length } = files;
  let added = 0;
  let done = 0;
  try {
    for (const file of files) {
      if (await add(file)) added += 1;
      done += 1;
    }
    return added;
  } catch (error) {
    logError('queueing transfers', error);
    const left = t('{{count}}个文件未能加入队列，请检查设备存储空间', { count: length - done });
    Toast.fail(left, 3);
    return undefined;
  } finally {
    queue.runTask();
  }
};

interface Upload {
  files: MediaFile[];
  /** The user wants to replace existing files of the same names. */
  replaces?: boolean;
}

/** Queues the chosen files for upload to the folder. */
const addUploadTask = async (queue: Queue, { files, replaces }: Upload, folder: FolderPlace, folderName: string) => {
  const place = { ...placeOf(folder, folderName), parentId: folder.fileId, keepsOthers: !replaces };
  const added = await queueAll(queue, files, async ({ name = '', length = 0, path, file }) =>
    Boolean(await queue.addUploadTask({ name, length, path, file }, place)),
  );
  if (added) Toast.success(t('已添加到上传队列'), 1);
  else if (added === 0 && files.length) Toast.info(t('已经存在相同的上传任务了'), 1);
};

const maxFiles = 9;

/** The files that are being uploaded to this folder. */
const runningUploads = ({ containerId, fileId }: FolderPlace) =>
  fileTask()
    .runningTaskInfo()
    .filter((item) => item.type === 'upload' && sameId(item.containerId, containerId) && sameId(item.parentId, fileId))
    .map(({ name, size: length }) => ({ name, length }));

/** The current files of the folder, since the list on the page may be outdated. Undefined if they can't be loaded. */
const loadCurrentFiles = async ({ projectId, containerId, fileId, baseUrl }: FolderPlace) => {
  if (!reachesServer()) return undefined;
  Toast.loading(t('加载中...'), 0);
  try {
    return await getDocsFilesChildrens(projectId, containerId, { fileId }, baseUrl);
  } catch (error) {
    logError('looking for files of the same name', error);
    return undefined;
  } finally {
    Toast.hide();
  }
};

/**
 * If files with the same names exist, asks whether to replace or to keep them. Returns undefined if the user cancels.
 */
const askAboutNames = (papers: MediaFile[], present: readonly { name: string }[]): Promise<Upload | undefined> => {
  const names = new Set(present.map(({ name }) => name));
  const taken = papers.flatMap(({ name = '' }) => (names.has(name) ? name : []));
  if (!taken.length) return Promise.resolve({ files: papers });
  return new Promise((answer) => {
    const { style_cancel, style_normal } = ActionModal.buttonStyles();
    const others = [...names].map((name) => ({ name }));
    const keepBoth = {
      text: t('保留两份'),
      style: { ...style_normal, color: AppTheme.labelTextActionColor },
      onPress: () => answer({ files: withFreeNames(papers, others) }),
    };
    const replace = { text: t('覆盖'), style: style_normal, onPress: () => answer({ files: papers, replaces: true }) };
    const cancel = { text: t('取消'), style: style_cancel, onPress: () => answer(undefined) };
    ActionModal.alert(t('文件夹中已有同名文件'), taken.join('\n'), [keepBoth, replace, cancel], true, cancel);
  });
};

/** Lets the user take photos or choose files, and queues them for upload. Only documents can replace existing files. */
export const addFiles = (kind: Exclude<Addition, 'newfolder'>, folder: FolderPlace, folderName: string): void => {
  const answer = async (chosen: MediaFile[], ok: boolean) => {
    if (!ok || !chosen.length) return;
    // Get the queue now: the session may end before the server replies, but the files belong to the current user.
    const queue = fileTask();
    const content = await loadCurrentFiles(folder);
    const present = [...(content ?? []), ...runningUploads(folder)];
    const upload =
      kind === 'all' && content
        ? await askAboutNames(withFreeNames(chosen, []), present)
        : { files: withFreeNames(chosen, present) };
    if (upload) await addUploadTask(queue, upload, folder, folderName);
  };
  const add = (files: MediaFile[], ok: boolean) => void answer(files, ok);
  if (kind === 'takephoto') void ImageChooserView.takePhoto(add, true);
  else if (kind === 'image') void ImageChooserView.pickerImages(add, maxFiles);
  else if (kind === 'video') void ImageChooserView.pickerVideos(add, maxFiles);
  else void ImageChooserView.pickerAll(add, maxFiles);
};

/** Queues files for download. Folders are skipped. */
export const doDownload = async (files: readonly DocFile[], folder: FolderPlace, folderName: string): Promise<void> => {
  const wanted = files.filter((file) => !file.folder);
  const place = placeOf(folder, folderName);
  const queue = fileTask();
  const added = await queueAll(queue, wanted, async ({ fileId, name, length: size = 0, versionIndex = 1 }) => {
    const { isNew } = await queue.addDownloadTask({ fileId, name, size, versionIndex }, place);
    return isNew;
  });
  if (added) Toast.success(t('已添加到下载队列'), 1);
  else if (added === 0 && wanted.length) Toast.info(t('已下载'), 1);
};
