/*
 * Runs in two phases within one camera frame. Without a photo, the bars hold the switches and the
 * shutter. Once useCapture delivers a path, the photo covers the live picture, and the user picks
 * a place and then confirms or discards. Confirming compresses the photo, hands it to the callback
 * with the place and closes the page, while discarding returns to the first phase.
 */
import { useRef, useState } from 'react';
import { Image, Pressable, StyleSheet } from 'react-native';
import { t } from '#/core/i18n';
import { logError } from '#/core/log';
import { type Navigator, storage } from '#/core/session';
import { color, font, size } from '#/core/tokens';
import type { Camera } from '#/platform/media/CameraView';
import { mediaAddress } from '#/platform/media/mediaAddress';
import { PhotoCompositor } from '#/platform/media/PhotoCompositor';
import { compressImage } from '#/platform/media/picture';
import { AppText } from '#/widgets/AppText';
import { Toast } from '#/widgets/overlay/Toast';
import { useGoUp } from '#/widgets/tabs/useGoUp';
import { BarButton } from '../frame/BarButton';
import { CameraFrame } from '../frame/CameraFrame';
import { ShutterButton } from '../frame/ShutterButton';
import { useSwitches } from '../frame/useSwitches';
import { useDeviceTurn } from '../mark/useQuarterTurn';
import { useCapture } from '../useCapture';
import { useHasAnswered } from '../useHasAnswered';
import { PlacePanel } from './PlacePanel';
import { choosePlace, columnsOf, type PlaceChoice, type PlaceRow, placeRecord, placeText } from './places';

interface Props {
  navigation: Navigator;
  route: {
    key: string;
    params?: {
      positionDatas?: PlaceRow[];
      callback?: (photo: { path: string; position: PlaceRow }, ok: true) => void;
      /** Called if the user leaves without a photo, in whichever way. */
      cancelCallback?: () => void;
    };
  };
}

/**
 * The path goes to compression, while the url is only for showing the photo.
 */
interface Photo {
  path: string;
  url: string;
}

/** Takes one photo and asks where in the building it was taken. */
export default function SimpleCameraPage({ navigation, route }: Props) {
  const { positionDatas, callback, cancelCallback } = route.params ?? {};
  // Anything but an array counts as no places, so the code below can rely on a list.
  const places = Array.isArray(positionDatas) ? positionDatas : [];
  // Shared by CameraFrame, which attaches it to the camera view, and useCapture, which takes the
  // photo.
  const camera = useRef<Camera>(null);
  const [photo, setPhoto] = useState<Photo>();
  const [choice, setChoice] = useState<PlaceChoice>([]);
  const [isPanelOpen, setPanelOpen] = useState(false);
  const [isSending, setSending] = useState(false);

  const answered = useHasAnswered(cancelCallback);
  const { work, onReady, takePhoto } = useCapture({
    camera,
    watermark: useRef(null),
    turn: useDeviceTurn(),
    // The photo is set only when its address is known, so the overlay never appears without a
    // source for the image.
    onPhoto: async (path) => {
      setPhoto({ path, url: await mediaAddress(path) });
      setPanelOpen(true);
    },
    // The shutter below is in photo mode and has no long press, so no video is started here.
    onVideo: () => undefined,
  });

  // Turning the camera reports through the same onReady as the frame: false at the turn, true when
  // the other side is ready.
  const { view, torchButton, turnButton } = useSwitches(work, onReady);

  const close = () => storage.goBack(navigation, route.key);
  // The choice is cleared too, so that the next photo does not inherit the place. The panel needs
  // no reset, as it is drawn only with a photo and the next one opens it.
  const discard = () => {
    setPhoto(undefined);
    setChoice([]);
  };
  // While a photo is shown, going up drops the photo instead of leaving the page.
  useGoUp(photo && discard);
  const use = async ({ path }: Photo) => {
    // Disables both buttons, so that the photo is not sent twice or discarded on the way. Only a
    // failure enables them again, because success closes the page.
    setSending(true);
    try {
      // Compression may fail, so it comes before anything is reported. The photo and the choice
      // are kept, and the user can try again.
      const compressed = await compressImage(path);
      // Must be set before the page closes, or leaving would count as cancelling.
      answered.current = true;
      callback?.({ path: compressed, position: placeRecord(places, choice) }, true);
      close();
    } catch (error) {
      logError('photo with place', error);
      Toast.fail(t('拍照失败, 请重试'));
      setSending(false);
    }
  };

  // Derived from the choice at each render, so the columns cannot disagree with it.
  const columns = columnsOf(places, choice);
  return (
    <>
      <CameraFrame
        camera={camera}
        {...view}
        takes="photos"
        onReady={onReady}
        overlay={() =>
          photo && (
            <>
              <Image source={{ uri: photo.url }} style={StyleSheet.absoluteFill} resizeMode="contain" />
              <Pressable role="button" style={styles.place} onPress={() => setPanelOpen(!isPanelOpen)}>
                <AppText style={styles.label}>{t('指定照片位置：')}</AppText>
                <AppText numberOfLines={1} style={styles.text}>
                  {placeText(places, choice)}
                </AppText>
              </Pressable>
              {isPanelOpen && columns.length > 0 && (
                <PlacePanel
                  columns={columns}
                  choice={choice}
                  onChoose={(level, value) => setChoice(choosePlace(choice, level, value))}
                />
              )}
            </>
          )
        }
        topBar={
          !photo && (
            <>
              {torchButton}
              {turnButton}
            </>
          )
        }
        bottomBar={
          photo ? (
            <>
              <BarButton label={t('取消')} disabled={isSending} onPress={discard} />
              <BarButton label={t('使用照片')} disabled={isSending} onPress={() => void use(photo)} />
            </>
          ) : (
            <>
              <BarButton label={t('取消')} onPress={close} />
              <ShutterButton onlyPhotoMode locking={work !== 'idle'} onPress={takePhoto} />
              <BarButton label="" disabled onPress={() => undefined} />
            </>
          )
        }
      />
      <PhotoCompositor />
    </>
  );
}

/**
 * Only the place name may shrink, so a long one is cut while its label stays whole.
 */
const styles = StyleSheet.create({
  place: {
    position: 'absolute',
    top: 0,
    left: 0,
    right: 0,
    height: size.target,
    flexDirection: 'row',
    alignItems: 'center',
    paddingLeft: 10,
    borderLeftWidth: 3,
    borderColor: '#00BAF3',
    backgroundColor: 'rgba(0, 0, 0, 0.7)',
  },
  label: { color: color.white, fontSize: font.value, opacity: 0.75 },
  text: { flexShrink: 1, color: color.white, fontSize: font.value },
});
