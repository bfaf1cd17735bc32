import { t } from '#/core/i18n';
import { logError } from '#/core/log';
import { fileTask, type TransferPlace } from '#/offline/documentTransfers';
import { ImageChooserView } from '#/pages/common/media/ImageChooserView';
import type { MediaFile } from '#/pages/common/media/mediaFile';
import type { DocFile } from '#/services/documents';
import { Toast } from '#/widgets/Toast';
import type { FolderPlace } from '../folder/place';
import type { Addition } from '../folder/rights';

const placeOf = ({ containerId, projectId, baseUrl }: FolderPlace, folderName: string): TransferPlace => ({
  containerId,
  projectId,
  baseUrl,
  folderName: folderName || t('项目文档'),
});

/** Queues picked files for the folder. */
export const addUploadTask = async (files: MediaFile[], folder: FolderPlace, folderName: string): Promise<void> => {
  const transfers = fileTask();
  let added = 0;
  try {
    for (const { name = '', length = 0, path, file } of files) {
      const place = { ...placeOf(folder, folderName), parentId: folder.fileId };
      if (await transfers.addUploadTask({ name, length, path, file }, place)) added += 1;
    }
  } catch (error) {
    logError('queueing uploads', error);
    Toast.fail(t('保存文件失败，请检查设备存储空间'));
  }
  transfers.runTask();
  if (added) Toast.success(t('已添加到上传队列'), 1);
  else if (files.length) Toast.info(t('已经存在相同的上传任务了'), 1);
};

const maxFiles = 9;

/** Lets the user take or choose files, and queues them. */
export const addFiles = (kind: Exclude<Addition, 'newfolder'>, folder: FolderPlace, folderName: string): void => {
  const answer = (files: MediaFile[], ok: boolean) => {
    if (ok && files.length) void addUploadTask(files, folder, folderName);
  };
  if (kind === 'takephoto') void ImageChooserView.takePhoto(answer, true);
  else if (kind === 'image') void ImageChooserView.pickerImages(answer, maxFiles);
  else if (kind === 'video') void ImageChooserView.pickerVideos(answer, maxFiles);
  else void ImageChooserView.pickerAll(answer, maxFiles);
};

/** Queues files for download; folders among them are left out. */
export const doDownload = async (files: readonly DocFile[], folder: FolderPlace, folderName: string): Promise<void> => {
  const transfers = fileTask();
  const wanted = files.filter((file) => !file.folder);
  let added = 0;
  for (const { fileId, name, length: size = 0, versionIndex = 1 } of wanted) {
    const { isNew } = await transfers.addDownloadTask(
      { fileId, name, size, versionIndex },
      placeOf(folder, folderName),
    );
    if (isNew) added += 1;
  }
  transfers.runTask();
  if (added) Toast.success(t('已添加到下载队列'), 1);
  else if (wanted.length) Toast.info(t('已下载'), 1);
};
