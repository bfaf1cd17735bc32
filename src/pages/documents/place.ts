import { DOCTYPE_DOC, type DocType } from '#/core/constants';
import type { Id } from '#/core/ids';
import { type MaybeNavigator, storage } from '#/core/session';
import type { DocFile, DocPrivilege, DocVersion } from '#/services/documents';

export type OrderType = 'time' | 'NAME_CHN';

export interface Order {
  type: OrderType;
  direction: 'asc' | 'desc';
}

/** The folder that a list shows, and the store that it lies in. */
export interface FolderPlace {
  /** None for documents of the whole enterprise. */
  projectId?: Id | null;
  /** The version of the store; its files lie in a container of the same id. */
  containerId: Id;
  rootFileId: Id;
  fileId: Id;
  baseUrl: string;
  docType: DocType;
  moduleCode?: string;
  /** A sealed version is only read. */
  released?: boolean;
  /** Set for drawings and models. */
  versionItem?: DocVersion;
  /** In which its files stand at first. */
  order?: Order;
  /** What the user may do in this folder, and in the root. */
  userPrivilege: DocPrivilege;
  rootUserPrivilege: DocPrivilege;
}

/** Files that are to be copied or moved, on the way to their new folder. */
export interface Relocation {
  action: 'copyto' | 'moveto';
  files: readonly DocFile[];
  /** The files have arrived. */
  onDone: () => void;
}

export interface FolderParams extends FolderPlace {
  title?: string;
  /** Only looked at, as from the favourites. */
  isReadOnly?: boolean;
  relocation?: Relocation;
}

type Given = { [Name in keyof FolderParams]?: FolderParams[Name] | null } & { versionId?: Id };

/** Others open folders with as little as a container and a folder. */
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

/** The page that shows a folder, by the kind of list. */
export type FolderPageName = 'DocProjectFileListView' | 'DocEnterpriseFileListView' | 'DocFileListView';

export interface ListContext {
  navigation: MaybeNavigator;
  page: FolderPageName;
  place: FolderPlace;
  /** Of the folder, for the list of transfers. */
  title: string;
}
