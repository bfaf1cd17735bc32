/*
 * Builds the menu rows of an opened file, each with the function that it runs. Sharing, creating a
 * task and downloading are offered in the order that `actionsForOpened` returns, and this code
 * only connects those actions to functions. The row for markups comes before them and depends on
 * the edition and the file. The row for the path comes last and is missing until `filePath` is
 * known.
 */
import { EditionConfig } from '#/core/edition';
import { isDrawing, isPDF, isWord } from '#/core/fileTypes';
import { t } from '#/core/i18n';
import { type Navigator, storage } from '#/core/session';
import { copyText } from '#/platform/device/clipboard';
import { ActionModal } from '#/widgets/dialogs/ActionModal';
import { Toast } from '#/widgets/overlay/Toast';
import type { MenuRow } from '#/widgets/RowMenu';
import { createTask } from '../actions/task';
import { menuRow } from '../menuTexts';
import { actionsForOpened } from '../rights';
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
  // The path is the title of the dialog and the text below it stays empty. `void` drops the
  // promise of `copy`, since the button expects a function without a result.
  ActionModal.alertTip(`${t('文件路径')}: ${path}`, '', { text: t('复制'), onPress: () => void copy() });
};

/** Attachments have no container, so they can't have markups. */
const hasMarkups = ({ type, name = '', containerId }: PreviewedFile): boolean =>
  !!containerId && (type !== 'doc' || isPDF(name) || isWord(name) || isDrawing(name));

/** The menu of a previewed file. If the preview shows a markup, the menu is empty. */
export function getMenus(navigation: Navigator, file: PreviewedFile, download?: () => void): Entry[] {
  const { projectId, containerId, fileId, name = '', moduleCode, filePath, xdata } = file;
  if (xdata) return [];
  const openMarkups = () => {
    // The row is hidden without a container, but `containerId` is still optional here, and the
    // markup page needs it as `modelVersionId`.
    if (!containerId) return;
    const { versionIndex, integrateId, sourceId, type, baseUrl } = file;
    const subject = { modelVersionId: containerId, fileId, versionIndex, integrateId, sourceId, name, type, baseUrl };
    storage.pushNext(navigation, 'DocMarkupPage', { ...subject, moduleCode, projectId });
  };
  const share = () => {
    if (containerId && fileId)
      ShareManager.share({ containerId, fileId, moduleCode, fileData: { name, folder: false } });
  };
  const startTask = () => {
    const { size, digest, userPrivilege, versionIndex, baseUrl } = file;
    createTask(navigation, {
      ...{ containerId, fileId, name, size, digest, userPrivilege, versionIndex, moduleCode, baseUrl },
    });
  };
  // `download` is undefined if the caller passes no function for it.
  const runs = { share, task: startTask, download };
  return [
    ...(EditionConfig.hasMarkup() && hasMarkups(file)
      ? [{ key: 'markups', title: t('查看批注'), icon: 'icon_preview_menu_markup', run: openMarkups }]
      : []),
    ...actionsForOpened(file).flatMap((action) => {
      // An action without a function gives no row: if share, task and download are offered but
      // `download` wasn't passed, only share and task remain.
      const run = runs[action];
      return run ? [{ ...menuRow(action), run }] : [];
    }),
    ...(filePath
      ? [{ key: 'path', title: t('文件路径'), icon: 'icon_preview_menu_markup', run: () => showPath(filePath) }]
      : []),
  ];
}
