import { useCallback, useEffect, useRef, useState } from 'react';
import { t } from '#/core/i18n';
import { logError } from '#/core/log';
import { type Navigator, storage } from '#/core/session';
import type { AlbumPickedFile, AlbumResult } from '#/media/albumPage';
import { publishNamed } from '#/platform/events';
import { Toast } from '#/widgets/overlay/Toast';
import { PickingBar } from './PickingBar';
import type { AlbumPhoto } from './photos';
import { handOut, type PhotoSource } from './source';
import { galleryTexts } from './texts';

export interface AlbumParams {
  title?: string;
  /** Under this name the page publishes what was chosen. */
  dataKey?: string;
  maxCount?: number;
  mode?: 'GRID' | 'SECTION';
  /** Looks after the album instead of choosing from it. */
  isManager?: boolean;
  isEdit?: boolean;
  /** A camera that gave way to the album passes on who waits for its photos. */
  callback?: (path: string) => void;
  cancelCallback?: () => void;
}

interface Props {
  navigation: Navigator;
  route: { key: string; params?: AlbumParams };
}

const MANY = 9;

/** Opens photos full screen, the first one or the given one; `drawsOn` offers to draw and write on them. */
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

/** Chooses photos of an album and hands them to whoever opened it, who also hears that nothing was chosen. */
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
      // One after the other: a phone has no memory for several large photos.
      for (const photo of chosen) files.push(await handOut(source, photo, useOrigin));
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
