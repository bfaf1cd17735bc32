import { useEffect, useState } from 'react';
import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import { logError } from '#/core/log';
import { storage } from '#/core/session';
import { fileTask, findEarlier, isFinished, isRunning, isWaiting, TASK_ITEM_STATUS } from '#/offline/documentTransfers';
import { isWebClient } from '#/platform/client';
import { toastServerMessage } from '#/transport/showFailure';
import { LoadingView } from '#/widgets/overlay/LoadingView';
import { Toast } from '#/widgets/overlay/Toast';
import { TransferProgress } from '../transfers/TransferSummary';
import { useTransfers } from '../transfers/useTransfers';
import { DownloadOffer } from './DownloadOffer';
import { saveByBrowser } from './fetchFile';
import { openInOtherApp } from './openInOtherApp';
import { useRevision } from './useRevision';

interface Props {
  /** The current project if missing. */
  projectId?: Id;
  containerId: Id;
  fileId: Id;
  name: string;
  size: number;
  versionIndex?: Id;
  baseUrl?: string;
  moduleCode?: string;
  isShown?: boolean;
}

/** Downloads a file that only other apps can open, and opens it there. */
export function DocFileDownloadOpenView({ name, size, isShown, ...place }: Props) {
  const { projectId = storage.loadProject(), containerId, fileId, baseUrl, moduleCode } = place;
  useTransfers();
  const versionIndex = useRevision(place);
  /** Null if the file is not on this device. Undefined until that is known. */
  const [localPath, setLocalPath] = useState<string | null>();
  const [earlier, setEarlier] = useState<Awaited<ReturnType<typeof findEarlier>>>();
  const item = fileTask().findTaskByFileId(fileId, 'download', containerId);
  const isUnderWay = item && (isRunning(item) || isWaiting(item));
  const taskState = item?.taskState;
  const file = { fileId, name, size, versionIndex: versionIndex ?? 1 };

  // biome-ignore lint/correctness/useExhaustiveDependencies: checked again when the transfer has ended
  useEffect(() => {
    if (isWebClient() || !versionIndex) return;
    fileTask()
      .isDownload({ fileId, name, versionIndex })
      .then(setLocalPath, (error) => {
        logError('looking for a download', error);
        setLocalPath(null);
      });
    findEarlier({ fileId, versionIndex }).then(setEarlier, (error) => logError('looking for a download', error));
  }, [fileId, name, versionIndex, taskState]);

  const [wantsOpen, setWantsOpen] = useState(!!isUnderWay);
  useEffect(() => {
    if (!wantsOpen || !item || isUnderWay) return;
    if (isFinished(item) && !localPath) return;
    setWantsOpen(false);
    if (localPath) openInOtherApp(localPath, name);
    else if (taskState === TASK_ITEM_STATUS.failed) Toast.info(t('下载失败'), 1);
  }, [wantsOpen, item, isUnderWay, localPath, name, taskState]);

  const download = async () => {
    if (isWebClient()) return saveByBrowser({ containerId, fileId, name });
    await fileTask().addDownloadTask(file, {
      containerId,
      projectId,
      baseUrl,
      moduleCode,
      folderName: t('项目文档'),
    });
    setWantsOpen(true);
    fileTask().runTask();
  };
  const action = localPath
    ? { text: t('打开文件'), onPress: () => openInOtherApp(localPath, name) }
    : {
        text: t('下载'),
        onPress: () => void download().catch((error) => toastServerMessage(error, t('下载失败'))),
      };
  // Offer an earlier revision that is on the device, in case the user is on site and can't download the new one.
  const second = !localPath &&
    earlier && {
      text: t('打开文件') + t('（第{{revision}}版）', { revision: earlier.versionIndex }),
      onPress: () => openInOtherApp(earlier.path, name),
    };
  // Wait for the revision. Otherwise the newest content would be stored under a wrong revision. Then wait until the
  // device has been searched, so that a file on it is not downloaded again.
  if (!isWebClient() && (!versionIndex || localPath === undefined)) return <LoadingView />;
  return (
    <DownloadOffer
      {...{ name, isShown, action, second }}
      size={item?.size || size}
      isHere={!!localPath}
      waits={!isWebClient()}
    >
      {isUnderWay && <TransferProgress key={item.randomKey} item={item} />}
    </DownloadOffer>
  );
}
