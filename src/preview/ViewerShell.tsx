import { useIsFocused } from '@react-navigation/native';
import { type ReactNode, useEffect, useId, useRef, useState } from 'react';
import { Dimensions, StyleSheet, View } from 'react-native';
import { t } from '#/core/i18n';
import { logError } from '#/core/log';
import { storage } from '#/core/session';
import { color } from '#/core/tokens';
import { LocalStaticServer } from '#/offline/fileTasks';
import { isWebClient } from '#/platform/client';
import { onDeviceTurn } from '#/platform/window/deviceTurn';
import { unlock } from '#/platform/window/orientation';
import { NoDataView } from '#/widgets/NoDataView';
import { Toast } from '#/widgets/overlay/Toast';

interface Props {
  /** The content is served from a package on this device. */
  supportServer?: boolean;
  /** Lets the screen turn with the device while this page is on top. */
  supportOrientation?: boolean;
  /** Tells the user once that the screen may turn, if the device has its rotation lock on. */
  tip?: boolean;
  children: ReactNode;
}

type ServerState = 'INIT' | 'SUCCESS' | 'FAIL';

/** Keeps the local server running while a component needs it. */
function useLocalServer(isNeeded: boolean): ServerState {
  const holder = useId();
  const [state, setState] = useState<ServerState>('INIT');
  useEffect(() => {
    if (!isNeeded) return;
    LocalStaticServer.startServer(holder).then(
      () => setState('SUCCESS'),
      () => setState('FAIL'),
    );
    return () => {
      LocalStaticServer.stopServer(holder).catch((error) => logError('stopping the local server', error));
    };
  }, [isNeeded, holder]);
  return isNeeded ? state : 'SUCCESS';
}

const SECONDS_TO_TURN = 1;

/** If the screen stays upright although the device was turned, its rotation lock is on. Then the tip is shown. */
function useFreeOrientation(isFree: boolean, showsTip: boolean): void {
  useEffect(() => (isFree ? unlock() : undefined), [isFree]);
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);
  useEffect(() => {
    if (!isFree || !showsTip || storage.isTipProtraitLock()) return;
    const showHint = () => {
      const { width, height } = Dimensions.get('window');
      if (width > height || storage.isTipProtraitLock()) return;
      storage.saveTipProtraitLock(true);
      Toast.info(t('为优化操作体验，本页面支持横屏浏览'), 2);
    };
    const stop = onDeviceTurn((turn) => {
      clearTimeout(timer.current);
      if (turn !== 'PORTRAIT') timer.current = setTimeout(showHint, SECONDS_TO_TURN * 1000);
    });
    return () => {
      clearTimeout(timer.current);
      stop();
    };
  }, [isFree, showsTip]);
}

/** Provides what a viewer needs from the device: the local server and free rotation. */
export function ViewerShell({ supportServer = false, supportOrientation = false, tip = true, children }: Props) {
  const server = useLocalServer(supportServer && !isWebClient());
  const isOnTop = useIsFocused();
  useFreeOrientation(supportOrientation && isOnTop, tip);
  if (server === 'FAIL') {
    return <NoDataView type={NoDataView.TYPE_REQUEST_ERROR} text={t('本地服务启动失败，请退出重试！')} />;
  }
  return <View style={styles.page}>{server === 'SUCCESS' && children}</View>;
}

const styles = StyleSheet.create({ page: { flex: 1, backgroundColor: color.white } });
