import type { PageName } from '#/core/pages';
import { storage } from '#/core/session';
import { namedTopic, subscribe } from '#/platform/events';

/** A photo that the user has chosen on an album page. The file is a copy that belongs to the form. */
export interface AlbumPickedFile {
  key: string;
  path: string;
  name: string;
  extension: string;
  length: number;
  md5: string;
  /** Size in bytes before the photo was reduced. */
  originLength?: number;
}

/** Published once by an album page when it closes, under the topic that it was given. */
export interface AlbumResult {
  data: AlbumPickedFile[];
  bSuccess: boolean;
  source: 'gallery' | 'appGallery';
}

let lastQuestion = 0;

/** Lets the user choose photos on one of the client's album pages. Returns an empty list if the user leaves it. */
export const pickInAlbum = (page: PageName, maxCount: number): Promise<AlbumPickedFile[]> =>
  new Promise((resolve) => {
    if (!Object.hasOwn(storage.screens, page)) return resolve([]);
    lastQuestion += 1;
    const dataKey = `albumPick_${lastQuestion}`;
    const stop = subscribe(namedTopic(dataKey), ({ data }: AlbumResult) => {
      stop();
      resolve(data);
    });
    storage.pushNext(null, page, { dataKey, maxCount, isManager: false, isEdit: false });
  });
