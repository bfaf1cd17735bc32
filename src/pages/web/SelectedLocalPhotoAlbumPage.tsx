import { useEffect, useRef, useState } from 'react';
import { type GivenFile, photoFromPage } from '#/bridge/fromPage';
import type { HostMethods } from '#/bridge/ThirdBrowser';
import { t } from '#/core/i18n';
import { logError } from '#/core/log';
import { storage } from '#/core/session';
import { Toast } from '#/widgets/overlay/Toast';
import ThirdPage, { type ThirdPageProps } from './ThirdPage';

interface Params {
  callback?: (photos: Awaited<ReturnType<typeof photoFromPage>>[], ok: boolean) => void;
}

const METHOD = 'saveLocalPhotoAlbumData';

/** The client's own photo album, from which the user chooses photos for a form. */
export default function SelectedLocalPhotoAlbumPage(props: ThirdPageProps<Params>) {
  const { navigation, route } = props;
  const callback = useRef(route?.params?.callback);
  const report = (...given: Parameters<NonNullable<Params['callback']>>) => {
    callback.current?.(...given);
    callback.current = undefined;
  };
  // The page that opened the album needs a reply even if the user leaves without a photo.
  const leave = useRef(() => report([], false));
  useEffect(() => () => leave.current(), []);
  const answer = async (photos: GivenFile[]) => {
    try {
      report(await Promise.all(photos.map(photoFromPage)), true);
      storage.goBack(navigation, route?.key);
    } catch (error) {
      logError('photos of the album', error);
      Toast.info(t('加载失败'));
    }
  };
  const [methods] = useState<HostMethods>({
    injectJS: [[METHOD, ['photos']]],
    onUserMessage: (name, data) => {
      if (name !== METHOD) return false;
      // Some albums send only the list.
      void answer((Array.isArray(data) ? data : (data.photos ?? [])) as GivenFile[]);
      return true;
    },
  });
  return <ThirdPage {...props} methods={methods} />;
}
