import { TransferFailed } from '../transferTypes';

export interface AlbumEntry {
  /** File name. By default the last part of the path or address. */
  name?: string;
  /** Title of a separate album. Browsers have no albums. */
  album?: string;
}

/** Returns a file name that the album accepts. If the address has no extension, the file is taken for a photo. */
export const albumName = (source: string, { name }: AlbumEntry): string => {
  const last = name || (source.split(/[?#]/)[0]?.split('/').at(-1) ?? '');
  const plain = last.replace(/[\\/:*?"<>|]/g, '_') || String(Date.now());
  return /\.\w+$/.test(plain) ? plain : `${plain}.jpg`;
};

/** Marks a failed download as `TransferFailed`, so that callers can tell it from an album that rejects the file. */
export const markFailedDownload = <T>(file: Promise<T>): Promise<T> =>
  file.catch((error: unknown) => {
    throw error instanceof TransferFailed ? error : new TransferFailed((error as Error).message, 0);
  });
