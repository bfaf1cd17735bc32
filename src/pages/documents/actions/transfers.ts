import { t } from '#/core/i18n';
import { sameId } from '#/core/ids';
import { logError } from '#/core/log';
import { fileTask, type TransferPlace } from '#/offline/documentTransfers';
import { ImageChooserView } from '#/pages/common/media/ImageChooserView';
import type { MediaFile } from '#/pages/common/media/mediaFile';
import type { DocFile } from '#/services/documents';
import { Toast } from '#/widgets/Toast';
import type { FolderPlace } from '../folder/place';
import type { Addition } from '../folder/rights';
import { withOwnNames } from './ownNames';

const placeOf = (folder: FolderPlace, folderName: string): TransferPlace => ({
  containerId: folder.containerId,
  projectId: folder.projectId,
  baseUrl: folder.baseUrl,
  moduleCode: folder.moduleCode,
  folderName: folderName || t('项目文档'),
});

/** How many files were added to the queue; nothing, and the user knows why, when the device could not take one. */
const queueAll = async <File>(files: readonly File[], add: (file: File) => Promise<boolean>) => {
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
    fileTask().runTask();
  }
};

/** Queues picked files for the folder. */
export const addUploadTask = async (files: MediaFile[], folder: FolderPlace, folderName: string): Promise<void> => {
  const place = { ...placeOf(folder, folderName), parentId: folder.fileId };
  const added = await queueAll(files, async ({ name = '', length = 0, path, file }) =>
    Boolean(await fileTask().addUploadTask({ name, length, path, file }, place)),
  );
  if (added) Toast.success(t('已添加到上传队列'), 1);
  else if (added === 0 && files.length) Toast.info(t('已经存在相同的上传任务了'), 1);
};

const maxFiles = 9;

/** What lies in the folder, and what is on its way there. */
const contentOf = ({ containerId, fileId }: FolderPlace, shown: readonly DocFile[]) => [
  ...shown,
  ...fileTask()
    .runningTaskInfo()
    .filter((item) => item.type === 'upload' && sameId(item.containerId, containerId) && sameId(item.parentId, fileId))
    .map(({ name, size: length }) => ({ name, length })),
];

/** Lets the user take or choose files, and queues them. Papers may replace what the folder shows, photos never do. */
export const addFiles = (
  kind: Exclude<Addition, 'newfolder'>,
  folder: FolderPlace,
  folderName: string,
  shown: readonly DocFile[],
): void => {
  const answer = (files: MediaFile[], ok: boolean) => {
    if (!ok || !files.length) return;
    const present = kind === 'all' ? [] : contentOf(folder, shown);
    void addUploadTask(withOwnNames(files, present), folder, folderName);
  };
  if (kind === 'takephoto') void ImageChooserView.takePhoto(answer, true);
  else if (kind === 'image') void ImageChooserView.pickerImages(answer, maxFiles);
  else if (kind === 'video') void ImageChooserView.pickerVideos(answer, maxFiles);
  else void ImageChooserView.pickerAll(answer, maxFiles);
};

/** Queues files for download; folders among them are left out. */
export const doDownload = async (files: readonly DocFile[], folder: FolderPlace, folderName: string): Promise<void> => {
  const wanted = files.filter((file) => !file.folder);
  const place = placeOf(folder, folderName);
  const added = await queueAll(wanted, async ({ fileId, name, length: size = 0, versionIndex = 1 }) => {
    const { isNew } = await fileTask().addDownloadTask({ fileId, name, size, versionIndex }, place);
    return isNew;
  });
  if (added) Toast.success(t('已添加到下载队列'), 1);
  else if (added === 0 && wanted.length) Toast.info(t('已下载'), 1);
};
