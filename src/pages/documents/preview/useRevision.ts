import { useEffect, useState } from 'react';
import type { Id } from '#/core/ids';
import { logError } from '#/core/log';
import { storage } from '#/core/session';
import { fileTask } from '#/offline/documentTransfers';
import { getDocsFilesMeta } from '#/services/documents';

interface Place {
  containerId: Id;
  fileId: Id;
  versionIndex?: Id;
  baseUrl?: string;
}

/** The revision of a file. Without a given one, the newest revision is loaded. */
export function useRevision({ containerId, fileId, versionIndex, baseUrl }: Place): number | undefined {
  const [newest, setNewest] = useState<number>();
  useEffect(() => {
    if (versionIndex) return;
    let isShown = true;
    getDocsFilesMeta(storage.loadProject(), containerId, fileId, baseUrl).then(
      (file) => isShown && setNewest(file.versionIndex ?? 1),
      (error) => {
        logError('revision of a file', error);
        // Without a network, use the downloaded revision.
        if (isShown) setNewest(fileTask().findTaskByFileId(fileId, 'download', containerId)?.versionIndex ?? 1);
      },
    );
    return () => {
      isShown = false;
    };
  }, [containerId, fileId, versionIndex, baseUrl]);
  return versionIndex ? Number(versionIndex) : newest;
}
