/*
 * Shows a list of pictures in a viewer, starting at the given index, and lets the user save or, in
 * edit mode, delete them. The page keeps its own list and position; the opener learns of a
 * deletion through deleteImage alone.
 */
import type { StackScreenProps } from '@react-navigation/stack';
import { useState } from 'react';
import { EditionConfig } from '#/core/edition';
import { t } from '#/core/i18n';
import { FullPicture } from '#/widgets/media/FullPicture';
import { MediaViewer } from '#/widgets/media/MediaViewer';
import { savePicture } from '#/widgets/media/savePicture';
import { Toast } from '#/widgets/Toast';
import { storedFileUrl } from './storedFiles';

export interface Picture {
  /** Address of the picture; without it the stored one is shown. */
  photo?: string;
  objectId?: string;
}

interface Params {
  media: Picture[];
  index?: number;
  /** Offers deletion. */
  isEdit?: boolean;
  /** Gets the place that the deleted picture had in the list before. */
  deleteImage?: (index: number) => void;
}

/** Shows pictures full screen; a tap leads back. */
export default function BigImageViewPage({ navigation, route }: StackScreenProps<Record<string, Params>>) {
  const { isEdit, deleteImage } = route.params;
  // Starts as the opener's list. A deletion puts a filtered new array here and leaves the opener's
  // untouched.
  const [media, setMedia] = useState(route.params.media);
  const [index, setIndex] = useState(route.params.index ?? 0);
  const goBack = () => navigation.goBack();

  const save = async () => {
    if (EditionConfig.hasAppWatermark()) return Toast.info(t('开启水印保护模式后不支持保存'), 1.5);
    const { photo, objectId } = media[index] ?? {};
    // The address of a stored picture is asked for only now, and only when the entry has no photo
    // of its own.
    return savePicture(photo || (objectId && (await storedFileUrl(objectId, 'picture'))));
  };
  const remove = (position: number) => {
    deleteImage?.(position);
    // With the last picture gone there is nothing left to show, so the page closes.
    if (media.length === 1) return goBack();
    // Steps back by one: deleting 2 shows 1, while deleting 0 stays at 0, where the next picture
    // moves in.
    setIndex(Math.max(0, position - 1));
    setMedia(media.filter((_, other) => other !== position));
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
    />
  );
}
