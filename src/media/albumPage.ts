import type { PageName } from '#/core/pages';
import { storage } from '#/core/session';
import { namedTopic, subscribe } from '#/platform/events';

/** A photo that the user has chosen in an album page; its file is the form's own. */
export interface AlbumPickedFile {
  key: string;
  path: string;
  name: string;
  extension: string;
  length: number;
  md5: string;
  /** Bytes before it was made smaller. */
  originLength?: number;
}

/** What an album page publishes under the name that it was given, once, when it closes. */
export interface AlbumResult {
  data: AlbumPickedFile[];
  bSuccess: boolean;
  source: 'gallery' | 'appGallery';
}

let lastQuestion = 0;

/** Lets the user choose photos in one of the client's album pages; none when he leaves it. */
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
