/*
 * Shows photos and videos from paths on the device, and lets the user delete, save or edit them.
 * An effect turns the records into items with a displayable address, and the viewer works on these
 * by index. Files without a path are left out, so each item also carries its position in the
 * opener's list, which is the number that `deleteImage` receives. Deletions and edits change the
 * page's own items and are reported to the opener through callbacks.
 */
import type { StackScreenProps } from '@react-navigation/stack';
import { useEffect, useState } from 'react';
import { fileExtension } from '#/core/fileTypes';
import { logError } from '#/core/log';
import { mediaAddress } from '#/platform/media/mediaAddress';
import { hash, stat } from '#/platform/storage/files';
import { FullPicture } from '#/widgets/media/FullPicture';
import { MediaViewer } from '#/widgets/media/MediaViewer';
import type { EditMode } from '#/widgets/media/PhotoEditor';
import { savePicture } from '#/widgets/media/savePicture';
import { DrawTools } from './DrawTools';
import { isVideo } from './files/mediaFile';
import { loadConfig } from './localPhotoSettings';
import { VideoPlayView } from './video/VideoPlayView';

interface FileRecord {
  path?: string;
  thumbnailPath?: string;
  thumbUrl?: string;
  name?: string;
  extension?: string;
  randomKey?: string;
}

interface Params {
  media: FileRecord[];
  index?: number;
  /** Shows a button to delete the file. */
  isEdit?: boolean;
  /** Shows buttons to draw and write on photos. */
  showEdit?: boolean;
  onUpdateFile?: (file: FileRecord) => void;
  /** Called with the index that the deleted file had in the list. */
  deleteImage?: (index: number) => void;
}

interface Item {
  file: FileRecord & { path: string };
  /** Index in the list of the page that opened this one, which also counts files without a path. */
  position: number;
  video: boolean;
  url?: string;
}

/**
 * Returns a list of one item or none, so that flattening the results drops files without a path
 * while the others keep their positions: of three files with no path on the second, positions 0
 * and 2 remain.
 */
const itemOf = async (file: FileRecord, position: number): Promise<Item[]> => {
  const { path, thumbnailPath, thumbUrl, extension, name } = file;
  if (!path) return [];
  const video = isVideo(extension || name);
  // A video is represented by its thumbnail, a photo by the file itself. A video without a
  // thumbnail gets no address.
  const picture = video ? (thumbnailPath ?? thumbUrl) : path;
  return [{ file: { ...file, path }, position, video, url: picture && (await mediaAddress(picture)) }];
};

/**
 * Describes an edited photo. Only `randomKey` is taken over from the former record; name, size,
 * digest and times are read from the new file, as the old values no longer fit. Both times are its
 * modification time.
 */
const recordOf = async (path: string, { randomKey }: FileRecord) => {
  const { name, size: length, mtime } = await stat(path);
  const digest = await hash(path);
  const url = await mediaAddress(path);
  const names = { name, fname: name, extension: fileExtension(name) };
  return { randomKey, path, thumbnailPath: path, url, length, digest, ctime: mtime, mtime, ...names };
};

/** Shows the user's own photos and videos full screen. */
export default function BigMediaViewPage({ navigation, route }: StackScreenProps<Record<string, Params>>) {
  const { media, isEdit, showEdit, deleteImage, onUpdateFile } = route.params;
  const [items, setItems] = useState<Item[]>([]);
  const [index, setIndex] = useState(0);
  const [paused, setPaused] = useState(false);
  // Saving stays unavailable until the settings have been loaded and allow it with exactly true.
  const [maySave, setMaySave] = useState(false);
  const first = route.params.index ?? 0;
  // Rebuilds the items from the opener's records, which discards deletions and edits made here, so
  // it may depend on nothing that changes while the page is used. If one file fails, none is shown
  // and the error is logged.
  useEffect(() => {
    loadConfig().then(({ AllowManualSave2Local }) => setMaySave(AllowManualSave2Local === true));
    Promise.all(media.map(itemOf)).then(
      (found) => {
        const all = found.flat();
        setItems(all);
        // Starts at the requested file or, if that was left out, at the next one: with positions 0
        // and 2, a request for 1 opens index 1. If none follows, the first is shown.
        setIndex(
          Math.max(
            0,
            all.findIndex(({ position }) => position >= first),
          ),
        );
      },
      (error) => logError('showing files', error),
    );
  }, [media, first]);

  const item = items[index];
  const show = (next: number) => {
    setIndex(next);
    setPaused(false);
  };
  const remove = (at: number) => {
    const deleted = items[at];
    if (!deleted) return;
    deleteImage?.(deleted.position);
    if (items.length === 1) return navigation.goBack();
    // Later files move up by one, on the assumption that the opener has removed the file from its
    // list, too: after deleting position 2 of 0, 2 and 3, the last one becomes 2.
    const moved = (other: Item) =>
      other.position > deleted.position ? { ...other, position: other.position - 1 } : other;
    // Goes to the file before the deleted one, or stays at 0.
    show(Math.max(0, at - 1));
    setItems(items.filter((other) => other !== deleted).map(moved));
  };
  const edit = async (mode: EditMode) => {
    if (!item) return;
    try {
      const { toEditPhotoV1 } = await import('#/widgets/media/editPhoto');
      const path = await toEditPhotoV1({ filePath: item.file.path, mode });
      // No path, or the same one, means that there is nothing to replace.
      if (!path || path === item.file.path) return;
      const file = await recordOf(path, item.file);
      // Finds the item by identity instead of the current index, so turning the page during the
      // edit cannot make the result replace another photo.
      setItems((all) => all.map((other) => (other === item ? { ...item, file, url: file.url } : other)));
      onUpdateFile?.(file);
    } catch (error) {
      logError('editing a photo', error);
    }
  };

  return (
    <MediaViewer
      count={items.length}
      index={index}
      onIndexChange={show}
      keyOf={(page) => items[page]?.file.path ?? ''}
      renderPage={(page, shown) => {
        const { file, video, url } = items[page] ?? {};
        // A player exists only for a video whose page is shown; its other pages have just the
        // thumbnail. An index without an item gives an empty picture.
        if (!file || !video || !shown) return <FullPicture url={url} />;
        return <VideoPlayView videoUrl={{ uri: file.path }} paused={paused} hideVideo={() => setPaused(true)} />;
      }}
      isVideo={(page) => Boolean(items[page]?.video)}
      onTap={() => item?.video && setPaused(!paused)}
      goBack={() => navigation.goBack()}
      onSave={maySave ? (page) => savePicture(items[page]?.file.path, { name: items[page]?.file.name }) : undefined}
      onDelete={isEdit ? remove : undefined}
    >
      {showEdit && item && !item.video && <DrawTools onEdit={edit} />}
    </MediaViewer>
  );
}
