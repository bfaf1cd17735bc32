import { useEffect, useRef } from 'react';
import { t } from '#/core/i18n';
import { storage } from '#/core/session';
import { CameraFrame } from '#/media/camera/frame/CameraFrame';
import { ScanWindow } from '#/media/camera/scan/ScanWindow';
import type { Camera } from '#/platform/media/CameraView';
import { switchUserPage } from '#/rights/messages/switchUser';
import { sendPendingLogouts } from '#/services/session/pendingLogouts';
import { NetWorkUtil } from '#/transport/network';
import { Toast } from '#/widgets/overlay/Toast';
import { readLoginCode } from './readLoginCode';

/** How long the reason for a refusal is shown before the next code is scanned, in milliseconds. */
const PAUSE = 3000;

const logIn = async (text: string): Promise<void> => {
  if (!(await NetWorkUtil.isNetWorkConnected())) throw new Error(t('暂无网络，请稍后重试'));
  const { meeting, ...login } = readLoginCode(text);
  // Send logouts that were made without a network first. Otherwise their old code could still be used to log in.
  await sendPendingLogouts();
  await new Promise<void>((done, fail) => {
    const answer = (ok: boolean, reason?: string) => (ok ? done() : fail(new Error(reason || t('切换失败'))));
    void switchUserPage({ params: { item: meeting } }, undefined, login, answer);
  });
};

/** The login of devices without a keyboard. The user scans a colleague's code and joins the meeting. */
export default function QRScanLoginView() {
  const camera = useRef<Camera>(null);
  /** A code is being checked, or was refused a moment ago. */
  const isBusy = useRef(false);
  const pause = useRef<ReturnType<typeof setTimeout>>(undefined);
  useEffect(() => {
    // These devices have no checkbox for the privacy policy.
    storage.setPrivateDisabled(false);
    return () => clearTimeout(pause.current);
  }, []);

  const onCode = async (text: string) => {
    if (isBusy.current) return;
    isBusy.current = true;
    try {
      await logIn(text);
    } catch (error) {
      Toast.info(error instanceof Error ? error.message : t('切换失败'), 2);
      pause.current = setTimeout(() => {
        isBusy.current = false;
        camera.current?.resume();
      }, PAUSE);
    }
  };
  return (
    <CameraFrame
      camera={camera}
      side="back"
      torch={false}
      takes="photos"
      onReady={() => undefined}
      onCode={(text) => void onCode(text)}
      overlay={() => <ScanWindow hint={t('将二维码放入框内，即可自动扫描登录')} />}
      refusal={t('您没有开启您手机的摄像头权限！')}
      topBar={null}
      bottomBar={null}
    />
  );
}
