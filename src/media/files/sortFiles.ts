import { getMimeType } from '#/core/fileTypes';
import { isVideo } from './mediaFile';

interface NamedFile {
  name?: string;
  extension?: string;
}

const isPhoto = ({ name, extension }: NamedFile) =>
  getMimeType(extension ? `.${extension}` : name).startsWith('image/') && !/dwg|dxf/i.test(extension ?? name ?? '');

/** Sorts the files of a record that has photos, videos and documents in one list. */
export function sortFiles<File extends NamedFile>(files: readonly File[] | null | undefined) {
  const sorted = { photos: [] as File[], videos: [] as File[], papers: [] as File[] };
  for (const file of files ?? []) {
    if (isVideo(file.extension) || isVideo(file.name)) sorted.videos.push(file);
    else if (isPhoto(file)) sorted.photos.push(file);
    else sorted.papers.push(file);
  }
  return sorted;
}
