import { t } from '#/core/i18n';
export type Encoding = 'utf8' | 'base64';

export interface FileEntry {
  /** The full path, as the other file functions expect it. */
  path: string;
  name: string;
  /** Bytes, or 0 for a folder. */
  size: number;
  /** Last change in milliseconds since 1970. May be 0 for a folder. */
  mtime: number;
  isDirectory: boolean;
}

export interface Folders {
  /** Permanent, and not visible to the user. */
  library: string;
  /** Permanent. */
  documents: string;
  /** The system may empty these two at any time. */
  temp: string;
  caches: string;
  /** The folder that other systems call "/sdcard". */
  external: string;
}

export const missingFile = (path: string): Error => new Error(t('文件不存在：{{path}}', { path }));

/** URLs from the system are encoded. A plain path after "file://" may contain a single "%", which cannot be decoded. */
const decoded = (address: string): string =>
  /%(?![0-9a-f]{2})/i.test(address) ? address : decodeURIComponent(address);

/** Splits a path, which may begin with "file://", into names. Rejects "..", because paths can come from outside. */
export const namesOf = (path: string): string[] => {
  const names = (path.startsWith('file://') ? decoded(path.slice('file://'.length)) : path)
    .split('/')
    .filter((name) => name !== '' && name !== '.');
  if (names.includes('..')) throw new Error(t('文件路径无效：{{path}}', { path }));
  return names;
};

/** Converts a URL to a plain path. */
export const pathOf = (address: string): string => `/${namesOf(address).join('/')}`;
