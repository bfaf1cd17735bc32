import { CONVERT_STATUS_SUCCESS, DOCTYPE_DRAWING, DOCTYPE_MODEL, type DocType } from '#/core/constants';
import { t } from '#/core/i18n';
import { type Id, sameId } from '#/core/ids';
import { isWebClient } from '#/platform/client';
import { reachesServer, worksOffline } from '#/transport/network/connection';
import { toastServerMessage } from '#/transport/showFailure';
import { Toast } from '#/widgets/overlay/Toast';
import { FileTask, type FileTaskItem, isFinished } from '../../documentTransfers';
import { randomKey } from '../../projectQueues/randomKey';
import { onePerFolder } from '../../runner';
import { managerOf } from '../ModelManagerBase';
import type { StoredFile } from '../OfflineProjectDataStore';
import { packageKey } from '../Packages';
import { buildingText, finishedPackage, packageTransport } from './packageTransport';
import { LEAST_SPACE, SpaceModule } from './SpaceModule';

/** The packages that wait for their download for the current user and project. They are downloaded one at a time. */
export const packageQueue = onePerFolder(() => new FileTask(packageTransport()));

/** Why nothing can be downloaded now, or "". */
const refusal = (): string => {
  if (isWebClient()) return t('web 版本不支持离线功能');
  if (reachesServer()) return '';
  return worksOffline() ? t('当前处于离线模式，功能暂时无法使用') : t('暂无网络，请稍后重试');
};

/** Downloads models to the device, so that they open without a network. */
export class OfflinePackageDownloader {
  private readonly manager;

  constructor(docType: DocType = DOCTYPE_MODEL) {
    this.manager = managerOf(docType);
  }

  /**
   * Queues the files that the device does not have yet. Skips packages that the server is still building, and informs
   * the user.
   */
  async downloadMultiItems(files: readonly StoredFile[], versionId: Id): Promise<void> {
    const refused = refusal();
    if (refused) {
      Toast.info(refused, 2);
      return;
    }
    const ready = files.filter(({ folder, convertStatus }) => !folder && convertStatus === CONVERT_STATUS_SUCCESS);
    // All chosen files go into the queue of the project where they were chosen, wherever the user goes meanwhile.
    const queue = packageQueue();
    const choice = randomKey();
    let unfinished = 0;
    let failure: unknown;
    for (const file of ready) {
      try {
        if (await this.manager.findFolder(packageKey(file.fileId, versionId, file.versionIndex))) continue;
        if (!(await this.hasSpace(file))) return;
        if (await finishedPackage(file.fileId, file.workspaceId ?? versionId))
          await this.add(queue, file, versionId, choice);
        else unfinished += 1;
      } catch (error) {
        // A file that the server refuses must not stop the others.
        failure = error;
        if (!reachesServer()) break;
      }
    }
    if (failure) toastServerMessage(failure, t('下载失败'));
    else if (unfinished) Toast.info(buildingText(), 3);
  }

  downloadSingleItem = (file: StoredFile, versionId: Id): Promise<void> => this.downloadMultiItems([file], versionId);

  /** Cancels the downloads of these files. */
  async stopDownload(files: readonly StoredFile[], versionId: Id): Promise<void> {
    const queue = packageQueue();
    const isMeant = (item: FileTaskItem) =>
      !isFinished(item) &&
      sameId(item.containerId, versionId) &&
      files.some(({ fileId }) => sameId(fileId, item.fileId));
    for (const item of queue.taskItems.filter(isMeant)) await queue.deleteTask(item);
  }

  private async add(queue: FileTask, file: StoredFile, containerId: Id, choice: string) {
    const { fileId, name, versionIndex = 1, workspaceId } = file;
    const { projectId, baseUrl } = this.manager;
    const place = { containerId, workspaceId, projectId, baseUrl, folderName: '', choice };
    await queue.addDownloadTask({ fileId, name, versionIndex, size: 0 }, place);
    queue.runTask(choice);
  }

  private async hasSpace({ name }: StoredFile): Promise<boolean> {
    if ((await SpaceModule.getSDAvailableSize()) >= LEAST_SPACE) return true;
    Toast.info(t('没有足够的存储空间\n无法下载{{name}},请释放一些存储空间再重试', { name }), 3);
    return false;
  }
}

/** The same for drawings. */
export class BlueprintPackageDownloader extends OfflinePackageDownloader {
  constructor() {
    super(DOCTYPE_DRAWING);
  }
}
