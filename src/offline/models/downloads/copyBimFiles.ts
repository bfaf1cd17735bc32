import { BASE_CONFIG } from '#/core/env';
import { mkdir } from '#/platform/storage/files';
import { modelPageUrl } from '#/services/documents/previewAddresses';
import { OfflineFileDownloader } from '../../transfers';

/**
 * Puts the client's own page for drawings and models into a folder; it shows the file whose package lies beside it. The
 * page of another server is more than one file, so its packages keep the one that they bring along.
 */
export const copyBimFiles = async (folder: string): Promise<void> => {
  await mkdir(folder);
  const page = `${folder}/index.html`;
  if (!BASE_CONFIG.MODEL_PAGE_URL) await OfflineFileDownloader.fetch(modelPageUrl(), page, page);
};
