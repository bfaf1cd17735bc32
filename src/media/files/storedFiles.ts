import { Image } from 'react-native';
import { platformName } from '#/platform/client';
import {
  getBimFileImageUrl,
  getBimFileUrl2,
  getBimFileUrlPreview,
  getBimFileUrlThumbnail,
  getVideoThumbnailUrl,
} from '#/transport/uploads/addresses';
import type { StoredKind } from '#/widgets/media/useStoredFile';

const lookUps: Record<StoredKind, (objectId: string) => Promise<string | undefined>> = {
  picture: (objectId) => getBimFileUrl2(objectId),
  videoFrame: (objectId) => getVideoThumbnailUrl(objectId),
  playable: (objectId) => getBimFileUrlPreview(objectId),
};

/** Signed addresses expire, so cache them only for a while. */
const KEPT = 10 * 60 * 1000;
const kept = new Map<string, { address: Promise<string | undefined>; until: number }>();

/** Calls with the same key share one request and its result. */
const shareRequest = (key: string, ask: () => Promise<string | undefined>): Promise<string | undefined> => {
  const known = kept.get(key);
  if (known && known.until > Date.now()) return known.address;
  const address = ask();
  kept.set(key, { address, until: Date.now() + KEPT });
  const forget = () => kept.delete(key);
  address.then((found) => found || forget(), forget);
  return address;
};

export const storedFileUrl = (objectId: string, kind: StoredKind): Promise<string | undefined> =>
  shareRequest(`${kind} ${objectId}`, () => lookUps[kind](objectId));

const LARGE = 1280;

/** Pictures above this size need too much memory for a tile. iOS reduces them itself. */
const isTooLarge = (address: string) =>
  platformName !== 'ios' &&
  new Promise<boolean>((answer) => {
    Image.getSize(
      address,
      (width, height) => answer(width > LARGE && height > LARGE),
      (error) => {
        console.log('获取图片大小错误：', error);
        answer(false);
      },
    );
  });

/** The address of a stored picture in the requested size, or smaller. */
export const thumbnailUrl = (objectId: string, size: string): Promise<string | undefined> =>
  shareRequest(`${size} ${objectId}`, async () => {
    const address = (await getBimFileUrlThumbnail(objectId, undefined, size)) ?? (await getBimFileImageUrl(objectId));
    if (!address || !(await isTooLarge(address))) return address;
    return (await getBimFileUrlThumbnail(objectId)) ?? address;
  });
