import { useEffect, useState } from 'react';
import type { DocType } from '#/core/constants';
import { type Id, sameId } from '#/core/ids';
import { type FileTaskItem, isFinished, isRunning, isWaiting } from '#/offline/documentTransfers';
import { managerOf, type Packages, packageQueue, problemOf, type StoredFile } from '#/offline/models';
import { on, ownTopic } from '#/platform/events';
import { useRecords } from '#/widgets/lists/useRecords';

/** Published after a package has been removed from the device. */
export const packagesChanged = ownTopic('packagesChanged');

const topics = ['transUpdate', packagesChanged] as const;

/** The packages on the device. Undefined until they have been read. */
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
  /** In percent, but below 100 until the package is unpacked. Undefined if no download is running. */
  progress?: number;
  /** Why the download failed. */
  problem?: string;
}

const resting: PackageTransfer = {};

const stateOf = (item?: FileTaskItem): PackageTransfer => {
  if (!item || isFinished(item)) return resting;
  if (!isRunning(item) && !isWaiting(item)) return { problem: item.error && problemOf(item) };
  const progress = item.size ? Math.min(99, Math.floor((100 * item.progress) / item.size)) : 0;
  return { progress };
};

/** The progress with which a file's package is downloaded. */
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
