import { useEffect, useState } from 'react';
import type { Id } from '#/core/ids';
import { logError } from '#/core/log';
import { storage } from '#/core/session';
import { fileTask } from '#/offline/documentTransfers';
import { getDocsFilesMeta } from '#/services/documents';

interface Place {
  /** The current project if missing. */
  projectId?: Id;
  containerId: Id;
  fileId: Id;
  versionIndex?: Id;
  baseUrl?: string;
}

/** The revision of a file. Without a given one, the newest revision is loaded. */
export function useRevision(place: Place): number | undefined {
  const { projectId = storage.loadProject(), containerId, fileId, versionIndex, baseUrl } = place;
  const [newest, setNewest] = useState<number>();
  useEffect(() => {
    if (versionIndex) return;
    let isShown = true;
    getDocsFilesMeta(projectId, containerId, fileId, baseUrl).then(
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
  }, [projectId, containerId, fileId, versionIndex, baseUrl]);
  return versionIndex ? Number(versionIndex) : newest;
}
