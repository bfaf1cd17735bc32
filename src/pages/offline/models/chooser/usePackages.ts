import { useEffect, useState } from 'react';
import type { DocType } from '#/core/constants';
import { type Id, sameId } from '#/core/ids';
import { type FileTaskItem, isFinished, isRunning, isWaiting } from '#/offline/documentTransfers';
import { managerOf, type Packages, packageQueue, problemOf, type StoredFile } from '#/offline/models';
import { on, ownTopic } from '#/platform/events';
import { useRecords } from '#/widgets/lists/useRecords';

/** After a package has left the device. */
export const packagesChanged = ownTopic('packagesChanged');

const topics = ['transUpdate', packagesChanged] as const;

/** The packages on the device; nothing until they are read. */
export function usePackages(docType: DocType): Packages | undefined {
  const { records } = useRecords({
    load: async () => [await managerOf(docType).packages()],
    query: docType,
    reloadOn: topics,
    keyOf: () => 'packages',
  });
  return records[0];
}

interface PackageTransfer {
  /** Of 100; nothing while the package rests. It is there only once it is unpacked. */
  progress?: number;
  /** Why it did not come. */
  problem?: string;
}

const resting: PackageTransfer = {};

const stateOf = (item?: FileTaskItem): PackageTransfer => {
  if (!item || isFinished(item)) return resting;
  if (!isRunning(item) && !isWaiting(item)) return { problem: item.error && problemOf(item) };
  const progress = item.size ? Math.min(99, Math.floor((100 * item.progress) / item.size)) : 0;
  return { progress };
};

/** How far the package of a file is on its way to the device. */
export function useTransfer({ fileId }: StoredFile, versionId: Id): PackageTransfer {
  const [state, setState] = useState(resting);
  useEffect(() => {
    const queue = packageQueue();
    const show = () => setState(stateOf(queue.findTaskByFileId(fileId, 'download', versionId)));
    show();
    const stopListening = [
      on('transUpdate', show),
      on('transProcessView', (_key, _phase, _done, _total, item) => {
        if (sameId((item as FileTaskItem | undefined)?.fileId, fileId)) show();
      }),
    ];
    return () => {
      for (const stop of stopListening) stop();
    };
  }, [fileId, versionId]);
  return state;
}
