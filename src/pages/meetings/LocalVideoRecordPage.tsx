/*
 * Records video and takes pictures with the device's camera, stores the files and reports them to
 * whoever opened the page. A recording's path is noted as soon as the camera names it, then
 * storeRecording stores the file; what fails stays noted and is tried again on the next recording
 * or visit. Two topics carry the news: one for stored files and errors, one for leaving and
 * closing. Recording, stopping and leaving depend on one another through the recording state and
 * the isLeaving ref.
 */
import { useEffect, useRef, useState } from 'react';
import { StyleSheet } from 'react-native';
import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import { logError } from '#/core/log';
import { type Navigator, storage } from '#/core/session';
import { CameraProblem } from '#/media/camera/frame/CameraProblem';
import { publishNamed } from '#/platform/events';
import { type Camera, CameraView } from '#/platform/media/CameraView';
import { useLatest } from '#/platform/useLatest';
import { onShutterKey } from '#/platform/window/hardwareKeys';
import { keepAwake } from '#/platform/window/keepAwake';
import { lockLandscape, lockPortrait } from '#/platform/window/orientation';
import { isMe } from '#/rights/persons';
import { presentPlace } from '#/services/tenant/place';
import { useNoSwipeBack } from '#/widgets/header/useNoSwipeBack';
import { useOneAtATime } from '#/widgets/useOneAtATime';
import { MeetingFrame, TopButton } from './MeetingFrame';
import { RtcImageButton } from './RtcImageButton';
import { findUnstored, noteRecording, storeRecording } from './storeRecording';
import { toastLog } from './toastLog';

interface Params {
  title?: string;
  landscape?: boolean;
  /** Topics on which the page reports that it has closed (`noticeKey`) and which files it stored (`fileNoticeKey`). */
  noticeKey?: string;
  item?: { roomId?: string; creatorId?: Id; userKey?: Id; fileNoticeKey?: string };
}

interface Props {
  navigation: Navigator;
  route: { key: string; params?: Params };
}

const PICTURE_SIDE = 720;

/** Records video and pictures on the device when a live meeting is not possible. */
export default function LocalVideoRecordPage({ navigation, route }: Props) {
  const { title = t('现场采集'), landscape = false, noticeKey, item = {} } = route.params ?? {};
  const { roomId, creatorId, fileNoticeKey } = item;
  // Files that come without a key share the literal 'userkey', and are also looked up under it
  // when unstored files are sought.
  const userKey = String(item.userKey ?? 'userkey');
  const camera = useRef<Camera>(null);
  const [isReady, setReady] = useState(false);
  const [recording, setRecording] = useState(false);
  const [microphone, setMicrophone] = useState(true);
  const [problem, setProblem] = useState<string>();
  // A ref and not state, because reportFiles runs after long waits in the closure of an older
  // render and must still see the present value.
  const isLeaving = useRef(false);
  // Passing the function lets React call it once, so the files of one visit are stored with the
  // same place.
  const [place] = useState(presentPlace);

  useEffect(() => keepAwake(), []);
  useEffect(() => (landscape ? lockLandscape() : lockPortrait()), [landscape]);
  useEffect(
    () => () => {
      // Sent by the cleanup, so it also goes out when the page is closed by other means than its
      // own buttons.
      publishNamed(noticeKey, { roomId, messageType: 'Unmount' });
    },
    [noticeKey, roomId],
  );

  // Files that arrive because the user is leaving are marked 'closePage'. A failure is reported as
  // an empty list with a message.
  const reportFiles = (retFiles: unknown[], errorMsg = '') => {
    const type = isLeaving.current ? 'closePage' : '';
    publishNamed(fileNoticeKey, { userKey, retFiles, type, errorMsg });
  };
  // Catches its own errors, so one file that cannot be stored does not stop the loop over the
  // others, nor does it count as a failed recording or picture.
  const store = async (path: string, success?: string) => {
    try {
      reportFiles(await storeRecording(path, userKey, place));
      if (success) toastLog(success);
    } catch (error) {
      logError('storing a recording', error);
      // The file stays in the list of unstored files. The next recording or visit stores it.
      toastLog(t('保存文件出错!'), (error as Error).message);
      reportFiles([], (error as Error).message);
    }
  };
  const storeUnstored = useOneAtATime(async () => {
    try {
      for (const path of await findUnstored(userKey)) await store(path);
    } catch (error) {
      logError('recordings that are not stored yet', error);
    }
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: runs once, for the files of an earlier visit
  useEffect(() => void storeUnstored(), []);

  const notReady = () => toastLog(t('设备还未初始化完毕，请稍后重试'));
  // One button starts and stops. The second press calls stop, and the record call of the first
  // press, still waiting, then receives the path and stores the file.
  const record = async () => {
    const device = camera.current;
    if (!device || !isReady) return notReady();
    if (recording) return device.stop();
    setRecording(true);
    // After a recording that was stopped by leaving, the page is still open. Without this reset,
    // the files of a new recording would be reported with 'closePage'.
    isLeaving.current = false;
    // Begins before the camera does, so that it does not include the new recording.
    void storeUnstored();
    try {
      // The note is taken while recording, so the file can be found even if record fails and
      // returns no path.
      const path = await device.record({ onFile: (file) => noteRecording(file, userKey) });
      if (path) await store(path, t('录制成功'));
    } catch (error) {
      logError('recording', error);
      toastLog(t('录像失败, 请重试'));
    } finally {
      // Comes after the storing, so recording stays true until the file is stored or has failed. A
      // press on back in that time asks the camera to stop again and does not leave the page.
      setRecording(false);
    }
  };
  const takePicture = async () => {
    const device = camera.current;
    // Phones cannot take photos while they record video.
    if (recording) return toastLog(t('正在录制'));
    if (!device || !isReady) return notReady();
    try {
      // The camera resumes whether or not the photo succeeded, and before the file is stored.
      const { path } = await device.takePhoto(PICTURE_SIDE).finally(() => device.resume());
      await store(path, t('截屏成功'));
    } catch (error) {
      logError('taking a picture', error);
      toastLog(t('拍照失败, 请重试'));
    }
  };
  const switchMicrophone = () => {
    if (recording) return toastLog(t('请在录制前设置'));
    setMicrophone(!microphone);
    // Reads the value from before the switch: if microphone was true, it has just been muted.
    toastLog(microphone ? t('已静音') : t('麦克风开启'));
  };
  /** During a recording, the first press stops and stores it, and a second one leaves the page. */
  const leave = () => {
    // Set before the camera stops, so that the recording's files are reported as 'closePage'. The
    // second press finds recording false, reports an empty list, announces 'goBack' and goes back;
    // the 'Unmount' notice follows from the cleanup.
    isLeaving.current = true;
    if (recording) return camera.current?.stop();
    reportFiles([]);
    publishNamed(noticeKey, { roomId, messageType: 'goBack' });
    storage.goBack(navigation, route.key);
  };
  // The key listener is registered once. Without the ref it would keep the first render's
  // takePicture, for which the camera is not ready.
  const latestPicture = useLatest(takePicture);
  useEffect(() => onShutterKey(() => void latestPicture.current()), []);
  // A swipe back would leave the page without storing the recording.
  useNoSwipeBack();

  return (
    <MeetingFrame
      title={`${title}${t('(离线)')}`}
      recording={recording}
      onBack={leave}
      picture={
        !problem && (
          <CameraView
            ref={camera}
            side="back"
            torch={false}
            takes="both"
            isMuted={!microphone}
            isSmall
            onReady={() => setReady(true)}
            onProblem={(error) => {
              // A problem takes the CameraView off the page, so readiness must be withdrawn too.
              // Retry clears the problem, which mounts a new camera that has to report onReady
              // itself.
              setReady(false);
              setProblem(t(error.message));
            }}
            style={StyleSheet.absoluteFill}
          />
        )
      }
      text={!!problem && <CameraProblem message={problem} onRetry={() => setProblem(undefined)} />}
      topButtons={<TopButton text={t('离开')} onPress={leave} />}
      buttons={
        <>
          <RtcImageButton
            icon={microphone ? 'icon_rtc_voice_on' : 'icon_rtc_voice_off'}
            title={microphone ? t('静音') : t('开麦')}
            onPress={switchMicrophone}
          />
          {isMe(creatorId) && (
            <RtcImageButton
              icon={recording ? 'icon_rtc_stop_recording' : 'icon_rtc_record'}
              title={recording ? t('结束录制') : t('录制')}
              onPress={() => void record()}
            />
          )}
          <RtcImageButton icon="icon_rtc_screen_shot" title={t('截图')} onPress={() => void takePicture()} />
        </>
      }
    />
  );
}
