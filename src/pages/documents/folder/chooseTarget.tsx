import { t } from '#/core/i18n';
import { sameId } from '#/core/ids';
import { type MaybeNavigator, storage } from '#/core/session';
import { AppTheme } from '#/core/theme';
import { type DocFile, getDocsFilesChildrens } from '#/services/documents';
import { toastServerMessage } from '#/transport/showFailure';
import { ActionModal } from '#/widgets/dialogs/ActionModal';
import { Toast } from '#/widgets/overlay/Toast';
import { doCopyto, doMoveto } from '../actions/batch';
import type { FolderParams, FolderPlace, ListContext, Relocation } from '../place';
import { actionsFor, rightsIn } from '../rights';
import { RefusedFiles } from './RefusedFiles';

/** Opens the root folder, from which the user goes to the target folder. */
function openTargets({ navigation, page, place }: ListContext, relocation: Relocation): void {
  const { rootFileId, rootUserPrivilege } = place;
  const root = { ...place, fileId: rootFileId, userPrivilege: rootUserPrivilege };
  storage.pushNext(navigation, page, { ...root, title: relocationTitle(relocation.action), relocation });
}

/** Lets the user choose a target folder. Files that the user may not copy or move are listed and stay in place. */
export function chooseTarget(
  context: ListContext,
  action: Relocation['action'],
  files: readonly DocFile[],
  onDone: () => void,
): void {
  const { page, place } = context;
  const isMove = action === 'moveto';
  const allowed = files.filter((file) => actionsFor(page, place, file).includes(action));
  const goOn = () => openTargets(context, { action, files: allowed, onDone });
  if (!allowed.length) {
    const text = isMove
      ? t('您没有权限移动所选的文件及文件夹，请重新选择')
      : t('您没有权限复制所选的文件及文件夹，请重新选择');
    Toast.info(text, 1.5);
  } else if (allowed.length < files.length) {
    const count = allowed.length;
    const title = isMove
      ? t('您没有权限移动以下文件或文件夹，其他{{count}}个文件可以继续移动', { count })
      : t('您没有权限复制以下文件或文件夹，其他{{count}}个文件可以继续复制', { count });
    const refused = files.filter((file) => !allowed.includes(file));
    const style = { ...ActionModal.buttonStyles().style_normal, color: AppTheme.labelTextActionColor };
    ActionModal.alertView(title, <RefusedFiles files={refused} />, [
      { text: t('取消'), style: ActionModal.buttonStyles().style_cancel },
      { text: t('继续'), style, onPress: goOn },
    ]);
  } else goOn();
}

export const relocationTitle = (action: Relocation['action']): string =>
  action === 'moveto' ? t('选择移动位置') : t('选择复制位置');

/** A folder can't be moved into itself. */
export const isTarget = ({ files }: Relocation, folder: DocFile): boolean =>
  Boolean(folder.folder) && !files.some((file) => sameId(file.fileId, folder.fileId));

/** Closes the pages of the choice. The user may have gone back meanwhile, so count those that are still on top. */
export const closeTargetPages = (navigation: MaybeNavigator): void => {
  const pages = [...((navigation ?? storage.rootNav)?.getState()?.routes ?? [])].reverse();
  const below = pages.findIndex(({ params }) => !(params as FolderParams | undefined)?.relocation);
  storage.pop(navigation, below);
};

/** Returns why the files can't be put into this folder. */
function refusal({ action, files }: Relocation, { page, place }: ListContext, shown: readonly DocFile[]) {
  const isMove = action === 'moveto';
  if (!rightsIn(page, place).create) {
    return isMove ? t('您没有移动到此目录的操作权限') : t('您没有复制到此目录的操作权限');
  }
  const names = new Set(files.filter((file) => file.folder).map(({ name }) => name));
  if (!shown.some((file) => file.folder && names.has(file.name))) return undefined;
  return isMove ? t('存在同名文件夹，移动失败') : t('存在同名文件夹，复制失败');
}

/** All files are in this folder already, so there is nothing to do. */
const areInFolder = ({ files }: Relocation, shown: readonly DocFile[]): boolean =>
  files.every((file) => shown.some(({ fileId }) => sameId(fileId, file.fileId)));

/** Whether existing files of the same names would be replaced. */
const replaces = ({ files }: Relocation, shown: readonly DocFile[]): boolean => {
  const known = new Map(shown.map((file) => [file.name, file]));
  return files.some((file) => {
    const other = known.get(file.name);
    return other && !sameId(other.fileId, file.fileId);
  });
};

/** The current files of the folder. The list on the page may be loading or outdated, and so may the device's copy. */
async function loadCurrentFiles({
  projectId,
  containerId,
  fileId,
  baseUrl,
}: FolderPlace): Promise<DocFile[] | undefined> {
  Toast.loading(t('加载中...'), 0);
  try {
    const files = await getDocsFilesChildrens(projectId, containerId, { fileId }, baseUrl, { forceFetch: true });
    Toast.hide();
    return files;
  } catch (error) {
    Toast.hide();
    toastServerMessage(error, t('加载失败'));
    return undefined;
  }
}

/** Copies or moves the files to the folder on the page and returns to the page where they were selected. */
export async function relocate(relocation: Relocation, context: ListContext): Promise<void> {
  const { action, files, onDone } = relocation;
  const { navigation, place } = context;
  const shown = await loadCurrentFiles(place);
  if (!shown) return;
  const reason = areInFolder(relocation, shown) ? t('所选文件已在此目录') : refusal(relocation, context, shown);
  if (reason) {
    Toast.info(reason, 1.5);
    return;
  }
  const run = async () => {
    const send = action === 'moveto' ? doMoveto : doCopyto;
    if (!(await send(place.containerId, files, place.fileId))) return;
    onDone();
    closeTargetPages(navigation);
  };
  if (replaces(relocation, shown)) {
    const goOn = { text: t('继续'), onPress: () => void run() };
    ActionModal.alertConfirm(t('文件同名将直接被覆盖，继续操作吗？'), undefined, undefined, goOn);
  } else void run();
}
