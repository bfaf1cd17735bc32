import { useEffect, useState } from 'react';

/** What the kit needs from the server's file store; the client fills it in at start. */
export const storedFileSlots: {
  /** The address of an uploaded file by its object id. */
  fileUrl?: (objectId: string) => Promise<string | undefined>;
} = {};

const attempts = 4;

/** The address of an uploaded file. A fresh upload may not have one yet, so a failed look-up is repeated, ever later. */
export function useStoredFile(objectId: string | null | undefined): string | undefined {
  const [found, setFound] = useState<{ objectId: string; url: string }>();
  useEffect(() => {
    if (!objectId) return;
    let mounted = true;
    let timer: ReturnType<typeof setTimeout> | undefined;
    const ask = async (attempt: number) => {
      const url = await storedFileSlots.fileUrl?.(objectId).catch(() => undefined);
      if (!mounted) return;
      if (url) setFound({ objectId, url });
      else if (attempt < attempts) timer = setTimeout(() => ask(attempt + 1), 1000 * attempt + 10);
    };
    ask(1);
    return () => {
      mounted = false;
      clearTimeout(timer);
    };
  }, [objectId]);
  return found?.objectId === objectId ? found?.url : undefined;
}
