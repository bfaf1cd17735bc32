import { t } from '#/core/i18n';
export type Encoding = 'utf8' | 'base64';

export interface FileEntry {
  /** Whole path, as the other file functions take it. */
  path: string;
  name: string;
  /** Bytes; 0 for a folder. */
  size: number;
  /** Last change, in milliseconds since 1970; 0 where a folder has none. */
  mtime: number;
  isDirectory: boolean;
}

export interface Folders {
  /** Kept, out of the user's sight. */
  library: string;
  /** Kept. */
  documents: string;
  /** The system may empty these two at any time. */
  temp: string;
  caches: string;
  /** The folder that other systems call "/sdcard". */
  external: string;
}

export const missingFile = (path: string): Error => new Error(t('文件不存在：{{path}}', { path }));

/** Addresses that the system hands out are encoded; a plain path with "file://" before it may hold a single "%". */
const decoded = (address: string): string =>
  /%(?![0-9a-f]{2})/i.test(address) ? address : decodeURIComponent(address);

/** Names along a path, which may begin with "file://". Ways out of a folder are refused, since names come from outside. */
export const namesOf = (path: string): string[] => {
  const names = (path.startsWith('file://') ? decoded(path.slice('file://'.length)) : path)
    .split('/')
    .filter((name) => name !== '' && name !== '.');
  if (names.includes('..')) throw new Error(t('文件路径无效：{{path}}', { path }));
  return names;
};

/** The plain path behind an address. */
export const pathOf = (address: string): string => `/${namesOf(address).join('/')}`;
