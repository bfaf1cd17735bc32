/*
 * Offers what can be done with a stored file or folder: viewing it, copying its address, copying a
 * database or deleting it. Both menus are built as objects from title to action and go through one
 * function, which shows them and reports the errors of the chosen action. Actions with their own
 * message catch their errors first, so these do not reach the common handler.
 */
import { getMimeType } from '#/core/fileTypes';
import { t } from '#/core/i18n';
import { logError } from '#/core/log';
import { storage } from '#/core/session';
import { showActions } from '#/media/actionSheet';
import { fileEngine, OfflineManager2 } from '#/offline/fileTasks';
import { md5 } from '#/platform/crypto';
import { openFile } from '#/platform/device/apps';
import { copyText } from '#/platform/device/clipboard';
import { openUrl } from '#/platform/shell';
import { type FileEntry, unlink } from '#/platform/storage/files';
import type { MenuNavigation } from '#/shell/menu';
import { ActionModal } from '#/widgets/dialogs/ActionModal';
import { Toast } from '#/widgets/overlay/Toast';

/** Actions for a file or folder, by their titles. */
type Actions = Record<string, () => Promise<unknown>>;

/**
 * Anything can be thrown in JavaScript, so a value that is not an Error is turned into text.
 */
const messageOf = (error: unknown) => (error instanceof Error ? error.message : String(error));

/**
 * The keys are the texts to translate as well as the names in the log, and their order is the
 * order of the menu.
 */
const choose = (actions: Actions): void => {
  // Returns a handler and starts nothing yet. The work runs when its title is chosen.
  const start = (title: string, work: () => Promise<unknown>) => () =>
    void work().catch((error) => {
      logError(title, error);
      Toast.fail(messageOf(error), 2);
    });
  showActions(Object.entries(actions).map(([title, work]) => ({ title: t(title), run: start(title, work) })));
};

/**
 * Also rejects if copying fails, so the caller's handler reports it and no success is shown.
 */
export const copy = async (text: string): Promise<void> => {
  await copyText(text);
  Toast.info(`${t('复制成功：')}${text}`, 3);
};

/** Offers the ways to view a file. A web view cannot open local files, so it loads them from the local server. */
export const openEntry = ({ path, name }: FileEntry, navigation: MenuNavigation): void => {
  // The address must be known before the page is pushed, so a failure here opens no page.
  const show = async () => {
    const source = { uri: await OfflineManager2.localUrlToWebUrl(path) };
    storage.pushNext(navigation, 'ThirdPage', { source, title: name });
  };
  choose({
    本地服务器浏览方式: show,
    '使用原生打开（FileOpener）': () =>
      openFile(path, getMimeType(name)).catch((error) => {
        logError('FileOpener', error);
        Toast.info(t('打开失败，系统中没有可以打开此类型文件的应用'), 2);
      }),
    使用系统链接打开: () => {
      const address = `file://${path}`;
      return openUrl(address).catch((error) =>
        Toast.info(`${t('系统打开链接失败: ')}${messageOf(error)} ${address}`, 2),
      );
    },
  });
};

/**
 * Asks first and returns at once. Because remove() runs later from the dialog, it handles its own
 * errors, and onDeleted is called only after unlink has succeeded.
 */
const askToDelete = (path: string, onDeleted: () => void): void => {
  const remove = async () => {
    try {
      await unlink(path);
      Toast.success(t('删除成功'));
      onDeleted();
    } catch (error) {
      logError('deleting a stored file', error);
      ActionModal.alertTip(t('删除失败'), messageOf(error), { text: t('知道了') });
    }
  };
  ActionModal.alertConfirm(
    t('删除确认'),
    t('删除后不可以恢复！！！'),
    { text: t('取消') },
    { text: t('确认'), onPress: () => void remove() },
  );
};

/** Copies a database to the project's files, where web pages and other pages find it. */
const copyDatabase = async (path: string, navigation: MenuNavigation): Promise<void> => {
  // The key is derived from the path, so copying the same database again uses the same key.
  const key = { fileSource: 'db', userKey: md5(path), extension: 'db' };
  // The clipboard receives the path of the new copy, not that of the source.
  await copy(await fileEngine().store.saveFile(path, key));
  // No folder is passed, so the page opens at the project's folder.
  storage.pushNext(navigation, 'FolderListPage', { title: t('目标目录') });
};

export const manageEntry = (
  { path }: FileEntry,
  navigation: MenuNavigation,
  copiesDatabases: boolean,
  onDeleted: () => void,
): void =>
  choose({
    // If the condition below is false, spreading it adds nothing, and the menu has no entry for
    // databases.
    复制本地访问地址: () => copy(`file://${path}`),
    复制web访问地址: async () => copy(await OfflineManager2.localUrlToWebUrl(path)),
    ...(copiesDatabases &&
      path.endsWith('.db') && { 复制DB文件到离线数据文件目录: () => copyDatabase(path, navigation) }),
    // This action is done once the question is shown, not once the file is gone.
    删除: async () => askToDelete(path, onDeleted),
  });
