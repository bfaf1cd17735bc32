import { DOCTYPE_DOC, type DocType, docTypeToBaseUrl, toDocType } from '#/core/constants';
import type { Id } from '#/core/ids';
import { storage } from '#/core/session';
import { getMenuInfoById, getModuleInfoByCode } from '#/rights/modules';
import { type DocVersion, getDocsRoot, getDocsVersions } from '#/services/documents';
import { type FolderPlace, toFolderPlace } from '../place';

/** The document store of a module. */
interface DocStore {
  moduleCode?: string;
  baseUrl: string;
  docType: DocType;
  /** Null for documents of the whole enterprise. */
  projectId: Id | null;
}

interface StoreData {
  baseUrl?: string;
  type?: string;
  enterprise?: boolean;
}

const settingsOf = (moduleCode?: string | null) => (getModuleInfoByCode(moduleCode)?.extData ?? {}) as StoreData;

/** Modules without settings have a store for plain documents. */
export const storeOfModule = (moduleCode?: string | null): DocStore => {
  const { baseUrl, type } = settingsOf(moduleCode);
  return {
    moduleCode: moduleCode ?? undefined,
    baseUrl: baseUrl || docTypeToBaseUrl(DOCTYPE_DOC),
    docType: toDocType(type),
    projectId: storage.loadProject(),
  };
};

/** The store of a menu entry for plain documents. Unlike versions, these can belong to the whole enterprise. */
export const storeOfMenu = (menuId?: Id | null) => {
  const { moduleCode, name } = menuId ? getMenuInfoById(menuId) : {};
  const store = storeOfModule(moduleCode);
  return { store: settingsOf(moduleCode).enterprise ? { ...store, projectId: null } : store, name: name || undefined };
};

/** Loads the root folder of a version. */
export const openRoot = async (store: DocStore, { versionId, released }: DocVersion): Promise<FolderPlace> => {
  const { fileId, userPrivilege } = await getDocsRoot(store.projectId, versionId, store.baseUrl);
  return toFolderPlace({ ...store, containerId: versionId, rootFileId: fileId, released, userPrivilege });
};

/** Stores without versions have a single one, which the server calls 0. It may send a record without this id. */
const latest = (versions: readonly DocVersion[]): DocVersion => ({
  versionId: '0',
  ...[...versions].sort((a, b) => (b.updateTime ?? 0) - (a.updateTime ?? 0))[0],
});

/** Loads the root folder of the version that was changed last. */
export const openLatest = async (store: DocStore): Promise<FolderPlace> =>
  openRoot(store, latest(await getDocsVersions(store.projectId, store.baseUrl)));
