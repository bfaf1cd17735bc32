import { EditionConfig } from '#/core/edition';
import { isDrawing, isPDF, isWord } from '#/core/fileTypes';
import { t } from '#/core/i18n';
import { sameId } from '#/core/ids';
import { type Navigator, storage } from '#/core/session';
import { copyText } from '#/platform/device/clipboard';
import { reachesServer } from '#/transport/network/connection';
import { ActionModal } from '#/widgets/dialogs/ActionModal';
import { Toast } from '#/widgets/overlay/Toast';
import type { MenuRow } from '#/widgets/RowMenu';
import { createTask } from '../actions/task';
import { ShareManager } from '../share/ShareManager';
import type { PreviewedFile } from './previewedFile';

interface Entry extends MenuRow {
  run: () => void;
}

const showPath = (path: string) => {
  const copy = async () => {
    await copyText(path);
    Toast.info(t('已复制到剪切板'), 1.5);
  };
  ActionModal.alertTip(`${t('文件路径')}: ${path}`, '', { text: t('复制'), onPress: () => void copy() });
};

/** Attachments have no container, so they can't have markups. */
const hasMarkups = ({ type, name = '', containerId }: PreviewedFile): boolean =>
  !!containerId && (type !== 'doc' || isPDF(name) || isWord(name) || isDrawing(name));

const COMPANY_DOCUMENTS = 'Tellan_Document_For_Mobile';

/** The menu of a previewed file. If the preview shows a markup, the menu is empty. */
export function getMenus(navigation: Navigator, file: PreviewedFile, download?: () => void): Entry[] {
  const { projectId, containerId, fileId, name = '', moduleCode, filePath, xdata, userPrivilege } = file;
  if (xdata) return [];
  const isOfPresentProject = projectId === undefined || sameId(projectId, storage.loadProject());
  const startTask = () => {
    const { size, digest, versionIndex, baseUrl } = file;
    createTask(navigation, {
      ...{ containerId, fileId, name, size, digest, userPrivilege, versionIndex, moduleCode, baseUrl },
    });
  };
  const openMarkups = () => {
    if (!containerId) return;
    const { versionIndex, integrateId, sourceId, type, baseUrl } = file;
    const subject = { modelVersionId: containerId, fileId, versionIndex, integrateId, sourceId, name, type, baseUrl };
    storage.pushNext(navigation, 'DocMarkupPage', { ...subject, moduleCode, projectId });
  };
  const share = () => {
    if (containerId && fileId)
      ShareManager.share({ containerId, fileId, moduleCode, fileData: { name, folder: false } });
  };
  const mayShare = EditionConfig.hasDocExtMenus() && EditionConfig.showShareMenu() && userPrivilege?.download;
  return [
    EditionConfig.hasMarkup() &&
      hasMarkups(file) && {
        key: 'markups',
        title: t('查看批注'),
        icon: 'icon_preview_menu_markup',
        run: openMarkups,
      },
    mayShare && reachesServer() && { key: 'share', title: t('分享'), icon: 'icon_preview_menu_share', run: share },
    EditionConfig.hasCreateTask?.(moduleCode) &&
      moduleCode !== COMPANY_DOCUMENTS &&
      !!containerId &&
      isOfPresentProject &&
      reachesServer() && {
        key: 'task',
        title: t('创建任务'),
        icon: 'icon_doc_task_create',
        run: startTask,
      },
    download &&
      (!userPrivilege || userPrivilege.download) &&
      reachesServer() && { key: 'download', title: t('下载'), icon: 'icon_download', run: download },
    !!filePath && {
      key: 'path',
      title: t('文件路径'),
      icon: 'icon_preview_menu_markup',
      run: () => showPath(filePath),
    },
  ].filter((entry) => !!entry);
}
