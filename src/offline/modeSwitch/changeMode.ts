import { t } from '#/core/i18n';
import { storage } from '#/core/session';
import { AppTheme } from '#/core/theme';
import { isServerResponding } from '#/platform/network';
import { OfflineStateUtil } from '#/transport/network';
import { NetworkRestoredBanner } from '#/transport/network/banners';
import { isClientOffline, isOfflineModal, setOfflineModal, worksOffline } from '#/transport/network/connection';
import { isConnected } from '#/transport/network/connectivity';
import { ActionModal } from '#/widgets/dialogs/ActionModal';
import { Toast } from '#/widgets/overlay/Toast';
import { isJobOpen } from '../bills';
import { OfflineBasicData } from '../dataFolders';
import { TaskItemStates, TaskManager } from '../projectQueues';
import { downloadTodos, missingTodos } from './missingTodos';
import type { Rights } from './rights';

export const confirmAction = (title: string, onConfirm: () => void, text: string | null = null): void =>
  ActionModal.alertConfirm(title, text, { text: t('取消') }, { text: t('确认'), onPress: onConfirm });

/** If an update has failed, the earlier copy can still be used. */
export const hasBasicData = async (): Promise<boolean> => {
  const { taskItems, owner } = await TaskManager.basicDataTaskQueue();
  const store = OfflineBasicData(owner);
  const found = taskItems.map(
    ({ taskItemState, dataKey }) =>
      TaskItemStates.isEqual(taskItemState, TaskItemStates.finished) || store.has(dataKey),
  );
  return found.length > 0 && (await Promise.all(found)).every(Boolean);
};

const refuse = (text: string): false => {
  Toast.hide();
  Toast.info(text);
  return false;
};

/** Loads the rights of the user again, from the device or from the server, depending on the new mode. */
const reload = (rights: Rights, goBack: () => void, force: boolean): void => {
  const project = storage.loadProject();
  rights.loadAuthorities(
    project,
    (ok) => {
      Toast.hide();
      // If the user has opened another project meanwhile, the mode of that one must not be reset.
      if (!storage.isCurrentProject(project)) return;
      if (ok || force) return storage.gotoHomePage();
      goBack();
      Toast.fail(t('切换失败'));
    },
    '0',
    false,
  );
};

/**
 * Switches the current project to offline mode or back, and opens the home page. Returns false if this is not possible
 * now. With `force`, the new mode stays even if the rights cannot be loaded.
 */
export const changeOfflineModalInner = async (rights: Rights, force = false): Promise<boolean> => {
  const wasOffline = worksOffline();
  const project = storage.loadProject();
  // On a dead connection, the check takes a while.
  Toast.loading(t('加载中...'), 30);
  if (!wasOffline && !(await hasBasicData())) return refuse(t('基础数据未下载，请下载后重试'));
  if (wasOffline && !(await isServerResponding())) return refuse(t('当前无法访问网络，无法切换至在线模式'));
  // A message may have opened another project, whose mode must not change.
  if (!storage.isCurrentProject(project)) {
    Toast.hide();
    return false;
  }
  const wasEverywhere = isClientOffline();
  const wasOfflineModal = isOfflineModal();
  setOfflineModal(!wasOffline);
  if (wasEverywhere) OfflineStateUtil.toOnLine();
  const goBack = () => {
    setOfflineModal(wasOfflineModal);
    if (wasEverywhere) storage.setOfflineState(false);
  };
  // Without a login, the login page is open by now.
  if (storage.isLogin()) reload(rights, goBack, force);
  return true;
};

/** In milliseconds. The network is still there when the user leaves it, so this is not announced as its return. */
const BANNER_DELAY = 2000;

/** A warning about downloads that would stop without the network and be missing on site. */
const downloadWarning = async (): Promise<string | null> =>
  (await isJobOpen()) ? t('单据正在缓存，离线后将中断') : null;

/** Switches the whole client to offline mode, for all projects, and opens the home page. */
export const goOffline = async (rights: Rights): Promise<void> => {
  const leave = () => {
    Toast.loading(t('加载中...'), 30);
    OfflineStateUtil.toOffLine();
    NetworkRestoredBanner.hideShow();
    setTimeout(NetworkRestoredBanner.setShow, BANNER_DELAY);
    reload(rights, () => storage.setOfflineState(true), false);
  };
  const loss = await downloadWarning();
  if (loss) confirmAction(t('当前操作环境为在线模式，要切换至离线模式吗?'), leave, loss);
  else leave();
};

/** Asks the user first. If the user declines, nothing happens, and the promise stays pending. */
export const changeOfflineModal = async (rights: Rights, force = false): Promise<boolean> => {
  const isOffline = worksOffline();
  const question = isOffline
    ? t('当前操作环境为离线模式，要切换至在线模式吗?')
    : t('当前操作环境为在线模式，要切换至离线模式吗?');
  const todos = isOffline || !isConnected() ? [] : await missingTodos();
  const loss = isOffline ? null : await downloadWarning();
  const isWanted = await new Promise<boolean>((answer) => {
    if (!todos.length) return confirmAction(question, () => answer(true), loss);
    const { style_normal } = ActionModal.buttonStyles();
    const style_main = [style_normal, { color: AppTheme.btnPrimaryColor }];
    const tip = [t('有{{count}}条待办未下载，没有网络时无法处理', { count: todos.length }), loss];
    const actions = [
      { text: t('下载待办后切换'), style: style_main, onPress: () => answer(downloadTodos(todos)) },
      { text: t('直接切换'), style: style_normal, onPress: () => answer(true) },
      { text: t('取消'), style: style_normal },
    ];
    ActionModal.alert(question, tip.filter(Boolean).join('\n'), actions, true);
  });
  return isWanted && changeOfflineModalInner(rights, force);
};
