import { useEffect, useState } from 'react';
import { t } from '#/core/i18n';
import { logError } from '#/core/log';
import { type Navigator, storage } from '#/core/session';
import { DrawTools } from '#/media/DrawTools';
import { keepInAlbum } from '#/media/ownAlbum';
import { FullPicture } from '#/widgets/media/FullPicture';
import { MediaViewer } from '#/widgets/media/MediaViewer';
import type { EditMode } from '#/widgets/media/PhotoEditor';
import { Toast } from '#/widgets/overlay/Toast';
import type { AlbumPhoto } from './photos';

interface Params {
  photos: readonly AlbumPhoto[];
  index: number;
  address(photo: AlbumPhoto): Promise<string>;
  /** Returns the path of the photo's file. Without this function, the user can't draw on photos. */
  pathToDraw?(photo: AlbumPhoto): Promise<string>;
}

function Photo({ photo, address }: { photo?: AlbumPhoto } & Pick<Params, 'address'>) {
  const [url, setUrl] = useState<string>();
  useEffect(() => {
    if (photo) address(photo).then(setUrl, (error) => logError('a photo of the album', error));
  }, [photo, address]);
  return url ? <FullPicture url={url} /> : null;
}

/** Shows photos of an album full screen. A tap goes back. Drawing on a photo saves a new one. */
export default function QRNGalleryPreviewPage({
  navigation,
  route,
}: {
  navigation: Navigator;
  route: { params: Params };
}) {
  const { photos, address, pathToDraw } = route.params;
  const [index, setIndex] = useState(route.params.index);
  const goBack = () => storage.goBack(navigation);
  const draw = async (mode: EditMode) => {
    const photo = photos[index];
    if (!photo || !pathToDraw) return;
    try {
      const filePath = await pathToDraw(photo);
      const { toEditPhotoV1 } = await import('#/widgets/media/editPhoto');
      const path = await toEditPhotoV1({ filePath, mode });
      // The new photo is the first one in the album.
      if (path && path !== filePath && (await keepInAlbum([{ path, name: photo.name }]))) goBack();
    } catch (error) {
      logError('drawing on a photo of the album', error);
      Toast.fail(t('图片处理失败'));
    }
  };
  return (
    <MediaViewer
      count={photos.length}
      index={index}
      onIndexChange={setIndex}
      keyOf={(page) => String(photos[page]?.id)}
      renderPage={(page) => <Photo photo={photos[page]} address={address} />}
      onTap={goBack}
      goBack={goBack}
    >
      {pathToDraw && <DrawTools onEdit={(mode) => void draw(mode)} />}
    </MediaViewer>
  );
}
