import { t } from '#/core/i18n';
import { folders, pathOf } from '#/platform/storage/files';
import { leftovers } from '#/platform/storage/oldFiles';
import { DirManager } from '../../DirManager';
import { userFolder } from '../../dataFolders';
import { storePathOf } from './LocalStaticServer';
import { documentFolder } from './OfflineFileStore';

const plain = (address: string) => address.replace(/^file:\/\//, '');

/** Files that the user has selected or taken for web pages, and files that these have downloaded. */
const allowedPaths = new Set<string>();

export const allowPath = (path: string): void => void allowedPaths.add(plain(path));

/** iOS moves the app's folder with every update, so only the path inside it is compared. */
const withinApp = (path: string) => path.replace(/^.*\/Application\/[^/]+/, '');

/**
 * Returns the path for an address with which a web page names a file of the device. Pages may use the files and
 * downloads of the current user, the user's documents, which begin with "/{Documents}/", and files that the user has
 * selected for them. These stay open after a restart, because only a page that was given a file knows its name.
 */
export const openPath = (address: unknown): string => {
  const text = String(address ?? '');
  const named = storePathOf(text) ?? text;
  if (allowedPaths.has(plain(named))) return plain(named);
  const path = pathOf(named.replace(/^\/\{Documents\}\//, `${folders.external}/`));
  const open = [userFolder(), new DirManager().getDownloadPath(), documentFolder, ...leftovers].map(withinApp);
  const isOpen = open.some((folder) => withinApp(path).startsWith(`${folder}/`));
  if (!isOpen) throw new Error(t('文件路径无效'));
  return path;
};

/** Checks an address that the client reads for a web page. An address of the device's own server stands for a file. */
export const checkAddress = (address: string): void => {
  if (storePathOf(address)) openPath(address);
};
