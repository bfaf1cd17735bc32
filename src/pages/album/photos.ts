import { formatUnixTimestampGallery } from '#/core/constants';

/** A photo in one of the albums. */
export interface AlbumPhoto {
  id: string;
  name: string;
  /** In milliseconds; 0 if unknown. */
  time: number;
  /** In bytes, if known without opening the file. */
  length?: number;
}

/** The title of a day, or photos side by side. */
export type AlbumRow<Photo> = { key: string } & (
  | { title: string; photos: Photo[] }
  | { title?: undefined; row: Photo[] }
);

const inRows = <Photo extends AlbumPhoto>(photos: Photo[], columns: number): AlbumRow<Photo>[] =>
  Array.from({ length: Math.ceil(photos.length / columns) }, (_, index) => {
    const row = photos.slice(index * columns, (index + 1) * columns);
    return { key: row[0]!.id, row };
  });

/** The rows of an album, grouped by the day on which the photos were taken, or without groups. */
export const albumRows = <Photo extends AlbumPhoto>(
  photos: readonly Photo[],
  columns: number,
  byDay: boolean,
): AlbumRow<Photo>[] => {
  if (!byDay) return inRows([...photos], columns);
  const days = new Map<string, Photo[]>();
  for (const photo of photos) {
    const { key } = formatUnixTimestampGallery(photo.time);
    days.set(key, [...(days.get(key) ?? []), photo]);
  }
  return [...days].flatMap(([title, taken]) => [{ key: title, title, photos: taken }, ...inRows(taken, columns)]);
};

const WIDEST_CELL = 100;

/** The number of columns. On a phone they fill the window. */
export const albumColumns = (width: number): number => {
  if (width < 320) return 3;
  return width < 480 ? 4 : Math.floor(width / WIDEST_CELL);
};
