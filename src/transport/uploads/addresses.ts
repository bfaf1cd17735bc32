import { localIdsIn } from '../localIds';
import { query } from '../query';
import { requestSimple, requestSlots } from '../request';

type AddressCallback = (found: boolean, value: unknown) => void;

/** The server sends the URL in `data` or as plain text. An HTML page is the login of a public Wi-Fi. */
const addressIn = (body: string): string | undefined => {
  try {
    const value: unknown = JSON.parse(body);
    if (typeof value === 'string') return value || undefined;
    const data = value && typeof value === 'object' && 'data' in value ? value.data : undefined;
    return typeof data === 'string' && data ? data : undefined;
  } catch {
    return body.trimStart().startsWith('<') ? undefined : body.replaceAll('"', '') || undefined;
  }
};

const askServer = async (path: string): Promise<string | undefined> => {
  const answer = await requestSimple(path, { method: 'GET', credentials: 'include' });
  return answer && addressIn(await answer.text());
};

/** A file that is only on this device is loaded from there, even while its form is edited online. */
const askDevice = async (path: string): Promise<string | undefined> => {
  const copy = await requestSlots.requestSimple(path, { method: 'GET' });
  return copy ? addressIn(JSON.stringify(copy.data)) : undefined;
};

const attachmentPath = (objectId: string, tail: Record<string, string | boolean>) =>
  `/kelvo/attachment/attachment/url?${query({ objectId, ...tail })}`;

const ask = async (objectId: string, tail: Record<string, string | boolean>): Promise<[boolean, unknown]> => {
  const path = attachmentPath(objectId, tail);
  try {
    const address = localIdsIn(objectId).length ? await askDevice(path) : await askServer(path);
    return [Boolean(address), address];
  } catch (error) {
    console.log('获取url失败，', objectId, error instanceof Error ? error.message : error);
    return [false, error];
  }
};

/** Returns the URL of a file on this device, or nothing if it was neither downloaded nor waits to be uploaded. */
export const keptFileAddress = async (objectId: string): Promise<string | undefined> => {
  const address = await askDevice(attachmentPath(objectId, { thumbnail: false })).catch(() => undefined);
  return address && /^(file|blob):/.test(address) ? address : undefined;
};

type Tail = Parameters<typeof ask>[1];

/** Tries the requests in order until one returns a URL. The callback is called once, with the URL or the last error. */
const resolveAddress = async (
  objectId: string,
  tails: Tail[],
  callback?: AddressCallback,
): Promise<string | undefined> => {
  let result: [boolean, unknown] = [false, undefined];
  for (const tail of tails) {
    result = await ask(objectId, tail);
    if (result[0]) break;
  }
  callback?.(...result);
  return result[0] ? String(result[1]) : undefined;
};

const original = { thumbnail: true, thumbnailSize: 'origin' };

export const getBimFileUrl = (objectId: string, callback?: AddressCallback) =>
  resolveAddress(objectId, [original], callback);

/** Some types of files have no picture. Then the URL of the file itself is returned. */
export const getBimFileUrl2 = (objectId: string, callback?: AddressCallback) =>
  resolveAddress(objectId, [original, { thumbnail: false }], callback);

export const getBimFileUrlThumbnail = (objectId: string, callback?: AddressCallback, size?: string) =>
  resolveAddress(objectId, [{ thumbnail: true, ...(size ? { thumbnailSize: size } : {}) }], callback);

export const getBimFileUrlPreview = (objectId: string, callback?: AddressCallback) =>
  resolveAddress(objectId, [{ signedURLBehavior: 'BROWSER_PREVIEW' }], callback);

export const getBimFileImageUrl = (objectId: string) => resolveAddress(objectId, [{ thumbnail: false }]);

export const getBimFileImageUrlCallback = (objectId: string, callback: AddressCallback) =>
  resolveAddress(objectId, [{}], callback);

export const getVideoThumbnailUrl = (objectId: string, callback?: AddressCallback) =>
  resolveAddress(objectId, [{ thumbnail: true }], callback);
