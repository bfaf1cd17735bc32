import { useEffect, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { t } from '#/core/i18n';
import { logError } from '#/core/log';
import { color, font } from '#/core/tokens';
import { platformName } from '#/platform/client';
import type { Camera, Photo } from '#/platform/media/CameraView';
import { readCodePicture } from '#/platform/media/codePicture';
import { pickFiles } from '#/platform/media/picker';
import { Unavailable } from '#/platform/unavailable';
import { lockLandscape } from '#/platform/window/orientation';
import { AppText } from '#/widgets/AppText';
import { Toast } from '#/widgets/overlay/Toast';
import { BarButton } from '../frame/BarButton';
import { CameraFrame } from '../frame/CameraFrame';
import { TorchButton } from '../frame/useSwitches';
import type { Reading } from './reading';
import { ScanWindow } from './ScanWindow';

const PHOTO_SIDE = 800;

interface Props {
  title: string;
  /** Also takes a picture of the code. */
  needsPicture: boolean;
  hasTorch?: boolean;
  /** Called once, with the first code that is read. */
  onRead: (reading: Reading) => void;
  onBack: () => void;
}

const readingOf = (data: string, photo?: Photo): Reading => ({
  data,
  type: 'qr',
  ...(photo && { pictureInfo: { uri: photo.path, width: photo.width, height: photo.height } }),
});

/** Reads a QR code with the camera. Browsers may have no camera, so they can also read it from a picture. */
export function Scanner({ title, needsPicture, hasTorch = false, onRead, onBack }: Props) {
  const camera = useRef<Camera>(null);
  const [torch, setTorch] = useState(false);
  /** True while a code is being photographed, and after it was passed on. */
  const isTaken = useRef(false);
  // Devices with a built-in scanner are held sideways.
  useEffect(() => ((globalThis as { qrnHardware?: unknown }).qrnHardware ? lockLandscape() : undefined), []);

  const onCode = async (text: string) => {
    if (isTaken.current) return;
    isTaken.current = true;
    try {
      const photo = needsPicture ? await camera.current?.takePhoto(PHOTO_SIDE) : undefined;
      if (needsPicture && !photo) throw new Error('The camera has closed.');
      onRead(readingOf(text, photo));
    } catch (error) {
      logError('photo of a code', error);
      Toast.fail(t('扫码失败， 未能成功拍摄到二维码图片'));
      camera.current?.resume();
      isTaken.current = false;
    }
  };
  const pickPicture = async () => {
    try {
      const [file] = await pickFiles('image', 1);
      if (!file || isTaken.current) return;
      const found = await readCodePicture(file, PHOTO_SIDE);
      if (!found) return Toast.info(t('未识别到二维码，请换一张图片'));
      if (isTaken.current) return;
      isTaken.current = true;
      onRead(readingOf(found.text, needsPicture ? found.photo : undefined));
    } catch (error) {
      logError('picture of a code', error);
      Toast.fail(error instanceof Unavailable ? t(error.message) : t('获取文件失败'));
    }
  };

  return (
    <CameraFrame
      camera={camera}
      side="back"
      torch={torch}
      takes="photos"
      onReady={() => undefined}
      onCode={(text) => void onCode(text)}
      overlay={() => <ScanWindow />}
      topBar={
        <>
          <BarButton label={t('返回')} onPress={onBack} />
          <AppText role="heading" aria-level={1} numberOfLines={1} style={{ color: color.white, fontSize: font.title }}>
            {title}
          </AppText>
          {hasTorch ? <TorchButton isOn={torch} onPress={() => setTorch(!torch)} /> : <View style={styles.noButton} />}
        </>
      }
      bottomBar={
        <>
          <View style={styles.noButton} />
          {
            // Only in browsers: a phone scans the code with its camera.
            platformName === 'web' && <BarButton label={t('选择图片')} onPress={() => void pickPicture()} />
          }
          <View style={styles.noButton} />
        </>
      }
    />
  );
}

// As wide as a button, to keep the content between them centred.
const styles = StyleSheet.create({ noButton: { width: 64 } });
