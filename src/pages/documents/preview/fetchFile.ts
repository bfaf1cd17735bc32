import { t } from '#/core/i18n';
import { type Navigator, storage } from '#/core/session';
import { isWebClient } from '#/platform/client';
import { saveToAlbum } from '#/platform/media/album';
import type { FileOption } from '#/preview';
import { getSignedURL } from '#/services/documents';
import { toastServerMessage } from '#/transport/showFailure';
import { keptFileAddress } from '#/transport/uploads';

/** On the web, the browser saves the file, since the client can't store it. */
export const saveByBrowser = async ({ containerId, fileId = '', name }: FileOption): Promise<void> => {
  // Attachments are the only files without a container.
  const kept = containerId ? undefined : await keptFileAddress(String(fileId));
  await saveToAlbum(kept ?? (await getSignedURL(containerId ?? null, fileId)) ?? '', { name });
};

/** Downloads a file for another app while its preview stays open. */
export const fetchShown = (navigation: Navigator, file: FileOption): void => {
  if (isWebClient()) saveByBrowser(file).catch((error) => toastServerMessage(error, t('下载失败')));
  else storage.pushNext(navigation, 'DocFileDownloadPage', { file });
};
