import { t } from '#/core/i18n';
import { DirManager } from '#/offline/bimCache';
import { rootPath } from '#/offline/fileStore';
import { md5 } from '#/platform/crypto';
import { Refusal } from './action';

/** A folder of the store, which the local server shows to web pages. */
export const localFolder = (name: string): string => `${rootPath}/${name}`;

/** Each user has his own in each project, since one address may give each of them another file. */
const downloadFolder = () => new DirManager().getDownloadPath();

/** One folder for each address, so that files of equal names keep apart. A name from a page is only a name. */
export const downloadPath = (url: string, filename: string): string => {
  if (!filename || /[\\/]|^\.+$/.test(filename)) throw new Refusal(t('文件名无效'));
  return `${downloadFolder()}/${md5(url)}/${filename}`;
};
