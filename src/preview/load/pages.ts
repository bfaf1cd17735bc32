import { isPDFAddress } from '#/core/fileTypes';
import { isOwnServer } from '#/core/hosts';
import { getConvertedUrl, getPreviewUrl, type PreviewedFile, pdfPage } from '#/services/documents/previewAddresses';
import { reachesServer } from '#/transport/network/connection';
import type { LoadedFile } from './loadedFile';
import type { PreviewProps } from './previewProps';

const pageAt =
  (address: (file: PreviewedFile) => Promise<string | undefined>) =>
  async ({ containerId, fileId, fileName: name, versionIndex }: PreviewProps): Promise<LoadedFile | undefined> => {
    const uri = await address({ containerId, fileId, name, versionIndex });
    return uri ? { source: { uri } } : undefined;
  };

/** PDF files, office documents and texts, converted to pages by the server. */
export const loadPage = pageAt(getPreviewUrl);

/** Any file, as the conversion server shows it. */
export const loadConverted = pageAt(getConvertedUrl);

/** Browsers do not show PDF files in the frame of a web page. The viewer for them can load only the server's files. */
const needsPdfViewer = (uri: string): boolean => isOwnServer(uri) && reachesServer() && isPDFAddress(uri);

/** An address that the page around the viewer passes. */
export const loadPassedAddress = async ({ source }: PreviewProps): Promise<LoadedFile | undefined> => {
  if (!source || !('uri' in source)) return source && { source };
  const { uri } = source;
  return uri ? { source: needsPdfViewer(uri) ? { uri: pdfPage(uri) } : source } : undefined;
};
