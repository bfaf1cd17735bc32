import { useEffect, useState } from 'react';
import { useReconnects } from '../../platform/useReconnects';

/** The version of a stored file: the picture, the preview frame of a video, or the address for a player. */
export type StoredKind = 'picture' | 'videoFrame' | 'playable';

/** Functions from upper layers that the widgets need. They are set at the client's start. */
export const storedFileSlots: {
  /** Returns the address of an uploaded file. */
  fileUrl?: (objectId: string, kind: StoredKind) => Promise<string | undefined>;
} = {};

/** Number of attempts. The server needs a while to create the preview frame of a new video. */
export const attemptsFor: Record<StoredKind, number> = { picture: 4, videoFrame: 11, playable: 1 };

type Key = string | null | undefined | false;
type Look = () => Promise<string | undefined> | undefined;

interface LookUp {
  url?: string;
  /** All attempts have failed. The next one starts when the network is back. */
  hasFailed: boolean;
}

/**
 * The result of `look` for a key. A new upload may not have an address yet, so failed attempts are repeated with
 * growing delays, and again when the network is back.
 */
function useLookUp(key: Key, look: Look, attempts: number): LookUp {
  const [found, setFound] = useState<{ key: string; url?: string }>();
  const reconnects = useReconnects();
  // biome-ignore lint/correctness/useExhaustiveDependencies: the key identifies what `look` returns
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
