/*
 * Runs a clock-in from start to end: position, photo, face, then saving. Each step returns a part
 * of the properties to save, or an empty object if the settings do not ask for it. A step ends the
 * whole sequence by throwing, and only `clockInNow` catches this and turns it into a message and
 * `false`. The loading notice is hidden before a question, the camera or the face capture appears,
 * and shown again once a photo or a face has been taken.
 */
import { t } from '#/core/i18n';
import { logError } from '#/core/log';
import { storage } from '#/core/session';
import { TenantCustomConfig } from '#/core/tenantConfig';
import type { MediaFile } from '#/media/files/mediaFile';
import { mediaShortcuts } from '#/media/shortcuts';
import { isWebClient } from '#/platform/client';
import { startFaceCollect } from '#/platform/device/faceCapture';
import { currentPosition } from '#/platform/device/location';
import { emit } from '#/platform/events';
import { Unavailable } from '#/platform/unavailable';
import { clockIn, clockInCheck, clockInFaceSetting, recogniseFace } from '#/services/siteRecords/clockIn';
import { presentPlace } from '#/services/tenant/place';
import { reasonOf, showFailure } from '#/transport/showFailure';
import { asyncUploadFile, type UploadSourceFile } from '#/transport/uploads';
import { ActionModal } from '#/widgets/dialogs/ActionModal';
import { Toast } from '#/widgets/overlay/Toast';
import { refuseFace } from './face';

/** Stops the clock-in. Without a reason, the user has cancelled it. */
class Stop extends Error {}

/**
 * Replaces any error of the work with a `Stop` that carries a text for the user. The original
 * error goes only to the log.
 */
const stopIfFailed = async <Result>(work: Promise<Result>, reason: string): Promise<Result> => {
  try {
    // The `await` is needed: with a bare `return`, a rejection would pass by this `catch`.
    return await work;
  } catch (error) {
    logError(reason, error);
    throw new Stop(reason);
  }
};

const WAIT = 15_000;
/** Long enough to read the message of success. */
const PAUSE = 1000;

const place = (): Promise<object> =>
  // Users of the web edition work in offices, so their position does not matter.
  isWebClient()
    ? Promise.resolve({ latitude: 0, longitude: 0 })
    : stopIfFailed(currentPosition({ timeout: WAIT }), t('打卡失败，未能获取到GPS信息'));

/** Asks only once for each user and project. */
async function askOnce(name: string, question: string): Promise<void> {
  const key = storage.makeProjectLevelKey(name);
  if (storage.getItem(key)) return;
  Toast.hide();
  // Both buttons, and the separate last option, settle the promise, so the sequence goes on after
  // each of these answers.
  const agreed = await new Promise<boolean>((answer) =>
    ActionModal.alert(
      t('提示'),
      question,
      [
        { text: t('是'), onPress: () => answer(true) },
        { text: t('否'), onPress: () => answer(false) },
      ],
      false,
      { text: t('否'), onPress: () => answer(false) },
    ),
  );
  // A refusal is not stored, so the question comes again at the next clock-in.
  if (!agreed) throw new Stop();
  storage.setItem(key, true);
}

const shown = (code: string, name: string) => ({ code, name, opened: true });

/** The text on the photo, unless the tenant has settings for it. */
const defaultWatermark = () => ({
  watermarkSetting: { opened: true },
  watermarkContentSetting: [
    shown('project_name', t('项目名称')),
    shown('shoot_time', t('拍摄时间')),
    shown('shoot_user', t('拍摄人')),
    shown('weather', t('天气')),
    shown('shoot_address', t('地点')),
  ],
});

async function takePicture(): Promise<object> {
  const {
    enable,
    tip = '',
    watermarkCode,
    needEdit = true,
    isCameraBack = false,
  } = TenantCustomConfig.signInCustomConfig().picture;
  if (!enable) return {};
  await askOnce('KEY_V_L_STORE_SIGNIN', t(tip));
  Toast.hide();
  const [photo, ...more] = await new Promise<MediaFile[]>((answer) =>
    mediaShortcuts.takePhotoNew(answer, {
      watermark: true,
      watermarkSetting: watermarkCode || defaultWatermark(),
      isCameraBack,
      needEdit,
      needSave: false,
    }),
  );
  // Goes on with exactly one photo. No photo, or more than one, ends the clock-in without a
  // message.
  if (!photo || more.length) {
    emit('cameraFinish');
    throw new Stop();
  }
  Toast.loading(t('请耐心等待'), 0);
  return { picture: await stopIfFailed(asyncUploadFile(photo as UploadSourceFile), t('上传图片失败')) };
}

async function collectFace(projectId: string, position: object): Promise<object> {
  const { enable, tip = '' } = TenantCustomConfig.signInCustomConfig().face ?? {};
  if (!enable || isWebClient()) return {};
  const setting = await clockInFaceSetting({ projectId });
  // Only an explicit `true` asks for a face; a missing setting or status skips the step.
  if (setting?.status !== true) return {};
  // Comes before the question and the capture, so that nobody has to show their face for a
  // clock-in that is already refused.
  if (!(await clockInCheck({ projectId, props: position }))) throw new Stop(t('打卡失败，请稍后重试'));
  await askOnce('KEY_V_L_STORE_SIGNIN_FACE', t(tip));
  Toast.hide();
  const image = await startFaceCollect({ LiveMode: true, scale: 0.5 });
  Toast.loading(t('请耐心等待'), 0);
  const result = (await recogniseFace(image)) ?? {};
  // `Object` turns a missing account into an empty one. It has no name, so `refuseFace` refuses
  // the face instead of failing on `undefined`.
  const refusal = refuseFace(result, Object(storage.loadUserInfo()?.accountInfo));
  if (refusal) throw new Stop(refusal);
  return result;
}

/**
 * Clocks the user in, with all steps that the tenant requires. Returns whether it succeeded. If not, the user has been
 * told why.
 */
export async function clockInNow(): Promise<boolean> {
  Toast.loading(t('请耐心等待'), 0);
  try {
    const { projectId, check } = presentPlace();
    const position = await place();
    // The parts are awaited from left to right, so the face capture starts only after the photo
    // has been uploaded. If two parts share a key, the later one wins.
    const props = { ...position, ...(await takePicture()), ...(await collectFace(projectId, position)) };
    // Runs after the slow steps and directly before saving: if it throws, nothing is saved.
    check();
    await clockIn({ projectId, props });
    Toast.success(t('打卡成功'), 1.5);
    if (!isWebClient()) await new Promise((end) => setTimeout(end, PAUSE));
    return true;
  } catch (error) {
    // Removes the loading notice first, as a cancelled clock-in shows nothing in its place.
    Toast.hide();
    // Three kinds of failure: `Unavailable` shows its own message, a `Stop` shows its reason if it
    // has one, and anything else is logged and shown with a general text as the fallback.
    if (error instanceof Unavailable) showFailure(error.message);
    else if (!(error instanceof Stop)) {
      logError('clocking in', error);
      showFailure(reasonOf(error, t('打卡失败，请稍后重试')));
    } else if (error.message) showFailure(error.message);
    return false;
  }
}
