import { useEffect, useState } from 'react';
import type { Id } from '#/core/ids';
import { logError } from '#/core/log';
import { downloadedDocuments } from '#/offline/documentTransfers';

/** Whether any revision of a file is on this device. The list of transfers may no longer contain it. */
export function useIsDownloaded(fileId?: Id): boolean {
  const [isHere, setHere] = useState(false);
  useEffect(() => {
    if (!fileId) return;
    downloadedDocuments().then(
      (has) => setHere(has(fileId)),
      (error) => logError('looking for a download', error),
    );
  }, [fileId]);
  return isHere;
}
