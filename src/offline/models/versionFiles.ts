import type { Id } from '#/core/ids';
import { getDocsFilesChildrens } from '#/services/documents';
import type { RequestOptions } from '#/transport/request';
import { fromTop } from './FileTree';
import type { StoredFile } from './OfflineProjectDataStore';

/** Everything in a version of a store, as the server has it now. */
export const loadVersionFiles = async (
  projectId: Id,
  versionId: Id,
  baseUrl: string,
  options?: RequestOptions,
): Promise<StoredFile[]> =>
  fromTop(await getDocsFilesChildrens(projectId, versionId, { recursive: true }, baseUrl, options), versionId);
