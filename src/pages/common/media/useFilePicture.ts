import { useEffect, useState } from 'react';
import type { Id } from '#/core/ids';
import { logError } from '#/core/log';
import { getThumbnailUrl } from '#/services/documents';

/** A file of a document store. */
interface Pictured {
  containerId?: Id;
  fileId?: Id;
  versionIndex?: number;
}

/** The address of a drawing's or model's small picture; empty until there is one. */
export function useFilePicture({ containerId, fileId, versionIndex }: Pictured): string {
  const [picture, setPicture] = useState('');
  useEffect(() => {
    let isShown = true;
    if (!containerId || !fileId) return;
    getThumbnailUrl(containerId, fileId, 'LARGE', versionIndex).then(
      (address) => isShown && setPicture(address),
      (error) => logError('thumbnail', error),
    );
    return () => {
      isShown = false;
    };
  }, [containerId, fileId, versionIndex]);
  return picture;
}
