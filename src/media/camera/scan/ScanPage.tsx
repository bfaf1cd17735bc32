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
import { useAnswered } from '../useAnswered';
import { dispatch } from './dispatch';
import type { Reading } from './reading';
import { Scanner } from './Scanner';

/** What a scanner is opened with. All other members reach the page that the code leads to. */
interface ScanParams extends PageParams {
  /** Takes the reading; without it the code decides what follows. */
  scanCallback?: (reading: Reading) => void;
  /** The user has left without a code. */
  cancelCallback?: (navigation: Navigator) => void;
}

type ScreenProps<Params> = StackScreenProps<Record<string, ScanParams & Params>>;

/** Closes a scanner for one reason, and tells its opener once. */
function useScanner({ navigation, route }: ScreenProps<object>) {
  const [isAllowed, setIsAllowed] = useState(false);
  const answered = useAnswered(() => route.params?.cancelCallback?.(navigation));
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
    /** The scanner has done its work, whatever takes its place. */
    finish: (next: () => void) => {
      answered.current = true;
      next();
    },
  };
}

const Waiting = () => <View style={{ flex: 1, backgroundColor: color.black }} />;

/** After this time the page that wanted the code is in sight again. */
const CLOSING = 1500;

/** Reads a code for the page that opened it, or opens the page that the code names. */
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

/** Reads a code together with its picture. */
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
