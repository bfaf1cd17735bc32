import { BASE_CONFIG } from '#/core/env';
import { mkdir } from '#/platform/storage/files';
import { modelPageUrl } from '#/services/documents/previewAddresses';
import { OfflineFileDownloader } from '../../OfflineFileDownloader';

/**
 * Copies the client's own page for drawings and models into a folder, where it shows the package beside it. If another
 * server provides the page, it has several files, so packages keep the page that they contain.
 */
export const copyBimFiles = async (folder: string): Promise<void> => {
  await mkdir(folder);
  const page = `${folder}/index.html`;
  if (!BASE_CONFIG.MODEL_PAGE_URL) await OfflineFileDownloader.fetch(modelPageUrl(), page, page);
};
