/*
 * Carries out what the user does with listed documents: previewing a file, entering a folder, or
 * running a menu action on a selection. One dispatcher takes the store and page from the list
 * context and hands the files to the function for the chosen action. Rename, info, task and share
 * use the first file alone and never call `onDone`.
 */
import { storage } from '#/core/session';
import { DocEntry } from '#/preview';
import type { DocFile } from '#/services/documents';
import { doDelete, doFavorite } from '../actions/batch';
import { doRename } from '../actions/names';
import { createTask } from '../actions/task';
import { doDownload } from '../actions/transfers';
import type { ListContext } from '../place';
import { deletesForGood, type EntryAction, rightsIn } from '../rights';
import { ShareManager } from '../share/ShareManager';
import { chooseTarget } from './chooseTarget';

/**
 * The rights come from `rightsIn` for the page and place, not from the file's own `userPrivilege`.
 * A missing length is passed on as 0.
 */
const previewOptions = ({ page, place }: ListContext, file: DocFile) => {
  const { containerId, moduleCode, baseUrl } = place;
  const { fileId, name, length: size = 0, digest, versionIndex } = file;
  return {
    containerId,
    fileId,
    name,
    size,
    digest,
    versionIndex,
    userPrivilege: rightsIn(page, place),
    moduleCode,
    baseUrl,
  };
};

export const openFile = (context: ListContext, file: DocFile): void => {
  const options = { ...previewOptions(context, file), versionItem: context.place.versionItem };
  DocEntry.docFilePreview(context.navigation, options, undefined, '', file);
};

export const openFolder = ({ navigation, page, place }: ListContext, folder: DocFile, more: object = {}): void => {
  const { fileId, name: title, userPrivilege = {} } = folder;
  // Order matters: the folder's id and rights replace those of the current place, while the root
  // id and root rights are inherited. A folder without rights gets an empty set, not those of its
  // parent. `more` comes last, so it can override the rest.
  storage.pushNext(navigation, page, { ...place, fileId, title, userPrivilege, ...more });
};

/** Runs the action that the user has chosen from a menu. `onDone` is called when it has succeeded. */
export async function runAction(
  context: ListContext,
  action: EntryAction,
  files: readonly DocFile[],
  onDone: () => void = () => undefined,
): Promise<void> {
  const { page, place, title } = context;
  const { containerId, moduleCode } = place;
  const [first] = files;
  // An empty selection ends here without `onDone`, and the actions below can rely on `first`.
  if (!first) return;
  if (action === 'download') {
    // No result is tested here, unlike for delete and favorite: `onDone` runs unless the download
    // rejects, and a rejection goes to the caller.
    await doDownload(files, place, title);
    onDone();
  } else if (action === 'delete') (await doDelete(containerId, files, deletesForGood(page))) && onDone();
  else if (action === 'favorite') (await doFavorite(containerId, files)) && onDone();
  else if (action === 'rename') doRename(containerId, first);
  else if (action === 'info') openFile(context, first);
  else if (action === 'task') createTask(context.navigation, previewOptions(context, first));
  else if (action === 'share') {
    ShareManager.share({ containerId, moduleCode, fileId: first.fileId, fileData: first });
  } else chooseTarget(context, action, files, onDone);
}
