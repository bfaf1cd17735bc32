import type { StackScreenProps } from '@react-navigation/stack';
import { useRef, useState } from 'react';
import { ActivityIndicator, StyleSheet, View } from 'react-native';
import { t } from '#/core/i18n';
import { logError } from '#/core/log';
import { storage } from '#/core/session';
import { color, font } from '#/core/tokens';
import type { Camera } from '#/platform/media/CameraView';
import { PhotoCompositor } from '#/platform/media/PhotoCompositor';
import { WaterMarkManager } from '#/services/photoWatermark';
import { AppText } from '#/widgets/AppText';
import { Toast } from '#/widgets/overlay/Toast';
import { useBackKey } from '#/widgets/tabs/useBackKey';
import { askToDiscard } from '../askToDiscard';
import { type Capture, keepCapture } from './captures';
import { BarButton } from './frame/BarButton';
import { CameraFrame } from './frame/CameraFrame';
import { ShutterButton } from './frame/ShutterButton';
import { useSwitches } from './frame/useSwitches';
import { useDeviceTurn } from './mark/useQuarterTurn';
import { VisionWaterMarkView, type Watermark } from './mark/VisionWaterMarkView';
import type { VisionCameraParams } from './params';
import { QRNAppGalleryEntryView } from './QRNAppGalleryEntryView';
import { saveInAlbum, saveVideo } from './saveInAlbum';
import { useAnswered } from './useAnswered';
import { useCapture } from './useCapture';

const taking = { ONLY_PHOTO: 'photos', ONLY_VIDEO: 'videos', BOTH: 'both' } as const;
const hints = { ONLY_PHOTO: '轻触拍照', ONLY_VIDEO: '按住录像', BOTH: '轻触拍照，按住录像' };

/** The camera with its watermark. Each photo or video goes to the page that opened it. */
export function VisionCameraView({ navigation, route }: StackScreenProps<Record<string, VisionCameraParams>>) {
  const { params } = route;
  const { cameraMode, callback, continuousShooting, room = 1, watermarkSetting, maxSeconds = 60 } = params ?? {};
  const mode = (callback && cameraMode) || 'BOTH';
  const camera = useRef<Camera>(null);
  const watermark = useRef<Watermark>(null);
  const [contents] = useState(() => WaterMarkManager.watermarkContents(watermarkSetting));
  const [captures, setCaptures] = useState<Capture[]>([]);
  const [lastPhoto, setLastPhoto] = useState<string>();
  const [taken, setTaken] = useState(0);

  const answered = useAnswered(params?.cancelCallback);
  const close = () => storage.goBack(navigation, route.key);
  const answer: NonNullable<typeof callback> = (...found) => {
    answered.current = true;
    callback?.(...found);
  };

  const keep = async (...found: Parameters<typeof keepCapture>) => {
    try {
      const capture = await keepCapture(...found);
      if (params?.needSave) await saveInAlbum(capture.path);
      setCaptures((others) => [...others, capture]);
    } catch (error) {
      logError('keeping a capture', error);
      Toast.fail(t('保存文件出错。'));
    }
  };
  const isSmall = params?.isSmall;
  const { work, onReady, takePhoto, record, stopRecording } = useCapture({
    camera,
    watermark,
    isSmall,
    turn: useDeviceTurn(),
    async onPhoto(path) {
      if (mode === 'BOTH') return keep(path, 'img');
      setLastPhoto(path);
      answer(path);
      setTaken(taken + 1);
      if (!continuousShooting && taken + 1 >= room) close();
    },
    async onVideo(path, thumbnailPath) {
      if (mode === 'BOTH') return keep(path, 'video', thumbnailPath);
      void saveVideo(path, params?.needSave);
      if (thumbnailPath) answer(path, thumbnailPath);
      else answer(path);
      close();
    },
  });

  /** True when the page must stay for now. */
  const holdBack = () => {
    if (work === 'busy' || work === 'recording') Toast.info(t('正在拍摄中，请稍后重试'));
    else if (captures.length > 0) askToDiscard(close);
    else return false;
    return true;
  };
  useBackKey(navigation, holdBack);

  const finish = () => {
    close();
    answer(captures);
  };
  const openAlbum = () => {
    const { hasGallery = false, hasAppGallery = false } = params;
    const album = { isAppGallery: hasAppGallery, hasGallery: hasAppGallery && hasGallery };
    const page = hasAppGallery ? 'QRNAppGalleryListPage' : 'QRNGalleryListPage';
    // The album answers in place of the camera.
    answered.current = Object.hasOwn(storage.screens, page);
    storage.replaceNext(navigation, page, { ...params, ...album, isManager: false, isEdit: false, mode: 'SECTION' });
  };
  const rightItem = () => {
    // Leaving now would lose the photo that still gets its watermark.
    const disabled = work === 'busy';
    if (mode === 'ONLY_PHOTO' && continuousShooting) {
      const { isAppGallery, fromAppGallery } = params;
      const entry = { navigation, isAppGallery, fromAppGallery, disabled };
      return <QRNAppGalleryEntryView currentUri={lastPhoto} {...entry} />;
    }
    // Each photo has been handed over already.
    if (mode === 'ONLY_PHOTO' && taken > 0) {
      return (
        <BarButton label={t('完成')} disabled={disabled} onPress={close}>
          <AppText style={styles.done}>{`${t('完成')}(${taken})`}</AppText>
        </BarButton>
      );
    }
    if (captures.length > 0) return <BarButton label={t('完成')} disabled={work !== 'idle'} onPress={finish} />;
    if (params?.hasAppGallery || params?.hasGallery) return <BarButton label={t('相册')} onPress={openAlbum} />;
    return null;
  };

  const { view, torchButton, turnButton } = useSwitches(
    work === 'idle',
    onReady,
    params?.isCameraBack === false ? 'front' : 'back',
  );
  return (
    <>
      <CameraFrame
        camera={camera}
        {...view}
        takes={taking[mode]}
        isSmall={isSmall}
        onReady={onReady}
        overlay={({ width, height }) =>
          contents.length > 0 && (
            <VisionWaterMarkView
              ref={watermark}
              maxWidth={width}
              maxHeight={height}
              watermarkContentList={contents}
              watermarkData={params?.watermarkData}
            />
          )
        }
        topBar={
          <>
            {torchButton}
            <AppText style={styles.hint}>{t(hints[mode])}</AppText>
            {turnButton}
          </>
        }
        bottomBar={
          <>
            <View style={styles.side}>
              <BarButton label={t('返回')} onPress={() => holdBack() || close()} />
            </View>
            {work === 'busy' ? (
              <View style={styles.busy}>
                <ActivityIndicator size="large" color={color.textSecond} accessibilityLabel={t('加载中')} />
              </View>
            ) : (
              <ShutterButton
                onlyPhotoMode={mode === 'ONLY_PHOTO'}
                onlyVideoMode={mode === 'ONLY_VIDEO'}
                duration={maxSeconds}
                locking={work === 'closed'}
                onPress={takePhoto}
                onLongPress={record}
                onPressOut={stopRecording}
              />
            )}
            <View style={[styles.side, styles.right]}>{rightItem()}</View>
          </>
        }
      />
      <PhotoCompositor />
    </>
  );
}

const styles = StyleSheet.create({
  hint: { color: color.white, fontSize: font.body, textAlign: 'center' },
  done: { color: color.white, fontSize: font.value, fontWeight: 'bold' },
  side: { flexBasis: 88, alignItems: 'flex-start', justifyContent: 'center' },
  right: { alignItems: 'flex-end' },
  busy: {
    width: 80,
    height: 80,
    margin: 4,
    borderRadius: 40,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: color.white,
  },
});
