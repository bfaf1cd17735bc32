import { useEffect, useState } from 'react';
import { useReconnects } from './useReconnects';

/** Which form of a stored file is wanted: the picture, the frame that stands for a video, or what a player plays. */
export type StoredKind = 'picture' | 'videoFrame' | 'playable';

/** What the kit needs from the server's file store; the client fills it in at start. */
export const storedFileSlots: {
  /** The address of an uploaded file by its object id. */
  fileUrl?: (objectId: string, kind: StoredKind) => Promise<string | undefined>;
} = {};

/** The address of an uploaded file. A fresh upload may not have one yet, so a failed look-up is repeated, ever later. */
export function useStoredFile(
  objectId: string | null | undefined,
  kind: StoredKind = 'picture',
  attempts = 4,
): string | undefined {
  const [found, setFound] = useState<{ objectId: string; url: string }>();
  const reconnects = useReconnects();
  // biome-ignore lint/correctness/useExhaustiveDependencies: asks again once the network is back
  useEffect(() => {
    if (!objectId) return;
    let mounted = true;
    let timer: ReturnType<typeof setTimeout> | undefined;
    const ask = async (attempt: number) => {
      const url = await storedFileSlots.fileUrl?.(objectId, kind).catch(() => undefined);
      if (!mounted) return;
      if (url) setFound({ objectId, url });
      else if (attempt < attempts) timer = setTimeout(() => ask(attempt + 1), 1000 * Math.min(attempt, 3) + 10);
    };
    ask(1);
    return () => {
      mounted = false;
      clearTimeout(timer);
    };
  }, [objectId, kind, attempts, reconnects]);
  return found?.objectId === objectId ? found?.url : undefined;
}
