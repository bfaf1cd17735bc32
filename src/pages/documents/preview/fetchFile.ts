import { t } from '#/core/i18n';
import { type Navigator, storage } from '#/core/session';
import { isWebClient } from '#/platform/client';
import { saveToAlbum } from '#/platform/media/album';
import type { FileOption } from '#/preview';
import { getSignedURL } from '#/services/documents';
import { toastServerMessage } from '#/transport/tellFailure';
import { keptFileAddress } from '#/transport/uploads';

/** The web edition keeps no files; the browser does. */
export const saveByBrowser = async ({ containerId, fileId = '', name }: FileOption): Promise<void> => {
  // Only attachments have no container.
  const kept = containerId ? undefined : await keptFileAddress(String(fileId));
  await saveToAlbum(kept ?? (await getSignedURL(containerId ?? null, fileId)) ?? '', { name });
};

/** Fetches for another app what a page shows, which goes on showing it. */
export const fetchShown = (navigation: Navigator, file: FileOption): void => {
  if (isWebClient()) saveByBrowser(file).catch((error) => toastServerMessage(error, t('下载失败')));
  else storage.pushNext(navigation, 'DocFileDownloadPage', { file });
};
