import { useEffect, useState } from 'react';
import { useReconnects } from './useReconnects';

/** Which form of a stored file is wanted: the picture, the frame that stands for a video, or what a player plays. */
export type StoredKind = 'picture' | 'videoFrame' | 'playable';

/** What the kit needs from the server's file store; the client fills it in at start. */
export const storedFileSlots: {
  /** The address of an uploaded file by its object id. */
  fileUrl?: (objectId: string, kind: StoredKind) => Promise<string | undefined>;
} = {};

/** How often a form of a file is asked for: the server needs a while to find a frame of a fresh video. */
export const attemptsFor: Record<StoredKind, number> = { picture: 4, videoFrame: 11, playable: 1 };

type Key = string | null | undefined | false;
type Look = () => Promise<string | undefined> | undefined;

interface LookUp {
  url?: string;
  /** There is no address to be had, unless the network comes back. */
  hasFailed: boolean;
}

/**
 * What `look` finds for a key. A fresh upload may not have an address yet, so a failed look-up is repeated, ever later,
 * and again once the network is back.
 */
function useLookUp(key: Key, look: Look, attempts: number): LookUp {
  const [found, setFound] = useState<{ key: string; url?: string }>();
  const reconnects = useReconnects();
  // biome-ignore lint/correctness/useExhaustiveDependencies: the key says what is looked for
  useEffect(() => {
    if (!key) return;
    let mounted = true;
    let timer: ReturnType<typeof setTimeout> | undefined;
    const ask = async (attempt: number) => {
      const url = await look()?.catch(() => undefined);
      if (!mounted) return;
      if (url) setFound({ key, url });
      else if (attempt < attempts) timer = setTimeout(() => ask(attempt + 1), 1000 * Math.min(attempt, 3) + 10);
      else setFound((before) => (before?.key === key && before.url ? before : { key }));
    };
    ask(1);
    return () => {
      mounted = false;
      clearTimeout(timer);
    };
  }, [key, attempts, reconnects]);
  const url = found && found.key === key ? found.url : undefined;
  return { url, hasFailed: found?.key === key && !url };
}

export const useAddress = (key: Key, look: Look, attempts: number): string | undefined =>
  useLookUp(key, look, attempts).url;

export const useStoredLookUp = (objectId: string | null | undefined, kind: StoredKind): LookUp =>
  useLookUp(
    objectId && `${kind} ${objectId}`,
    () => storedFileSlots.fileUrl?.(objectId ?? '', kind),
    attemptsFor[kind],
  );

/** The address of an uploaded file. */
export const useStoredFile = (objectId: string | null | undefined, kind: StoredKind = 'picture'): string | undefined =>
  useStoredLookUp(objectId, kind).url;
