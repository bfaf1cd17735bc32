import { useEffect, useReducer, useRef, useState } from 'react';
import { type MediaFile, sameFile } from './files/mediaFile';
import { MediaList, type MediaListSettings } from './MediaList';

const sameEntries = (a: readonly MediaFile[], b: readonly MediaFile[]) =>
  a.length === b.length &&
  a.every((file, index) => {
    const other = b[index];
    return file === other || (other && sameFile(file, other) && file.error === other.error);
  });

/** The list of a field. It follows `files` when the form passes other files than before. */
export function useMediaList(files: readonly MediaFile[] | null | undefined, settings: MediaListSettings): MediaList {
  const [, redraw] = useReducer((count: number) => count + 1, 0);
  const [list] = useState(() => Object.assign(new MediaList(settings, redraw), { files: files ?? [] }));
  const given = useRef(files ?? []);
  useEffect(() => {
    list.settings = settings;
  });
  useEffect(() => list.start(), [list]);
  useEffect(() => {
    // Many forms create a new array at each render. That alone must not undo what the user has added.
    if (!files || sameEntries(files, given.current)) return;
    given.current = files;
    if (!sameEntries(files, list.files)) list.show(files);
  }, [files, list]);
  return list;
}
