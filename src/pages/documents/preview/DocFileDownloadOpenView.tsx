import { useEffect, useState } from 'react';
import { Image, StyleSheet, View } from 'react-native';
import { formatDataSize } from '#/core/constants/formats';
import { getMimeType } from '#/core/fileTypes';
import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import { logError } from '#/core/log';
import { storage } from '#/core/session';
import { AppTheme } from '#/core/theme';
import { color, font } from '#/core/tokens';
import { fileTask, isFinished, isRunning, isWaiting, TASK_ITEM_STATUS } from '#/offline/documentTransfers';
import { saveToAlbum } from '#/platform/album';
import { openFile } from '#/platform/apps';
import { isWebClient } from '#/platform/client';
import { getSignedURL } from '#/services/documents';
import { toastServerMessage } from '#/services/tellFailure';
import { AppText } from '#/widgets/AppText';
import { StatusActionButton } from '#/widgets/buttons/StatusActionButton';
import { fileIcon } from '#/widgets/documents/fileIcon';
import { Toast } from '#/widgets/Toast';
import { TransferProgress } from '../transfers/TransferSummary';
import { useTransfers } from '../transfers/useTransfers';

interface Props {
  containerId: Id;
  fileId: Id;
  name: string;
  size: number;
  versionIndex?: Id;
}

const open = (path: string, name: string): void => {
  openFile(path, getMimeType(name)).catch((error) => {
    logError('opening a file', error);
    Toast.info(t('系统中没有可以打开此类型文件的应用'), 1);
  });
};

/** For files that only other apps can open: fetches them, and hands them over. */
export function DocFileDownloadOpenView({ containerId, fileId, name, size, versionIndex = 1 }: Props) {
  useTransfers();
  const [localPath, setLocalPath] = useState<string | null>(null);
  const item = fileTask().findTaskByFileId(fileId);
  const isUnderWay = item && (isRunning(item) || isWaiting(item));
  const taskState = item?.taskState;
  const file = { fileId, name, size, versionIndex: Number(versionIndex) };

  // biome-ignore lint/correctness/useExhaustiveDependencies: looked for again when the transfer has ended
  useEffect(() => {
    if (isWebClient()) return;
    fileTask()
      .isDownload({ fileId, name, versionIndex: Number(versionIndex) })
      .then(setLocalPath, (error) => logError('looking for a download', error));
  }, [fileId, name, versionIndex, taskState]);

  const [wantsOpen, setWantsOpen] = useState(false);
  useEffect(() => {
    if (!wantsOpen || !item || isUnderWay) return;
    if (isFinished(item) && !localPath) return;
    setWantsOpen(false);
    if (localPath) open(localPath, name);
    else if (taskState === TASK_ITEM_STATUS.failed) Toast.info(t('下载失败'), 1);
  }, [wantsOpen, item, isUnderWay, localPath, name, taskState]);

  const download = async () => {
    // The web edition keeps no files; the browser does.
    if (isWebClient()) return saveToAlbum((await getSignedURL(containerId, fileId)) ?? '', { name });
    await fileTask().addDownloadTask(file, {
      containerId,
      projectId: storage.loadProject(),
      folderName: t('项目文档'),
    });
    setWantsOpen(true);
    fileTask().runTask();
  };
  const button = localPath
    ? { text: t('打开文件'), onClick: () => open(localPath, name) }
    : {
        text: t('下载'),
        onClick: () => void download().catch((error) => toastServerMessage(error, t('下载失败'))),
      };
  return (
    <View style={styles.page}>
      <Image source={fileIcon(name)} style={styles.icon} />
      <AppText style={styles.name}>{name}</AppText>
      {!!(item?.size || size) && <AppText style={styles.size}>{formatDataSize(item?.size || size)}</AppText>}
      {isUnderWay ? (
        <View style={styles.progress}>
          <AppText style={styles.text}>{t('下载中')}</AppText>
          <TransferProgress key={item.randomKey} item={item} />
          <StatusActionButton text={t('取消')} noShadow onClick={() => void fileTask().changeState(item, true)} />
        </View>
      ) : (
        <>
          <AppText style={styles.text}>
            {localPath ? t('当前文件无法预览,请用其他应用打开') : t('当前文件无法预览,请下载后用其他应用打开')}
          </AppText>
          <StatusActionButton {...button} color={AppTheme.primaryColor} />
        </>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1, alignItems: 'center', justifyContent: 'center', gap: 14, padding: 24 },
  icon: { width: 72, height: 72 },
  name: { fontSize: font.dialogButton, color: color.text, textAlign: 'center' },
  size: { fontSize: font.body, color: color.textSecond },
  text: { fontSize: font.value, color: color.textSecond, textAlign: 'center' },
  progress: { width: '100%', maxWidth: 420, alignItems: 'center', gap: 12 },
});
