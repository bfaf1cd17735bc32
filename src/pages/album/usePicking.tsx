import { useCallback, useEffect, useRef, useState } from 'react';
import { t } from '#/core/i18n';
import { logError } from '#/core/log';
import { type Navigator, storage } from '#/core/session';
import type { AlbumPickedFile, AlbumResult } from '#/media/albumPage';
import { publishNamed } from '#/platform/events';
import { Toast } from '#/widgets/overlay/Toast';
import { PickingBar } from './PickingBar';
import type { AlbumPhoto } from './photos';
import { copyPhoto, type PhotoSource } from './source';
import { galleryTexts } from './texts';

export interface AlbumParams {
  title?: string;
  /** The topic on which the page publishes the selected photos. */
  dataKey?: string;
  maxCount?: number;
  mode?: 'GRID' | 'SECTION';
  /** Opens the album to manage it instead of selecting photos. */
  isManager?: boolean;
  isEdit?: boolean;
  /** Callbacks of a camera page that was replaced by the album. */
  callback?: (path: string) => void;
  cancelCallback?: () => void;
}

interface Props {
  navigation: Navigator;
  route: { key: string; params?: AlbumParams };
}

const MANY = 9;

/** Shows photos full screen, starting with the first or the given one. With `drawsOn`, the user can draw on them. */
export const preview = <Photo extends AlbumPhoto>(
  { address, path }: PhotoSource<Photo>,
  photos: readonly Photo[],
  photo?: Photo,
  drawsOn = false,
): void =>
  storage.pushNext(null, 'QRNGalleryPreviewPage', {
    photos,
    index: photo ? photos.indexOf(photo) : 0,
    address,
    pathToDraw: drawsOn ? path : undefined,
  });

/** Selects photos and passes them to the page that opened the album. If none was selected, it is notified too. */
export function usePicking<Photo extends AlbumPhoto>(source: PhotoSource<Photo>, { navigation, route }: Props) {
  const { dataKey, callback, cancelCallback, maxCount = MANY } = route.params ?? {};
  const [chosen, setChosen] = useState<readonly Photo[]>([]);
  const [useOrigin, setUseOrigin] = useState(false);
  const isAnswered = useRef(false);
  const answer = useCallback(
    (data: AlbumPickedFile[]) => {
      if (isAnswered.current) return;
      isAnswered.current = true;
      if (dataKey) publishNamed(dataKey, { data, bSuccess: true, source: source.name } satisfies AlbumResult);
      else if (data.length === 0) cancelCallback?.();
      else for (const { path } of data) callback?.(path);
    },
    [dataKey, callback, cancelCallback, source],
  );
  useEffect(() => () => answer([]), [answer]);

  const toggle = (photo: Photo) => {
    const others = chosen.filter(({ id }) => id !== photo.id);
    if (others.length === chosen.length && chosen.length >= maxCount) {
      Toast.info(galleryTexts.GALLERY_TIP_MAX_COUNT(maxCount), 1.5);
    } else setChosen(others.length < chosen.length ? others : [...chosen, photo]);
  };

  const confirm = async () => {
    Toast.loading('', 0);
    try {
      const files: AlbumPickedFile[] = [];
      // Process one photo after the other, because several large photos don't fit into a phone's memory.
      for (const photo of chosen) files.push(await copyPhoto(source, photo, useOrigin));
      Toast.hide();
      answer(files);
      storage.goBack(navigation, route.key);
    } catch (error) {
      logError('photos of the album', error);
      Toast.fail(t('照片读取失败，请重试'));
    }
  };
  const bar = (
    <PickingBar
      {...{ source, chosen, maxCount, useOrigin }}
      onUseOrigin={() => setUseOrigin(!useOrigin)}
      onPreview={() => preview(source, chosen)}
      onOk={() => void confirm()}
    />
  );
  return { chosen, toggle, bar };
}
