import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import { storage } from '#/core/session';
import { documentsChanged } from '#/offline/documentTransfers';
import { emit } from '#/platform/events';
import { createDocDir, type DocFile, renameDocFile } from '#/services/documents';
import { requireData } from '#/transport/request';
import { reasonOf } from '#/transport/showFailure';
import { ActionInputModal } from '#/widgets/dialogs/ActionInputModal';
import { Toast } from '#/widgets/overlay/Toast';

interface Naming {
  title: string;
  done: string;
  failed: string;
  send: (name: string) => Promise<Parameters<typeof requireData>[0]>;
  onDone?: () => void;
}

/** Asks for a name and sends it. If the server rejects it, asks again and shows the reason below the input. */
const askForName = (naming: Naming, name: string, reason = ''): void => {
  const { title, done, failed, send, onDone } = naming;
  const submit = async (entered: string) => {
    try {
      requireData(await send(entered.trim()));
    } catch (error) {
      // If the session has ended, the login page is shown, or another user has logged in.
      if (!storage.isEndingLateWork) askForName(naming, entered, reasonOf(error, failed));
      return;
    } finally {
      // Reload even after an error: the server may have stored the name although its reply was lost.
      emit(documentsChanged);
    }
    onDone?.();
    Toast.success(done, 1);
  };
  ActionInputModal.showConfirm(title, null, {}, { onPress: (_event, entered) => void submit(entered) }, name, reason);
};

export const doRename = (containerId: Id, { fileId, name }: DocFile): void =>
  askForName(
    {
      title: t('重命名'),
      done: t('重命名成功'),
      failed: t('重命名失败!'),
      send: (entered) => renameDocFile(containerId, fileId, entered),
    },
    name,
  );

/** The number in the next proposed folder name. It starts again with the client. */
let nextFolder = 1;

export const doNewFolder = (containerId: Id, parentId: Id): void =>
  askForName(
    {
      title: t('新建文件夹'),
      done: t('创建成功'),
      failed: t('创建失败!'),
      send: (entered) => createDocDir(containerId, parentId, entered),
      onDone: () => {
        nextFolder += 1;
      },
    },
    `${t('新建文件夹')}${nextFolder}`,
  );
