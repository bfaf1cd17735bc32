/*
 * Fetches the package of a drawing or model and installs it on the device, as the transport of a
 * download queue. A transfer first gathers the archive and the client's own additions in a
 * temporary folder, then unpacks the archive into the package's folder and copies the additions
 * over it. The package's row is saved with done 'false' before unpacking and with 'true' only at
 * the end, so an interrupted package can be recognised and removed. Creating the transport starts
 * such a cleanup, and transfers wait for it.
 */
import { DOCTYPE_DRAWING, docTypeToBaseUrl } from '#/core/constants';
import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import { logError } from '#/core/log';
import { md5 } from '#/platform/crypto';
import { copyFile, exists, folders, stat, unlink, writeFile } from '#/platform/storage/files';
import { unzip } from '#/platform/storage/zip';
import { lockedNames } from '#/platform/window/windowLock';
import { getDocumentPictureAddress } from '#/services/documents/storedFiles';
import { getModelOfflineZipAddress, getModelOfflineZipStatus } from '#/services/models';
import { RequestError } from '#/transport/request';
import type { TransferCallbacks } from '#/transport/uploads';
import { DirManager } from '../../DirManager';
import { rootPath, userFolder } from '../../dataFolders';
import { type FileTaskItem, type Transport, transferLockName } from '../../documentTransfers';
import { OfflineFileDownloader } from '../../OfflineFileDownloader';
import { storingRepliesIn } from '../../projectQueues/storingReplies';
import { BlueprintManagerBase, ModelManagerBase } from '../ModelManagerBase';
import { OfflineProjectDataStore } from '../OfflineProjectDataStore';
import { packageKey, pictureOf, treesOf } from '../Packages';
import { copyBimFiles } from './copyBimFiles';
import { loadTrees } from './loadTrees';
import { LEAST_SPACE, SpaceModule } from './SpaceModule';
import { storeBills } from './storeBills';

/** The version of a file's package, or undefined while the server is still building it. */
export const finishedPackage = async (fileId: Id, workspaceId: Id): Promise<Id | undefined> => {
  const { status, databagVersion } = (await getModelOfflineZipStatus(fileId, workspaceId))?.data?.data ?? {};
  return status === 'success' ? databagVersion : undefined;
};

/**
 * A queue item carries only the text of its error, so problemOf recognises this failure by calling
 * the same function again. The text must be thrown unchanged.
 */
export const buildingText = (): string => t('正在生成离线包，请稍后重试');

const addressOf = async (fileId: Id, workspaceId: Id): Promise<string> => {
  const databagVersion = await finishedPackage(fileId, workspaceId);
  if (databagVersion === undefined) throw new Error(buildingText());
  const address = (await getModelOfflineZipAddress(fileId, databagVersion, workspaceId))?.data?.data;
  if (!address) throw new Error(t('文件下载地址未获取到'));
  return address;
};

const noSpace = (): string => t('没有足够的存储空间');

/** Why a package could not be downloaded, if the user can do something about it. Otherwise a general message. */
export const problemOf = ({ error = '' }: FileTaskItem): string =>
  [noSpace(), buildingText()].includes(error) ? error : t('下载失败');

/** Whether a failed download can be due to a lack of space. While a package is unpacked, the device holds it twice. */
const lacksSpace = async ({ size }: FileTaskItem): Promise<boolean> => {
  const free = await SpaceModule.getSDAvailableSize();
  // A 40 MB package counts as lacking space below 80 MB, a 3 MB one below the minimum of 10 MB.
  return free < Math.max(LEAST_SPACE, 2 * size);
};

/**
 * A transfer can fail before it has written anything, so the folder need not exist.
 */
const remove = async (folder: string): Promise<void> => {
  if (await exists(folder)) await unlink(folder);
};

/** Adds the thumbnail of a file. The package also works without one. */
const addPicture = async (folder: string, ...file: [versionId: Id, fileId: Id, versionIndex: number]) => {
  const [versionId, fileId, versionIndex] = file;
  try {
    const size = { thumbnailSize: 'LARGE', versionIndex };
    const address = await getDocumentPictureAddress('/kelvo/doc', versionId, fileId, size);
    if (address) await OfflineFileDownloader.fetch(address, pictureOf(folder), pictureOf(folder));
  } catch (error) {
    logError('the picture of a package', error);
  }
};

const queue = 'packages';

/** Downloads packages of models and drawings to the device. */
export const packageTransport = (): Transport => {
  const drawings = new BlueprintManagerBase();
  const models = new ModelManagerBase();
  const data = new OfflineProjectDataStore();
  const places = new DirManager();
  const bring = storingRepliesIn(userFolder());
  const managerOf = ({ baseUrl }: Pick<FileTaskItem, 'baseUrl'>) =>
    baseUrl === docTypeToBaseUrl(DOCTYPE_DRAWING) ? drawings : models;
  const clean = async () => {
    // A package that looks unfinished here may be one that another window is unpacking.
    if ((await lockedNames()).includes(transferLockName(userFolder(), queue))) return;
    await Promise.all([drawings.removeUnfinished(), models.removeUnfinished()]);
  };
  // Transfers await this promise, since the cleanup could otherwise remove a package that has just
  // begun to unpack and is still marked 'false'. The catch keeps a failed cleanup from failing the
  // transfers, too.
  const cleaned = clean().catch((error) => logError('unfinished packages', error));

  /** Downloads everything into a temporary folder, so that the following steps need no network. */
  const collect = async (item: FileTaskItem, folder: string, callbacks: TransferCallbacks) => {
    const { containerId: versionId, workspaceId = versionId, fileId = '', versionIndex = 1 } = item;
    const additions = `${folder}/additions`;
    const archive = `${folder}/package.zip`;
    // Asked for first, so that a package that is refused or still being built ends the transfer
    // before anything else is loaded.
    const address = await addressOf(fileId, workspaceId);
    await copyBimFiles(additions);
    await addPicture(additions, versionId, fileId, versionIndex);
    const isModel = managerOf(item) === models;
    // Not awaited yet, so the bills load beside the trees and the archive. storeBills logs failed
    // loads itself, so they do not fail the package.
    const bills = storeBills(data, bring, isModel, versionId, fileId);
    if (isModel) {
      // A list that could not be loaded is undefined, and JSON.stringify leaves it out, so the
      // stored file still differs from one with an empty list.
      await writeFile(treesOf(additions), JSON.stringify(await loadTrees(versionId, fileId, versionIndex)));
    }
    await OfflineFileDownloader.fetchInBackground(address, archive, archive, () => callbacks);
    await bills;
    return { archive, additions };
  };

  const transfer = async (item: FileTaskItem, callbacks: TransferCallbacks): Promise<Partial<FileTaskItem>> => {
    const { containerId: versionId, fileId = '', versionIndex = 1, name } = item;
    const key = packageKey(fileId, versionId, versionIndex);
    const folder = `${places.getModelPathByVersionIndex(versionId, versionIndex)}/${md5(key)}`;
    await cleaned;
    // The name depends on the package alone, so a new attempt uses the same folder as an
    // interrupted one and removes it at the end.
    const workplace = `${folders.temp}/packages/${md5(key)}`;
    try {
      const { archive, additions } = await collect(item, workplace, callbacks);
      const { size } = await stat(archive);
      // The size is text in MB: 5,242,880 bytes give '5.00', and 1,000 bytes, which would round to
      // '0.00', give '0.01'. The value is the folder's path without rootPath.
      const row = {
        key,
        value: folder.slice(rootPath.length),
        versionId: String(versionId),
        fileId: String(fileId),
        versionIndex: String(versionIndex),
        name,
        size: Math.max(0.01, size / 1024 / 1024).toFixed(2),
        updateTime: String(Date.now()),
      };
      const manager = managerOf(item);
      await manager.save({ ...row, done: 'false' });
      try {
        await unzip(archive, folder, { liftSingleFolder: true });
        await copyFile(additions, folder);
        // The last check before the row says 'true'. A cancelled package takes the same way as one
        // that failed to unpack, so its files are removed.
        if (callbacks.checkCanceled?.()) throw new Error('canceled!');
        await manager.save({ ...row, done: 'true' });
      } catch (error) {
        // If the user has cleared the device meanwhile, the row is gone, but not all files.
        await manager.save({ ...row, done: 'false' });
        await manager.removeUnfinished();
        throw error;
      }
      return { size, localPath: folder, updateTime: Date.now() };
    } catch (error) {
      // If the server has answered with an error, or the user has cancelled, space is not the
      // reason. Other failures are checked for it, and the new error keeps the first one as its
      // cause.
      const isRefused = error instanceof RequestError && error.response !== undefined;
      if (!isRefused && !callbacks.checkCanceled?.() && (await lacksSpace(item)))
        throw new Error(noSpace(), { cause: error });
      throw error;
    } finally {
      await remove(workplace);
    }
  };

  return {
    queue,
    transfer,
    find: async (file) => {
      const { fileId = '', versionIndex, containerId = '' } = file;
      return managerOf(file).findFolder(packageKey(fileId, containerId, versionIndex));
    },
  };
};
