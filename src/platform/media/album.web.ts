import { t } from '#/core/i18n';
import { send } from '../http';
import { isSuccess } from '../internal/httpTypes';
import { type AlbumEntry, albumName, markFailedDownload } from '../internal/media/albumName';
import { readBlob } from '../internal/storage/privateFiles';

export type { AlbumEntry } from '../internal/media/albumName';

const contentOf = async (source: string): Promise<Blob> => {
  if (!/^(https?|blob|data):/.test(source)) return readBlob(source);
  const answer = await send({ url: source });
  if (!isSuccess(answer.status)) throw new Error(t('下载失败, statusCode: {{status}}', { status: answer.status }));
  return answer.blob();
};

/** Saves a photo or video, given by path or URL, as a download. */
export const saveToAlbum = async (source: string, entry: AlbumEntry = {}): Promise<void> => {
  const href = URL.createObjectURL(await markFailedDownload(contentOf(source)));
  Object.assign(document.createElement('a'), { href, download: albumName(source, entry) }).click();
  // The browser reads the file only after the click.
  setTimeout(() => URL.revokeObjectURL(href), 60_000);
};
