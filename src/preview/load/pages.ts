import { isPDFAddress } from '#/core/fileTypes';
import { takesLogin } from '#/core/hosts';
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

/** Papers, office files and texts, as pages that the server makes of them. */
export const loadPage = pageAt(getPreviewUrl);

/** Any file, as the converting server shows it. */
export const loadConverted = pageAt(getConvertedUrl);

/** Browsers draw no papers in the frames that hold web pages. */
const isPaper = (uri: string): boolean => takesLogin(uri) && reachesServer() && isPDFAddress(uri);

/** An address that the page around the viewer knows. */
export const loadGiven = async ({ source }: PreviewProps): Promise<LoadedFile | undefined> => {
  if (!source || !('uri' in source)) return source && { source };
  const { uri } = source;
  return uri ? { source: isPaper(uri) ? { uri: pdfPage(uri) } : source } : undefined;
};
