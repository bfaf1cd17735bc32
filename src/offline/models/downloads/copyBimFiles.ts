import { modelPageUrl } from '#/services/previewAddresses';
import { OfflineFileDownloader } from '../../transfers';

/** Puts the client's own page for drawings and models into a folder; it shows the file whose package lies beside it. */
export const copyBimFiles = async (folder: string): Promise<void> => {
  const page = `${folder}/index.html`;
  await OfflineFileDownloader.fetch(modelPageUrl(), page, page);
};
