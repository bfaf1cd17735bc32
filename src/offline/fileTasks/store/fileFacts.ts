import { exists, hash, readDir, stat } from '#/platform/storage/files';

export interface FileFacts {
  /** Bytes. */
  length: number;
  /** MD5 of the content. */
  digest: string;
  /** Systems tell no time of creation, so that of the last change. */
  ctime: number;
  mtime: number;
  fname: string;
  extension: string;
}

/** The text after the last dot, in lower case. */
export const extensionOf = (name: string): string => /\.([^.]*)$/.exec(name)?.[1]?.toLowerCase() ?? '';

/** Measures a file; a digest that is known need not be worked out again. */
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

/** The files in a folder and all folders below it. */
export const countFiles = async (folder: string): Promise<number> => {
  const counts = (await readDir(folder)).map((entry) => (entry.isDirectory ? countFiles(entry.path) : 1));
  return (await Promise.all(counts)).reduce((total, count) => total + count, 0);
};
