import { useEffect, useState } from 'react';
import { logError } from '#/core/log';
import { type Navigator, storage } from '#/core/session';
import { FullPicture } from '#/widgets/media/FullPicture';
import { MediaViewer } from '#/widgets/media/MediaViewer';
import type { AlbumPhoto } from './photos';

interface Params {
  photos: readonly AlbumPhoto[];
  index: number;
  address(photo: AlbumPhoto): Promise<string>;
}

function Photo({ photo, address }: { photo?: AlbumPhoto } & Pick<Params, 'address'>) {
  const [url, setUrl] = useState<string>();
  useEffect(() => {
    if (photo) address(photo).then(setUrl, (error) => logError('a photo of the album', error));
  }, [photo, address]);
  return url ? <FullPicture url={url} /> : null;
}

/** Photos of an album full screen; a tap leads back. */
export default function QRNGalleryPreviewPage({
  navigation,
  route,
}: {
  navigation: Navigator;
  route: { params: Params };
}) {
  const { photos, address } = route.params;
  const [index, setIndex] = useState(route.params.index);
  const goBack = () => storage.goBack(navigation);
  return (
    <MediaViewer
      count={photos.length}
      index={index}
      onIndexChange={setIndex}
      keyOf={(page) => String(photos[page]?.id)}
      renderPage={(page) => <Photo photo={photos[page]} address={address} />}
      onTap={goBack}
      goBack={goBack}
    />
  );
}
