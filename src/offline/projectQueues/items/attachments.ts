import { logError } from '#/core/log';
import { getData } from '#/transport/rest';
import type { OfflineData } from '../../dataFolders';
import { OfflineFileDownloader } from '../../OfflineFileDownloader';
import type { serverRequests } from '../serverRequests';

/** A file, as the server's lists describe it. */
export interface Attachment {
  objectId?: string;
  extension?: string;
}

const addressPath = (objectId: string, tail: string) => `/kelvo/attachment/attachment/url?objectId=${objectId}&${tail}`;

/** The paths of the requests for the addresses of a file's thumbnail and of the file itself. */
export const previewPath = (objectId: string) => addressPath(objectId, 'thumbnail=true');
export const filePath = (objectId: string) => addressPath(objectId, 'thumbnail=false');

/** The path of the file whose address is the reply stored under `name`. */
export const pathBeside = (store: OfflineData, name: string, extension: string) =>
  store.makePath(name).replace(/json$/, extension);

/** Stores the path of a file on the device as the reply to requests for its address. */
export const saveAddress = (store: OfflineData, name: string, path: string): Promise<void> =>
  store.saveData(name, { data: { data: `file://${path}` } });

type Ask = ReturnType<typeof serverRequests>['ask'];

const hasPreview = (extension = '') => ['png', 'jpg', 'jpeg', 'mp4'].includes(extension.toLowerCase());

/**
 * Downloads a file and its thumbnail. With `isKept`, files that are here already are skipped. Resolves to the errors.
 */
export const fetchAttachment = async (
  { objectId, extension = 'data' }: Attachment,
  store: OfflineData,
  ask: Ask,
  isKept = false,
): Promise<unknown[]> => {
  if (!objectId) return [];
  const fetchTo = async (asked: string, name: string, ending: string) => {
    if (isKept && (await store.has(name))) return;
    const reply = await ask((options) => getData<{ data?: string }>(asked, {}, options));
    const address = reply.data?.data;
    if (!address) return;
    const path = pathBeside(store, name, ending);
    await OfflineFileDownloader.fetch(address, name, path);
    await saveAddress(store, name, path);
  };
  const steps = [fetchTo(addressPath(objectId, 'signedURLBehavior=BROWSER_PREVIEW'), filePath(objectId), extension)];
  if (hasPreview(extension)) steps.push(fetchTo(previewPath(objectId), previewPath(objectId), 'png'));
  const results = await Promise.allSettled(steps);
  return results.flatMap((result) => (result.status === 'rejected' ? [result.reason] : []));
};

/** The same for a to-do. Errors are only logged, because the rest of the to-do is still useful. */
export const downloadAttachment = async (file: Attachment, store: OfflineData, ask: Ask): Promise<void> => {
  for (const error of await fetchAttachment(file, store, ask)) logError(`附件 ${file.objectId}`, error);
};
