import type { Id } from '#/core/ids';
import { getDocsFilesChildrens } from '#/services/documents';
import type { RequestOptions } from '#/transport/request';
import { fromTop } from './FileTree';
import type { StoredFile } from './OfflineProjectDataStore';

/** Loads all files and folders in a version of a store from the server. */
export const loadVersionFiles = async (
  projectId: Id,
  versionId: Id,
  baseUrl: string,
  options?: RequestOptions,
): Promise<StoredFile[]> =>
  fromTop(await getDocsFilesChildrens(projectId, versionId, { recursive: true }, baseUrl, options), versionId);
