import { useEffect, useState } from 'react';
import { Image } from 'react-native';
import { mediaAddress } from '#/platform/media/mediaAddress';
import type { PickedFile } from '#/platform/media/picker';
import type { Size } from '#/platform/media/picture';
import { folders } from '#/platform/storage/files';
import { download } from '#/platform/transfer';

interface OwnPhoto extends Size {
  path: string;
  /** Address that can be shown in an image view. */
  uri: string;
}

/** Browsers return photos without a path, so store a copy as a file. */
const pathOnDevice = async ({ path, url, name }: PickedFile): Promise<string> => {
  if (path) return path;
  const own = `${folders.temp}/${Date.now()}-${name}`;
  await download({ url, path: own }).done;
  return own;
};

const sizeOf = (uri: string) =>
  new Promise<Size>((resolve, reject) => {
    Image.getSize(uri, (width, height) => resolve({ width, height }), reject);
  });

const open = async (file: PickedFile): Promise<OwnPhoto> => {
  const path = await pathOnDevice(file);
  const uri = await mediaAddress(path);
  return { path, uri, ...(await sizeOf(uri)) };
};

/** A photo with its size in pixels, or the error if it cannot be read. */
export function useOwnPhoto(file: PickedFile): { photo?: OwnPhoto; error?: unknown } {
  const [state, setState] = useState<{ photo?: OwnPhoto; error?: unknown }>({});
  useEffect(() => {
    let shown = true;
    open(file).then(
      (photo) => shown && setState({ photo }),
      (error: unknown) => shown && setState({ error }),
    );
    return () => {
      shown = false;
    };
  }, [file]);
  return state;
}
