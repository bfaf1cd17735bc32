/*
 * Puts together the camera page: the frame with its bars, the watermark over the picture, and the
 * hooks behind them. `useCapture` takes photos and videos and hands them to the callbacks of
 * `useTaken`, which keeps them for the opening page. The `work` state of `useCapture` decides
 * which controls show and whether the page may be left. `useTaken` has to run first, because its
 * callbacks go into `useCapture`.
 */
import type { StackScreenProps } from '@react-navigation/stack';
import { useRef, useState } from 'react';
import { ActivityIndicator, StyleSheet, View } from 'react-native';
import { t } from '#/core/i18n';
import { storage } from '#/core/session';
import { color, font } from '#/core/tokens';
import type { Camera } from '#/platform/media/CameraView';
import { PhotoCompositor } from '#/platform/media/PhotoCompositor';
import { WaterMarkManager } from '#/services/photoWatermark';
import { AppText } from '#/widgets/AppText';
import { Toast } from '#/widgets/overlay/Toast';
import { useBackKey } from '#/widgets/tabs/useBackKey';
import { askToDiscard } from '../askToDiscard';
import { BarButton } from './frame/BarButton';
import { CameraFrame } from './frame/CameraFrame';
import { ShutterButton } from './frame/ShutterButton';
import { useSwitches } from './frame/useSwitches';
import { useDeviceTurn } from './mark/useQuarterTurn';
import { VisionWaterMarkView, type Watermark } from './mark/VisionWaterMarkView';
import { NextButton } from './NextButton';
import type { VisionCameraParams } from './params';
import { useCapture } from './useCapture';
import { useTaken } from './useTaken';

/**
 * Both tables need an entry for each mode, as the page indexes them with it and has no fallback.
 */
const taking = { ONLY_PHOTO: 'photos', ONLY_VIDEO: 'videos', BOTH: 'both' } as const;
const hints = { ONLY_PHOTO: '轻触拍照', ONLY_VIDEO: '按住录像', BOTH: '轻触拍照，按住录像' };

/** The camera with its watermark. Passes each photo or video to the page that opened it. */
export function VisionCameraView({ navigation, route }: StackScreenProps<Record<string, VisionCameraParams>>) {
  const { params } = route;
  const { cameraMode, callback, isSmall, watermarkSetting, watermarkData, maxSeconds = 60 } = params ?? {};
  // The requested mode counts only together with a callback. ONLY_PHOTO without one still becomes
  // BOTH.
  const mode = (callback && cameraMode) || 'BOTH';
  const camera = useRef<Camera>(null);
  const watermark = useRef<Watermark>(null);
  // Read once when the page opens, so the lines of the watermark stay the same for all photos of
  // this visit. If there are none, no watermark view is mounted and its ref stays null.
  const [contents] = useState(() => WaterMarkManager.watermarkContents(watermarkSetting));
  // The route's key names this very page as the one to leave.
  const close = () => storage.goBack(navigation, route.key);
  const taken = useTaken(params, mode === 'BOTH', close);
  const { onPhoto, onVideo } = taken;
  const turn = useDeviceTurn();
  const { work, onReady, takePhoto, record, stopRecording } = useCapture({
    ...{ camera, watermark, isSmall, turn, onPhoto, onVideo },
  });

  /** Returns true if the page must stay open for now. */
  const holdBack = () => {
    // A running capture is checked first, so the question about discarding can't appear while a
    // photo or video is still being made.
    if (work === 'busy' || work === 'recording') Toast.info(t('正在拍摄中，请稍后重试'));
    else if (taken.captures.length > 0) askToDiscard(close);
    else return false;
    // Also reached after the question was asked: the page stays for now, and the dialog calls
    // `close` if the user agrees.
    return true;
  };
  // The back key and the button "返回" share this check. The button calls `close` itself when
  // nothing holds the page back.
  useBackKey(navigation, holdBack);

  // Only an explicit false selects the front camera; a missing value means the back one.
  const { view, torchButton, turnButton } = useSwitches(
    work,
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
              watermarkData={watermarkData}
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
            <View style={[styles.side, styles.right]}>
              <NextButton {...{ navigation, params, taken, work, close }} onlyPhotos={mode === 'ONLY_PHOTO'} />
            </View>
          </>
        }
      />
      <PhotoCompositor />
    </>
  );
}

/**
 * Both sides start from the same width, which keeps the shutter in the middle even when one side
 * is empty. The busy circle has a radius of half its 80 points.
 */
const styles = StyleSheet.create({
  hint: { color: color.white, fontSize: font.body, textAlign: 'center' },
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
