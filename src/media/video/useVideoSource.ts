import { useCallback, useEffect, useState } from 'react';
import { logError } from '#/core/log';
import { DirManager } from '#/offline/bimCache';
import { mediaAddress } from '#/platform/media/mediaAddress';
import { exists } from '#/platform/storage/files';
import { download } from '#/platform/transfer';

export interface VideoProps {
  videoUrl: { uri: string };
  /** A stored video is kept on the device under this id, so that it comes over the network only once. */
  objectId?: string;
}

const localCopy = async (uri: string, objectId: string): Promise<string> => {
  const path = new DirManager().getOriginVideoPathById(objectId);
  if (!(await exists(path))) await download({ url: uri, path }).done;
  return path;
};

/** What to play: nothing while a stored video is on its way, or that it cannot be had. */
export function useVideoSource({ videoUrl: { uri }, objectId }: VideoProps) {
  const [state, setState] = useState<{ source?: string; failed?: boolean }>({});
  const load = useCallback(() => {
    let current = true;
    setState({});
    // A video that is still on the device only needs no copy, and cannot be downloaded.
    const isRemote = uri.startsWith('http');
    const source = async () => mediaAddress(objectId && isRemote ? await localCopy(uri, objectId) : uri);
    source().then(
      (found) => current && setState({ source: found }),
      (error) => {
        logError('video', error);
        if (current) setState({ failed: true });
      },
    );
    return () => {
      current = false;
    };
  }, [uri, objectId]);
  useEffect(load, [load]);
  return { ...state, fail: () => setState({ failed: true }), retry: load };
}
