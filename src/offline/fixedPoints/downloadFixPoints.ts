import type { Id } from '#/core/ids';
import { logError } from '#/core/log';
import { storage } from '#/core/session';
import { md5 } from '#/platform/crypto';
import { exists, folders, unlink } from '#/platform/storage/files';
import { download } from '#/platform/transfer';
import {
  type FixPointDetail,
  type FixPointTask,
  getFixPointInspectionDetail,
  getFixPointInspectionList,
} from '#/services/fixedPoints/api';
import { getBimFileUrl } from '#/transport/uploads';
import { serverRequests } from '../projectQueues/serverRequests';
import { FixPointOfflineStore } from './FixPointOfflineStore';

type Ask = ReturnType<typeof serverRequests>['ask'];

/**
 * Late tasks that were submitted are done. A reply without a list is an error, because it must not remove the tasks
 * from the device.
 */
async function openTasks(projectId: Id, ask: Ask): Promise<FixPointTask[]> {
  const load = async (state: string) =>
    (await ask((options) => getFixPointInspectionList({ projectId, state: [state] }, options))).data;
  const [open, late] = await Promise.all([load('0'), load('2')]);
  return [...open, ...late.filter((task) => !task.committed)];
}

/** Downloads the photos of an unfinished record. A photo that cannot be loaded is missing offline. */
async function downloadPhotos(store: FixPointOfflineStore, { id, files = [] }: FixPointDetail): Promise<void> {
  const photos: { objectId: string; path: string }[] = [];
  for (const { objectId } of files) {
    const url = objectId && (await getBimFileUrl(objectId));
    if (!url) continue;
    const path = `${folders.temp}/fixedPoints/${md5(objectId)}`;
    try {
      await download({ url, path }).done;
      photos.push({ objectId, path });
    } catch (error) {
      logError('photo of a visit', error);
    }
  }
  if (photos.length) await store.savePhotos(id, photos);
  for (const { path } of photos) if (await exists(path)) await unlink(path);
}

/** Downloads the open tasks of the project. For unchanged tasks, only the list entry is updated. */
export async function downloadList(projectId: Id = storage.loadProject()): Promise<void> {
  const { ask } = serverRequests();
  const store = await FixPointOfflineStore.open(projectId);
  const start = Date.now();
  const tasks = await openTasks(projectId, ask);
  const downloaded: Parameters<typeof store.replace>[0][number][] = [];
  for (const task of tasks) {
    let detail: FixPointDetail | undefined;
    try {
      if (!store.isCurrent(task)) {
        const inspectionId = task.id;
        detail = (await ask((options) => getFixPointInspectionDetail({ projectId, inspectionId }, options))).data;
        await downloadPhotos(store, detail);
      }
    } catch (error) {
      logError('a visit for work without a network', error);
    }
    downloaded.push({ task, detail });
  }
  await store.replace(downloaded, start);
}
