import { CONVERT_STATUS_SUCCESS } from '#/core/constants';
import type { Id } from '#/core/ids';
import { type DocItem, isConverted, parseListData } from '#/services/documents';
import { getDocsFilesChildrens } from '#/services/documents/api';
import type { RequestOptions } from '#/transport/request';
import { fromTop } from './FileTree';
import type { StoredFile } from './OfflineProjectDataStore';

/**
 * If the newest revision of a file is not converted, the file is listed with the one before. The device may have that,
 * and finds it only by this list.
 */
const withConvertedRevision = (file: DocItem): DocItem & Pick<StoredFile, 'newestIndex'> => {
  const { versionIndex = 1 } = file;
  return isConverted(file) || versionIndex === 1
    ? file
    : { ...file, versionIndex: versionIndex - 1, newestIndex: versionIndex, convertStatus: CONVERT_STATUS_SUCCESS };
};

/** Loads all files and folders in a version of a store from the server. */
export const loadVersionFiles = async (
  projectId: Id,
  versionId: Id,
  baseUrl: string,
  options?: RequestOptions,
): Promise<StoredFile[]> => {
  const files = await getDocsFilesChildrens(projectId, versionId, { recursive: true }, baseUrl, options);
  return fromTop(parseListData({ data: files.map(withConvertedRevision) }), versionId);
};
