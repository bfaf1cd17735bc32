import { t } from '#/core/i18n';
import { folders, pathOf } from '#/platform/storage/files';
import { leftovers } from '#/platform/storage/oldFiles';
import { DirManager } from '../../bimCache';
import { userFolder } from '../../fileStore';
import { storePathOf } from './LocalStaticServer';
import { documentFolder } from './OfflineFileStore';

const plain = (address: string) => address.replace(/^file:\/\//, '');

/** What the user has picked or taken for web pages, and what they have fetched. */
const given = new Set<string>();

export const rememberGiven = (path: string): void => void given.add(plain(path));

/** iOS moves the app's folder with every update. */
const withinApp = (path: string) => path.replace(/^.*\/Application\/[^/]+/, '');

/**
 * The path behind an address by which a web page names a file of the device. Pages reach what they were given: files and
 * downloads of the present user, his documents, which begin with "/{Documents}/", and what he has picked for them. That
 * stays open when the client begins anew, since whoever knows its name was given it.
 */
export const openPath = (address: unknown): string => {
  const text = String(address ?? '');
  const named = storePathOf(text) ?? text;
  if (given.has(plain(named))) return plain(named);
  const path = pathOf(named.replace(/^\/\{Documents\}\//, `${folders.external}/`));
  const open = [userFolder(), new DirManager().getDownloadPath(), documentFolder, ...leftovers].map(withinApp);
  const isOpen = open.some((folder) => withinApp(path).startsWith(`${folder}/`));
  if (!isOpen) throw new Error(t('文件路径无效'));
  return path;
};

/** An address that a web page wants read for it. That of the device's own server stands for a file. */
export const checkAddress = (address: string): void => {
  if (storePathOf(address)) openPath(address);
};
