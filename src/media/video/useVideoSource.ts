import { useCallback, useEffect, useState } from 'react';
import { logError } from '#/core/log';
import { DirManager } from '#/offline/DirManager';
import { mediaAddress } from '#/platform/media/mediaAddress';
import { exists } from '#/platform/storage/files';
import { download } from '#/platform/transfer';

export interface VideoProps {
  videoUrl: { uri: string };
  /** Id under which a stored video is cached on the device, so that it is downloaded only once. */
  objectId?: string;
}

const localCopy = async (uri: string, objectId: string): Promise<string> => {
  const path = new DirManager().getOriginVideoPathById(objectId);
  if (!(await exists(path))) await download({ url: uri, path }).done;
  return path;
};

/** The address to play. Undefined while a stored video is being downloaded, or if that has failed. */
export function useVideoSource({ videoUrl: { uri }, objectId }: VideoProps) {
  const [state, setState] = useState<{ source?: string; failed?: boolean }>({});
  const load = useCallback(() => {
    let current = true;
    setState({});
    // A video that exists only on this device needs no copy and cannot be downloaded.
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
