import { DOCTYPE_DOC, type DocType } from '#/core/constants';
import type { Id } from '#/core/ids';
import { type MaybeNavigator, storage } from '#/core/session';
import type { DocFile, DocPrivilege, DocVersion } from '#/services/documents';

export type OrderType = 'time' | 'NAME_CHN';

export interface Order {
  type: OrderType;
  direction: 'asc' | 'desc';
}

/** A folder, with the document store that contains it. */
export interface FolderPlace {
  /** Null for documents of the whole enterprise. */
  projectId?: Id | null;
  /** The version of the store. Its files are in a container with the same id. */
  containerId: Id;
  rootFileId: Id;
  fileId: Id;
  baseUrl: string;
  docType: DocType;
  moduleCode?: string;
  /** A sealed version is read-only. */
  released?: boolean;
  /** Only for drawings and models. */
  versionItem?: DocVersion;
  /** The initial order of the files. */
  order?: Order;
  /** The user's rights in this folder and in the root. */
  userPrivilege: DocPrivilege;
  rootUserPrivilege: DocPrivilege;
}

/** Files to be copied or moved, while the user chooses the target folder. */
export interface Relocation {
  action: 'copyto' | 'moveto';
  files: readonly DocFile[];
  /** Called when the files were copied or moved. */
  onDone: () => void;
}

export interface FolderParams extends FolderPlace {
  title?: string;
  /** The folder is read-only because it was opened from the favourites. */
  isReadOnly?: boolean;
  relocation?: Relocation;
}

type Given = { [Name in keyof FolderParams]?: FolderParams[Name] | null } & { versionId?: Id };

/** Fills in missing parameters, since other modules may pass only a container and a folder. */
export const toFolderPlace = (given: Given = {}): FolderPlace => {
  const containerId = given.containerId ?? given.versionId ?? 0;
  const rootFileId = given.rootFileId ?? given.fileId ?? 0;
  const userPrivilege = given.userPrivilege ?? {};
  return {
    projectId: given.projectId === undefined ? storage.loadProject() : given.projectId,
    containerId,
    rootFileId,
    fileId: given.fileId ?? rootFileId,
    baseUrl: given.baseUrl ?? '/doc',
    docType: given.docType ?? DOCTYPE_DOC,
    moduleCode: given.moduleCode ?? undefined,
    released: given.released ?? undefined,
    versionItem: given.versionItem ?? undefined,
    order: given.order ?? undefined,
    userPrivilege,
    rootUserPrivilege: given.rootUserPrivilege ?? userPrivilege,
  };
};

/** The page for each kind of folder list. */
export type FolderPageName = 'DocProjectFileListView' | 'DocEnterpriseFileListView' | 'DocFileListView';

export interface ListContext {
  navigation: MaybeNavigator;
  page: FolderPageName;
  place: FolderPlace;
  /** The name of the folder, which the list of transfers shows. */
  title: string;
}
