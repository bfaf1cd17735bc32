import { exists, hash, readDir, stat } from '#/platform/storage/files';

export interface FileFacts {
  /** In bytes. */
  length: number;
  /** MD5 of the content. */
  digest: string;
  /** Systems do not report the time of creation, so this is the time of the last change. */
  ctime: number;
  mtime: number;
  fname: string;
  extension: string;
}

/** The text after the last dot, in lower case. */
export const extensionOf = (name: string): string => /\.([^.]*)$/.exec(name)?.[1]?.toLowerCase() ?? '';

/** Reads the size, time and digest of a file. A known digest is not calculated again. */
export const digestInfo = async (path: string, digest?: string | null): Promise<FileFacts> => {
  const { size, mtime, name } = await stat(path);
  return {
    length: size,
    digest: digest || (await hash(path)),
    ctime: mtime,
    mtime,
    fname: name,
    extension: extensionOf(name),
  };
};

export const hashInfo = async (path: string): Promise<string | null> => ((await exists(path)) ? hash(path) : null);

/** The number of files in a folder and in all folders below it. */
export const countFiles = async (folder: string): Promise<number> => {
  const counts = (await readDir(folder)).map((entry) => (entry.isDirectory ? countFiles(entry.path) : 1));
  return (await Promise.all(counts)).reduce((total, count) => total + count, 0);
};
