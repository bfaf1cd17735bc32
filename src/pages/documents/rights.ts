import { EditionConfig } from '#/core/edition';
import { sameId } from '#/core/ids';
import { storage } from '#/core/session';
import { isWebClient } from '#/platform/client';
import type { FileOption } from '#/preview';
import { getModuleInfoByCode } from '#/rights/modules';
import type { DocFile, DocPrivilege } from '#/services/documents';
import { isClientOffline, reachesServer } from '#/transport/network/connection';
import type { FolderPageName, FolderPlace } from './place';

/** The user's rights in a folder, without those that this kind of list doesn't support. */
interface ListRights extends DocPrivilege {
  share?: boolean;
  copyto?: boolean;
  moveto?: boolean;
  favorite?: boolean;
  rename?: boolean;
  newfolder?: boolean;
  addfile?: boolean;
  info?: boolean;
  task?: boolean;
}

const nothingNew: ListRights = { favorite: false, newfolder: false, addfile: false };
const onlyRead: ListRights = {
  ...nothingNew,
  copyto: false,
  moveto: false,
  rename: false,
  delete: false,
  create: false,
  grant: false,
  update: false,
};

const ofEdition = (rights: DocPrivilege, { moduleCode }: FolderPlace): ListRights => ({
  ...rights,
  ...EditionConfig.docOptionRight(rights, moduleCode),
});

const kinds: Record<FolderPageName, (rights: DocPrivilege, place: FolderPlace) => ListRights> = {
  DocProjectFileListView: ofEdition,
  // Documents of the enterprise are always read-only.
  DocEnterpriseFileListView: () => ({}),
  DocFileListView: (rights, place) => ({ ...ofEdition(rights, place), ...(place.released ? onlyRead : nothingNew) }),
};

/** The rights that apply in a folder of this kind of list. */
export const rightsIn = (page: FolderPageName, place: FolderPlace, rights = place.userPrivilege): ListRights =>
  kinds[page](rights, place);

/** A folder has its own rights, a file those of the folder that contains it. */
const rightsOf = (page: FolderPageName, place: FolderPlace, file: DocFile): ListRights =>
  rightsIn(page, place, file.folder ? (file.userPrivilege ?? {}) : place.userPrivilege);

/** These lists have no recycle bin. */
export const deletesForGood = (page: FolderPageName): boolean => page === 'DocFileListView';

const sharesFolders = ({ moduleCode }: FolderPlace): boolean =>
  getModuleInfoByCode(moduleCode)?.extData?.showStandardShare === true;

const isAllowed = (right?: boolean) => right !== false;

/** Actions for a file in a list, and for the opened file. */
type FileAction = 'share' | 'task' | 'download';

export type EntryAction = FileAction | 'delete' | 'copyto' | 'moveto' | 'favorite' | 'rename' | 'info';

const available = <Action extends string>(offered: Record<Action, unknown>): Action[] =>
  reachesServer() ? (Object.keys(offered) as Action[]).filter((action) => offered[action]) : [];

/** What the rights of a folder allow with its files, wherever they are shown. */
const onFiles = (rights: ListRights, moduleCode?: string): Record<FileAction, unknown> => ({
  share: rights.download && isAllowed(rights.share),
  task: rights.task ?? EditionConfig.hasCreateTask?.(moduleCode),
  download: rights.download,
});

/** The available actions for a file or folder, in the order of the menu. */
export const actionsFor = (page: FolderPageName, place: FolderPlace, file: DocFile): EntryAction[] => {
  const rights = rightsOf(page, place, file);
  const allowed = onFiles(rights, place.moduleCode);
  const isFile = !file.folder;
  return available<EntryAction>({
    download: isFile && allowed.download && !isWebClient(),
    share: allowed.share && (isFile || sharesFolders(place)),
    copyto: rights.create && isAllowed(rights.copyto),
    moveto: rights.delete && isAllowed(rights.moveto),
    favorite: rights.view && isAllowed(rights.favorite),
    rename: rights.update && isAllowed(rights.rename),
    task: isFile && allowed.task && rights.update,
    info: isFile && rights.view && rights.info,
    delete: rights.delete,
  });
};

/** Attachments of records are opened under this module too, and no task can refer to them. */
const WITH_ATTACHMENTS = 'Tellan_Document_For_Mobile';

/** The available actions for an opened file, in the order of the menu. Its opener may not know the user's rights. */
export const actionsForOpened = ({ projectId, containerId, moduleCode, userPrivilege }: FileOption): FileAction[] => {
  const allowed = onFiles(userPrivilege ?? {}, moduleCode);
  const isOfPresentProject = projectId === undefined || sameId(projectId, storage.loadProject());
  return available<FileAction>({
    share: allowed.share && EditionConfig.hasDocExtMenus() && EditionConfig.showShareMenu(),
    task: allowed.task && moduleCode !== WITH_ATTACHMENTS && containerId && isOfPresentProject,
    download: allowed.download || !userPrivilege,
  });
};

/**
 * Whether an action applies to several files at once. With `partly`, not all of them need the right: the others are
 * listed and stay where they are.
 */
const takesSeveral: Record<EntryAction, boolean | 'partly'> = {
  download: true,
  share: false,
  copyto: 'partly',
  moveto: 'partly',
  favorite: true,
  rename: false,
  task: false,
  info: false,
  delete: true,
};

/** The available actions for all selected files together. */
export const actionsForAll = (page: FolderPageName, place: FolderPlace, files: readonly DocFile[]): EntryAction[] => {
  const actions = files.map((file) => actionsFor(page, place, file));
  return [...new Set(actions.flat())].filter((action) => {
    const several = takesSeveral[action];
    if (files.length > 1 && !several) return false;
    return several === 'partly' || actions.every((allowed) => allowed.includes(action));
  });
};

export type Addition = 'newfolder' | 'takephoto' | 'image' | 'video' | 'all';

/** What the user can add to the folder. Files can be queued without a network, new folders can't. */
export const additionsIn = (page: FolderPageName, place: FolderPlace): Addition[] => {
  const { create, newfolder, addfile } = rightsIn(page, place);
  if (!create || isClientOffline() || !(isAllowed(newfolder) || isAllowed(addfile))) return [];
  return [
    ...(isAllowed(newfolder) && reachesServer() ? (['newfolder'] as const) : []),
    ...(isAllowed(addfile) ? (['takephoto', 'image', 'video'] as const) : []),
    'all',
  ];
};
