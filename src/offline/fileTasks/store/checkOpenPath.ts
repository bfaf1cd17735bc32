import { folders } from '#/platform/files';
import { rootPath } from '../../fileStore';

/** iOS moves the app's folder with every update. */
const withinApp = (path: string) => path.replace(/^.*\/Application\/[^/]+/, '');

const open = [rootPath, folders.external, '/sdcard', folders.temp, folders.caches].map(withinApp);

/**
 * The path of a file that a web page names. Pages may name what lies in the offline store, among the user's documents,
 * or was just picked or taken; the client's own files, such as its databases, are not theirs.
 */
export const checkOpenPath = (address: string): string => {
  const path = address.startsWith('file://') ? decodeURIComponent(address.slice('file://'.length)) : address;
  const isOpen = open.some((folder) => withinApp(path).startsWith(`${folder}/`)) && !path.split('/').includes('..');
  if (!isOpen) throw new Error(`文件路径无效：${address}`);
  return path;
};
