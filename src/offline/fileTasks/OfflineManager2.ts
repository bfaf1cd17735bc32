import { t } from '#/core/i18n';
import { logError } from '#/core/log';
import { reachesServer } from '#/transport/network/connection';
import { keepTrying } from '#/transport/network/keepTrying';
import { copyInto } from '../safeFiles';
import { fileEngine } from './engine';
import * as appFiles from './operations/appFiles';
import * as files from './operations/files';
import { openEngine } from './operations/openEngine';
import * as tasks from './operations/tasks';
import * as thumbnails from './operations/thumbnails';
import { digestInfo, hashInfo } from './store/fileFacts';
import { LocalStaticServer, localUrlToWebUrl, webUrlToLocalUrl } from './store/LocalStaticServer';
import { type FileKey, OfflineFileStore } from './store/OfflineFileStore';
import { loadOfflineUrl, loadPackage, onOfflinePress } from './webPackages';

/** The path that web pages add to the address of the local server. */
const withinStore = (path: string) => path.slice(OfflineFileStore.rootPath.length);

const background = keepTrying('file tasks', async () => {
  const { runner } = await openEngine();
  if (reachesServer()) runner.run();
});

/**
 * The stored files and file tasks of the current user and project, for web modules, albums and pages. Web pages get the
 * answers unchanged, so these must not contain the secrets of a task.
 */
export const OfflineManager2 = {
  ...tasks,
  ...files,
  ...appFiles,
  ...thumbnails,
  loadPackage,
  loadOfflineUrl,
  onOfflinePress,
  webUrlToLocalUrl,
  localUrlToWebUrl,
  digestInfo,
  hashInfo,
  copyFile: copyInto,

  /**
   * Called when the user enters a project. Tasks that the end of the client has interrupted continue as soon as there
   * is a network.
   */
  async initManager(callback?: (error?: unknown) => void): Promise<void> {
    try {
      await background.begin();
    } catch (error) {
      logError('数据库打开失败', error);
      callback?.(error);
      return;
    }
    callback?.();
  },

  async queryServerInfo() {
    const { store } = fileEngine();
    return {
      data: {
        webRootUrl: await LocalStaticServer.startServer(),
        userPath: withinStore(store.userPath),
        offlineFilesPath: withinStore(store.projectPath),
        fileRootPath: OfflineFileStore.rootPath,
      },
    };
  },

  filePath: (file: FileKey): Promise<string> => fileEngine().store.filePath(file),

  async clearFolder(name?: string) {
    await fileEngine().store.clearFolder(name);
    return { data: { code: 0, msg: t('删除成功') } };
  },
};
