import { useEffect, useState } from 'react';
import { ActivityIndicator } from 'react-native';
import { t } from '#/core/i18n';
import { logError } from '#/core/log';
import { AppTheme } from '#/core/theme';
import { DirManager } from '#/offline/bimCache';
import { isWebClient } from '#/platform/client';
import { saveToAlbum } from '#/platform/media/album';
import { exists } from '#/platform/storage/files';
import { download } from '#/platform/transfer';
import { getSignedURL } from '#/services/documents';
import { toastServerMessage } from '#/services/transport/tellFailure';
import { DownloadOffer } from './DownloadOffer';
import { openInOtherApp } from './openInOtherApp';

interface Props {
  objectId: string;
  name: string;
  isShown?: boolean;
}

/** For attachments that only other apps can open. The device keeps what it fetched. */
export function AttachmentDownloadView({ objectId, name, isShown }: Props) {
  const [isUnderWay, setUnderWay] = useState(false);
  const [isHere, setHere] = useState(false);
  const path = `${new DirManager().getDownloadPath()}/${objectId}/${name.replace(/[\\/]/g, '_')}`;
  useEffect(() => {
    if (!isWebClient()) exists(path).then(setHere, (error) => logError('looking for an attachment', error));
  }, [path]);

  const fetchFile = async () => {
    const url = await getSignedURL(null, objectId);
    if (!url) throw new Error('The server gives no address');
    // The web edition keeps no files; the browser does.
    if (isWebClient()) return saveToAlbum(url, { name });
    await download({ url, path }).done;
    setHere(true);
    openInOtherApp(path, name);
  };
  const start = () => {
    setUnderWay(true);
    fetchFile()
      .catch((error) => toastServerMessage(error, t('下载失败')))
      .finally(() => setUnderWay(false));
  };
  const action = isHere
    ? { text: t('打开文件'), onPress: () => openInOtherApp(path, name) }
    : { text: t('下载'), onPress: start };
  return (
    <DownloadOffer {...{ name, isShown }} isHere={isHere} action={action}>
      {isUnderWay && <ActivityIndicator color={AppTheme.primaryColor} accessibilityLabel={t('下载中')} />}
    </DownloadOffer>
  );
}
