import { fromUint8Array } from 'js-base64';
import { BASE_CONFIG } from '#/core/env';
import { fileExtension } from '#/core/fileTypes';
import type { Id } from '#/core/ids';
import { query } from '#/transport/query';
import { serverUrl } from '#/transport/request';
import { getAttachmentViewCode, getOfficeAddress, getSignedURL, getViewCode } from './index';

/**
 * The page that shows models and drawings. Each server needs its own page, which can read the server's converted files.
 */
export const modelPageUrl = (): string => BASE_CONFIG.MODEL_PAGE_URL || `${serverUrl}/lib/bimlib/index.html`;

/** A file of the document store, or an attachment, which has no container. */
export interface PreviewedFile {
  containerId?: Id | null;
  fileId?: Id;
  objectId?: Id;
  filename?: string;
  name?: string;
  versionIndex?: Id;
}

/** The page of the client's own server that shows PDF files. It can load files only from there. */
export const pdfPage = (file: string): string => `${serverUrl}/ext/pdfviewer/web/viewer.html?${query({ file })}`;

/** The address under which the client's own server passes on a file of the document store. */
const proxied = (address: string): string => {
  const { PDF_PROXY_URL } = BASE_CONFIG;
  return PDF_PROXY_URL ? address.replace(/^https?:\/\/[^/]+\//, `${serverUrl}${PDF_PROXY_URL}`) : address;
};

/** Asks for the phone layout of an office page. */
const forPhones = (address: string): string =>
  `${address.replace('&wdMobileHost=2', '').replace('&wdMobileHost=3', '')}&wdMobileHost=3`;

/** The address of a page that shows the file, or undefined if the server has none. */
export const getPreviewUrl = async (
  { containerId, fileId = '', objectId, filename, name }: PreviewedFile,
  pdfInViewer = true,
  mediaDirect = false,
): Promise<string | undefined> => {
  const id = objectId || fileId;
  const extension = fileExtension(filename || name);
  if (/doc|xls|ppt/.test(extension)) {
    const address = await getOfficeAddress(containerId, id);
    return address && forPhones(address);
  }
  if (extension === 'pdf') {
    if (!containerId && !pdfInViewer) return getSignedURL(null, id, 'signedURLBehavior=BROWSER_PREVIEW');
    const address = await getSignedURL(containerId, id);
    return address && pdfPage(proxied(address));
  }
  if (mediaDirect && /png|jpg|jpeg|mp4/.test(extension)) {
    return getSignedURL(containerId, id, containerId ? '' : 'signedURLBehavior=BROWSER_PREVIEW');
  }
  const code = await (containerId ? getViewCode(containerId, id) : getAttachmentViewCode(id));
  return code && `${serverUrl}/proxyKDOC/viewing/viewCodes/${code}/view`;
};

export const getKDocPreviewUrl = (file: PreviewedFile) => getPreviewUrl(file);
export const getPfoPreviewUrl = (file: PreviewedFile) => getPreviewUrl(file);

/**
 * The address of the page that converts files on the server. That page loads the file from a signed address, without
 * the user's login.
 */
export const getConvertedUrl = async ({
  containerId,
  fileId = '',
  name,
  versionIndex = 1,
}: PreviewedFile): Promise<string | undefined> => {
  const address = await getSignedURL(containerId, fileId);
  if (!address) return undefined;
  // The page recognises the file type only by the end of the address.
  const fullfilename = `${containerId}_${fileId}_${versionIndex}.${fileExtension(name)}`;
  const named = `${address}${address.includes('?') ? '&' : '?'}${query({ fullfilename })}`;
  const url = fromUint8Array(new TextEncoder().encode(named));
  return `${BASE_CONFIG.BASE_KKFILE_URL || serverUrl}/onlinePreview?${query({ url, name })}`;
};
