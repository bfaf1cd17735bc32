import type { StackScreenProps } from '@react-navigation/stack';
import { useEffect, useState } from 'react';
import { View } from 'react-native';
import { t } from '#/core/i18n';
import { logError } from '#/core/log';
import { type Navigator, type PageParams, storage } from '#/core/session';
import { color } from '#/core/tokens';
import { request } from '#/platform/device/permissions';
import { useNoSwipeBack } from '#/widgets/header/useNoSwipeBack';
import { Toast } from '#/widgets/overlay/Toast';
import { useHasAnswered } from '../useHasAnswered';
import { dispatch } from './dispatch';
import type { Reading } from './reading';
import { Scanner } from './Scanner';

/** Parameters of a scanner. All other members are passed to the page that the code opens. */
interface ScanParams extends PageParams {
  /** Called with the result. Without it, the code decides which page opens. */
  scanCallback?: (reading: Reading) => void;
  /** Called if the user leaves without a code. */
  cancelCallback?: (navigation: Navigator) => void;
}

type ScreenProps<Params> = StackScreenProps<Record<string, ScanParams & Params>>;

/** Permission and closing of a scanner. Ensures that its opener gets either a result or one cancel. */
function useScanner({ navigation, route }: ScreenProps<object>) {
  const [isAllowed, setIsAllowed] = useState(false);
  const answered = useHasAnswered(() => route.params?.cancelCallback?.(navigation));
  useNoSwipeBack();
  useEffect(() => {
    request('camera', { title: t('申请摄像头权限'), message: t('我们需要开启您手机的摄像头权限') })
      .catch((error) => {
        logError('camera permission', error);
        return true;
      })
      .then((isGranted) => {
        if (isGranted) return setIsAllowed(true);
        Toast.info(t('无法使用相机，您允许后才可以使用本功能。'));
        storage.goBack(navigation, route.key);
      });
  }, [navigation, route.key]);
  return {
    isAllowed,
    onBack: () => storage.goBack(navigation, route.key),
    /**
     * Marks the scan as finished, so that no cancel is reported, and then continues. Does nothing if the user has left
     * while the code was being photographed.
     */
    finish: (next: () => void) => {
      if (answered.current) return;
      answered.current = true;
      next();
    },
  };
}

const Waiting = () => <View style={{ flex: 1, backgroundColor: color.black }} />;

/** Time until the page that opened the scanner is visible again, in milliseconds. */
const CLOSING = 1500;

/** Reads a code for the page that opened the scanner, or opens the page that the code names. */
export function ScanPage(props: ScreenProps<{ isTakePicture?: boolean }>) {
  const { navigation, route } = props;
  const { scanCallback, isTakePicture = false } = route.params ?? {};
  const { isAllowed, onBack, finish } = useScanner(props);
  if (!isAllowed) return <Waiting />;
  const onRead = (reading: Reading) =>
    finish(() => {
      if (!scanCallback) {
        return dispatch(navigation, { scanStr: reading.data, pictureInfo: reading.pictureInfo }, route.params);
      }
      storage.pop(navigation, 1);
      setTimeout(() => scanCallback(reading), CLOSING);
    });
  return <Scanner title={t('扫一扫')} needsPicture={!scanCallback && isTakePicture} {...{ onBack, onRead }} />;
}

/** Reads a code and takes a picture of it. */
export function QrScanAndTakePicturePage(props: ScreenProps<{ needPictureInfo?: boolean; title?: string }>) {
  const { navigation, route } = props;
  const { scanCallback, needPictureInfo = true, title } = route.params ?? {};
  const { isAllowed, onBack, finish } = useScanner(props);
  if (!isAllowed) return <Waiting />;
  const onRead = (reading: Reading) =>
    finish(() => {
      if (!scanCallback) {
        return storage.replaceNext(navigation, 'ScanNoResultPage', { scanStr: JSON.stringify(reading) });
      }
      storage.pop(navigation, 1);
      scanCallback(reading);
    });
  return (
    <Scanner
      title={title || t('扫一扫')}
      hasTorch
      needsPicture={!!scanCallback && needPictureInfo}
      {...{ onBack, onRead }}
    />
  );
}
