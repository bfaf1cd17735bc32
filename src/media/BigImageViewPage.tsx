import type { StackScreenProps } from '@react-navigation/stack';
import { useState } from 'react';
import { EditionConfig } from '#/core/edition';
import { t } from '#/core/i18n';
import { logError } from '#/core/log';
import { mediaAddress } from '#/platform/media/mediaAddress';
import { FullPicture } from '#/widgets/media/FullPicture';
import { MediaViewer } from '#/widgets/media/MediaViewer';
import type { EditMode } from '#/widgets/media/PhotoEditor';
import { savePicture } from '#/widgets/media/savePicture';
import { Toast } from '#/widgets/overlay/Toast';
import { DrawTools } from './DrawTools';
import { storedFileUrl } from './files/storedFiles';

interface Picture {
  /** Address of the picture. Without it, the stored file `objectId` is shown. */
  photo?: string;
  objectId?: string;
  /** Path of a photo on this device. Only such photos can be drawn on. */
  path?: string;
}

interface Params {
  media: Picture[];
  index?: number;
  /** Shows a button to delete the picture. */
  isEdit?: boolean;
  /** Called with the index that the deleted picture had in the list. */
  deleteImage?: (index: number) => void;
  /** Called with the index of the photo that the user has drawn on, and its new path. */
  onDrawn?: (index: number, path: string) => void;
}

/** Shows pictures full screen. A tap goes back. */
export default function BigImageViewPage({ navigation, route }: StackScreenProps<Record<string, Params>>) {
  const { isEdit, deleteImage, onDrawn } = route.params;
  const [media, setMedia] = useState(route.params.media);
  const [index, setIndex] = useState(route.params.index ?? 0);
  const goBack = () => navigation.goBack();

  const save = async () => {
    if (EditionConfig.hasAppWatermark()) return Toast.info(t('开启水印保护模式后不支持保存'), 1.5);
    const { photo, objectId } = media[index] ?? {};
    // The address in a record may have expired.
    return savePicture((objectId && (await storedFileUrl(objectId, 'picture'))) || photo);
  };
  const remove = (position: number) => {
    deleteImage?.(position);
    if (media.length === 1) return goBack();
    setIndex(Math.max(0, position - 1));
    setMedia(media.filter((_, other) => other !== position));
  };
  const draw = async (mode: EditMode) => {
    const filePath = media[index]?.path ?? '';
    try {
      const { toEditPhotoV1 } = await import('#/widgets/media/editPhoto');
      const path = await toEditPhotoV1({ filePath, mode });
      if (!path || path === filePath) return;
      const drawn = { photo: await mediaAddress(path), path };
      setMedia((all) => all.map((one, place) => (place === index ? drawn : one)));
      onDrawn?.(index, path);
    } catch (error) {
      logError('drawing on a photo', error);
      Toast.fail(t('图片处理失败'));
    }
  };

  return (
    <MediaViewer
      count={media.length}
      index={index}
      onIndexChange={setIndex}
      keyOf={(page) => `${media[page]?.objectId ?? media[page]?.photo}`}
      renderPage={(page) => <FullPicture url={media[page]?.photo} objectId={media[page]?.objectId} />}
      onTap={goBack}
      goBack={goBack}
      onSave={save}
      onDelete={isEdit ? remove : undefined}
    >
      {!!media[index]?.path && <DrawTools onEdit={draw} />}
    </MediaViewer>
  );
}
