import { useEffect, useState } from 'react';
import type { Id } from '#/core/ids';
import { logError } from '#/core/log';
import { ModelManagerBase } from '#/offline/models';
import { reachesServer } from '#/transport/network/connection';

/** Whether the file is missing from the latest version. Such a file gets no new records. */
export function useIsRemoved(fileId: Id | undefined, isModel: boolean): boolean {
  const [isRemoved, setRemoved] = useState(false);
  useEffect(() => {
    if (!fileId || !isModel || !reachesServer()) return;
    new ModelManagerBase()
      .isModelDelete(fileId)
      .then(setRemoved, (error) => logError('whether a model is there', error));
  }, [fileId, isModel]);
  return isRemoved;
}
