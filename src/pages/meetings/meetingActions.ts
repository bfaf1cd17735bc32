import { t } from '#/core/i18n';
import { logError } from '#/core/log';
import { fileOfShot } from '#/media/sources';
import type { VideoHandle } from '#/platform/media/webRtc';
import { addPictures, MeetingRefusal, startRecording, stopRecording } from '#/services/meetings';
import { presentUser } from '#/transport/presentUser';
import { serverMessage } from '#/transport/request';
import { uploadAll } from '#/transport/uploads';
import { Toast } from '#/widgets/overlay/Toast';
import { toastLog } from './toastLog';

/** Error codes of the meeting service. */
const refusals: Record<number, string> = { 47031: '仅创建人可以结束录制', 47130: '仅创建人可以开启录制' };
const RUNS_ALREADY = 47003;

/** Starts or stops the server's recording of a meeting. Returns whether it runs afterwards. */
export const switchRecording = async (roomId: string, isRunning: boolean): Promise<boolean> => {
  try {
    await (isRunning ? stopRecording(roomId) : startRecording(roomId));
    toastLog(isRunning ? t('录制已结束') : t('已开启录制'));
    return !isRunning;
  } catch (error) {
    logError('recording a meeting', error);
    const code = error instanceof MeetingRefusal ? error.code : undefined;
    if (code === RUNS_ALREADY && !isRunning) {
      Toast.info(`${t('已经开启录制')}${code}`, 2);
      return true;
    }
    const failure = isRunning ? t('结束录制失败') : t('开启录制失败');
    const reason = code ? (refusals[code] && t(refusals[code])) || `${failure}${code}` : serverMessage(error, failure);
    Toast.info(reason, 2);
    // The recording keeps its state if the request fails.
    return isRunning;
  }
};

/** Adds the current picture of a video to the task of the meeting. */
export const keepPicture = async (roomId: string, video: VideoHandle): Promise<void> => {
  const user = presentUser();
  try {
    const file = await fileOfShot({ path: await video.capture() });
    const stored = await uploadAll([{ ...file, randomKey: `screenCapture-${Date.now()}` }]);
    user.check();
    await addPictures(roomId, stored);
    toastLog(t('截图成功'));
  } catch (error) {
    logError('a picture of a meeting', error);
    toastLog(t('上传截图失败'), serverMessage(error, (error as Error).message));
  }
};
