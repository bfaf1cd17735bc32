import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import { logError } from '#/core/log';
import { documentsChanged } from '#/offline/documentTransfers';
import { emit } from '#/platform/events';
import {
  type BatchItem,
  type BatchResult,
  cancelFavoritesDocFileBatch,
  clearTrashFileBatch,
  copyDocFileBatch,
  type DocFile,
  deleteDocFileBatch,
  deleteTrashFileBatch,
  favoritesDocFileBatch,
  getDocsFilesMeta,
  moveDocFileBatch,
  recoveryTrashFileBatch,
} from '#/services/documents';
import { isDeleted } from '#/transport/RequestError';
import { requireData } from '#/transport/request';
import { reasonOf, showFailure } from '#/transport/showFailure';
import { ActionModal } from '#/widgets/dialogs/ActionModal';
import { Toast } from '#/widgets/overlay/Toast';
import type { FolderPlace } from '../place';
import { FavouriteNotice } from './FavouriteNotice';

const idsOf = (files: readonly DocFile[]): Id[] => files.map(({ fileId }) => fileId);

interface Texts {
  busy?: string;
  done?: string;
  failed: string;
  /** Shown before the names of the files for which the action failed. */
  partly?: string;
}

/** Runs an action for files and shows the result. Returns false if probably nothing was changed. */
const perform = async (texts: Texts, work: () => Promise<{ failure?: BatchItem[] } | undefined>): Promise<boolean> => {
  if (texts.busy) Toast.loading(texts.busy, 0);
  try {
    const failure = (await work())?.failure ?? [];
    if (failure.length) Toast.info(`${texts.partly}${failure.map(({ name }) => name).join(',')}`, 5);
    else if (texts.done) Toast.success(texts.done, 1.5);
    else Toast.hide();
  } catch (error) {
    Toast.hide();
    showFailure(reasonOf(error, texts.failed));
    return false;
  } finally {
    // Reload even after an error: the server may have run the action although its reply was lost.
    emit(documentsChanged);
  }
  return true;
};

/** Resolves to true if the user agrees. */
const ask = (title: string, message: string, text: string): Promise<boolean> =>
  new Promise((answer) =>
    ActionModal.alertConfirm(
      title,
      message,
      { text: t('取消'), onPress: () => answer(false) },
      { text, onPress: () => answer(true) },
    ),
  );

/** The server's reply omits files that a colleague has deleted meanwhile, so treat the missing ones as failed. */
const withMissingAsFailed = async (files: readonly DocFile[], request: Promise<Required<BatchResult>>) => {
  const { success, failure } = await request;
  const reported = [...success, ...failure];
  if (reported.length >= files.length) return { failure };
  return { failure: [...failure, ...files.filter(({ name }) => !reported.some((one) => one.name === name))] };
};

const answered = async (reply: Promise<Parameters<typeof requireData>[0]>): Promise<undefined> => {
  requireData(await reply);
};

export const doDelete = async (containerId: Id, files: readonly DocFile[], forGood: boolean): Promise<boolean> => {
  const count = files.length;
  const agrees = forGood
    ? ask(t('确定要彻底删除所选的{{count}}项内容吗？', { count }), t('删除后文件将无法恢复！'), t('彻底删除'))
    : ask(t('确定要删除所选的{{count}}项内容吗？', { count }), t('您可以在回收站找到误删的文件'), t('删除'));
  if (!(await agrees)) return false;
  const texts = {
    busy: t('正在删除...'),
    done: t('删除成功'),
    failed: t('删除失败！'),
    partly: t('以下数据删除失败：'),
  };
  return perform(texts, () => deleteDocFileBatch(containerId, idsOf(files), forGood));
};

export const doMoveto = (containerId: Id, files: readonly DocFile[], target: Id): Promise<boolean> => {
  const texts = {
    busy: t('正在移动...'),
    done: t('移动完成'),
    failed: t('移动失败！'),
    partly: t('以下数据移动失败：'),
  };
  return perform(texts, () => withMissingAsFailed(files, moveDocFileBatch(containerId, idsOf(files), target)));
};

export const doCopyto = (containerId: Id, files: readonly DocFile[], target: Id): Promise<boolean> => {
  const texts = {
    busy: t('正在复制...'),
    done: t('复制完成'),
    failed: t('复制失败！'),
    partly: t('以下数据复制失败：'),
  };
  return perform(texts, () => withMissingAsFailed(files, copyDocFileBatch(containerId, idsOf(files), target)));
};

export const doFavorite = async (containerId: Id, files: readonly DocFile[]): Promise<boolean> => {
  const isDone = await perform({ failed: t('收藏失败！') }, () =>
    answered(favoritesDocFileBatch(containerId, idsOf(files))),
  );
  if (isDone) Toast.info(<FavouriteNotice />, 1);
  return isDone;
};

export const doFavoriteCancel = (containerId: Id, files: readonly DocFile[]): Promise<boolean> =>
  perform({ failed: t('取消收藏失败') }, () => answered(cancelFavoritesDocFileBatch(containerId, idsOf(files))));

/** The server reports success even for files that a colleague has permanently deleted, so check each file. */
const withPurged = async ({ projectId, containerId, baseUrl }: FolderPlace, files: readonly DocFile[]) => {
  const look = async (file: DocFile): Promise<DocFile[]> => {
    try {
      await getDocsFilesMeta(projectId, containerId, file.fileId, baseUrl);
    } catch (error) {
      if (isDeleted(error)) return [file];
      logError('looking for a restored file', error);
    }
    return [];
  };
  return { failure: (await Promise.all(files.map(look))).flat() };
};

export const doRecovery = (place: FolderPlace, files: readonly DocFile[]): Promise<boolean> => {
  const texts = { done: t('还原成功'), failed: t('还原失败'), partly: t('已被彻底删除，无法还原：') };
  return perform(texts, async () => {
    await answered(recoveryTrashFileBatch(place.containerId, idsOf(files)));
    return withPurged(place, files);
  });
};

export const doDestroy = async (containerId: Id, files: readonly DocFile[]): Promise<boolean> =>
  (await ask(t('确定要彻底删除吗？'), t('彻底删除后将无法恢复！'), t('删除'))) &&
  perform({ done: t('删除成功'), failed: t('删除失败') }, () =>
    answered(deleteTrashFileBatch(containerId, idsOf(files))),
  );

export const doClear = async (containerId: Id): Promise<boolean> =>
  (await ask(t('确定要清空回收站吗？'), t('清空后将彻底删除，无法恢复！'), t('清空', { context: 'trash' }))) &&
  perform({ done: t('清空成功'), failed: t('清空失败') }, () => answered(clearTrashFileBatch(containerId)));
