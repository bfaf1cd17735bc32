import { TransferFailed } from '../transferTypes';

export interface AlbumEntry {
  /** File name; without it the one in the path or address. */
  name?: string;
  /** Title of an album of its own; browsers have none. */
  album?: string;
}

/** A file name that the album takes; an address may end without one, and then it is a photo's. */
export const albumName = (source: string, { name }: AlbumEntry): string => {
  const last = name || (source.split(/[?#]/)[0]?.split('/').at(-1) ?? '');
  const plain = last.replace(/[\\/:*?"<>|]/g, '_') || String(Date.now());
  return /\.\w+$/.test(plain) ? plain : `${plain}.jpg`;
};

/** However a file fails to arrive, it is told from an album that does not take it. */
export const arrival = <T>(file: Promise<T>): Promise<T> =>
  file.catch((error: unknown) => {
    throw error instanceof TransferFailed ? error : new TransferFailed((error as Error).message, 0);
  });
