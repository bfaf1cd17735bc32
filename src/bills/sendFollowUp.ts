/*
 * Sends the next step of an existing bill, a rectification or a review, or assigns that step to
 * another person. Sending runs in a fixed order: check the input, store the files, build the
 * request from the loaded bill and its history, then tell the lists to reload. A failure before
 * the reload ends with a message and false. Assigning follows the same pattern without files.
 */
import {
  BILL_TYPE_ITEM_RECTIFY,
  CREATE_TYPE_RECTIFY,
  CREATE_TYPE_REVIEW,
  STATUS_CLOSED,
  STATUS_NOT_ACCEPTED,
} from '#/core/constants';
import { daysFromToday } from '#/core/days';
import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import { logError } from '#/core/log';
import { storage } from '#/core/session';
import type { MediaFile } from '#/media/files/mediaFile';
import { sendFiles } from '#/media/files/sendFiles';
import { uploadFailure } from '#/media/files/uploadFailure';
import { showSubmitted } from '#/records/form/showSubmitted';
import type { BillDetail } from '#/services/bills';
import type { Notice } from '#/services/bills/notices';
import type { StoredRecord } from '#/transport/uploads/storedRecord';
import { Toast } from '#/widgets/overlay/Toast';
import { billsChanged } from './changes';
import type { BillFeature } from './feature';
import { problemNotice } from './problemNotice';
import { refusalOf } from './refusal';

export type FollowUpStep = typeof CREATE_TYPE_RECTIFY | typeof CREATE_TYPE_REVIEW;

/** The user's input for a rectification or a review. */
export interface FollowUpInput {
  description: string;
  photos: readonly MediaFile[];
  videos?: readonly MediaFile[];
  /** Only for reviews: `STATUS_CLOSED` ends the bill, `STATUS_NOT_ACCEPTED` sends it back with a new deadline. */
  status?: typeof STATUS_CLOSED | typeof STATUS_NOT_ACCEPTED;
  /**
   * Undefined, null, 0 and an empty string all count as missing when a review sends the bill back.
   */
  lastRectificationDate?: number | '' | null;
  isEntity?: true;
}

const settingsOf = (feature: BillFeature, step: FollowUpStep) =>
  step === CREATE_TYPE_REVIEW ? feature.config().review : feature.config().rectification;

/** What is missing or wrong in the input, in the order of the fields. */
export const followUpProblems = (feature: BillFeature, step: FollowUpStep, input: FollowUpInput): string[] => {
  const { description, images } = settingsOf(feature, step);
  const sendsBack = step === CREATE_TYPE_REVIEW && input.status === STATUS_NOT_ACCEPTED;
  const { lastRectificationDate: deadline } = input;
  // Only the truthiness of a condition counts, and the array order is the order of the messages.
  // The past-date rule also requires a deadline, so a missing one yields one message, not two.
  const rules: [isBroken: unknown, message: string][] = [
    [description.enable && description.require && !input.description, description.tip || t('您还未填写现场情况描述！')],
    [sendsBack && !deadline, t('您还未选择整改期限!')],
    [
      sendsBack && deadline && feature.refusesPastDeadline && daysFromToday(deadline) < 0,
      t('整改期限不能早于当前日期！'),
    ],
    [images.enable && images.require && !input.photos.length, images.tip || t('您还未选择现场照片！')],
  ];
  return rules.filter(([isBroken]) => isBroken).map(([, message]) => message);
};

/**
 * Reduces a stored photo to the fields that a step submits. Videos are submitted as they were
 * stored.
 */
const toRecord = ({ name, objectId, extension, digest, uploadTime }: StoredRecord) => ({
  name,
  objectId,
  extension,
  digest,
  uploadTime,
});

interface Stored {
  photos: StoredRecord[];
  videos: StoredRecord[];
}

/**
 * The defaults replace only undefined: a missing status becomes `STATUS_CLOSED` and a missing
 * deadline the feature's `noDeadline`, while null or an empty string is passed on. Only a review
 * carries the notice.
 */
const requestOf = (
  projectId: Id,
  { requests, noDeadline }: BillFeature,
  step: FollowUpStep,
  { inspectionInfo, progressInfos = [] }: BillDetail,
  { description, status = STATUS_CLOSED, lastRectificationDate = noDeadline, isEntity }: FollowUpInput,
  { photos, videos }: Stored,
  submitKey: string,
  notice?: Notice,
) => {
  const record = { description, inspectionId: inspectionInfo.id, files: photos.map(toRecord), videos };
  if (step === CREATE_TYPE_RECTIFY) {
    // A rectification refers to the last entry of the history, or to the bill itself if there is
    // none. After a rectification r1 and a review v1, `flawId` is v1.
    const flawId = progressInfos.at(-1)?.id ?? inspectionInfo.id;
    return requests.rectify(projectId, { ...record, flawId }, submitKey);
  }
  // A review refers to the latest rectification, even if other reviews follow it: for r1, v1, v2
  // this is r1. Without a rectification the id is an empty string.
  const rectificationId = progressInfos.findLast(({ billType }) => billType === BILL_TYPE_ITEM_RECTIFY)?.id ?? '';
  const verdict = { status, lastRectificationDate, ...(isEntity && { isEntity }) };
  return requests.review(projectId, { ...record, ...verdict, rectificationId }, submitKey, notice);
};

/**
 * Sends a rectification or a review of the bill as it was loaded. Returns whether the server has accepted it or the
 * device keeps it. If not, the user has been told why, and the input can be sent again with the same key.
 */
export async function sendFollowUp(
  feature: BillFeature,
  step: FollowUpStep,
  detail: BillDetail,
  input: FollowUpInput,
  submitKey: string,
): Promise<boolean> {
  // Checked before the upload, so that incomplete input transfers no files.
  const problems = followUpProblems(feature, step, input);
  if (problems.length) {
    Toast.info(problems.join('\n'), 1);
    return false;
  }
  // Read before the upload, so that a change of project in the meantime does not redirect the
  // step.
  const projectId = storage.loadProject();
  Toast.loading(t('加载中...'), 0, undefined, true);
  let stored: Stored;
  try {
    // If one file fails, the whole step stops here and nothing is submitted.
    const [photos, videos] = await Promise.all([sendFiles(input.photos), sendFiles(input.videos)]);
    stored = { photos, videos };
  } catch (error) {
    logError('files of a follow-up', error);
    Toast.fail(uploadFailure(error, t('上传图片失败！')), 1);
    return false;
  }
  const { inspectionInfo: bill } = detail;
  // A missing status counts as accepting, which matches the default in `requestOf`.
  const accepts = step === CREATE_TYPE_REVIEW && input.status !== STATUS_NOT_ACCEPTED;
  // Other reviewers may have accepted since the page was opened, so only the server knows which review is the last.
  const ifClosed = bill.multiReview ? feature.requests.paths.detail(projectId, bill) : undefined;
  const notice = accepts ? problemNotice(bill, 'closed', ifClosed) : undefined;
  let sent: Awaited<ReturnType<typeof requestOf>>;
  try {
    sent = await requestOf(projectId, feature, step, detail, input, stored, submitKey, notice);
  } catch (error) {
    Toast.fail(refusalOf(error, feature, t('提交失败')), 1);
    return false;
  }
  billsChanged(feature);
  showSubmitted(sent);
  return true;
}

/** Assigns the step to another person. Returns whether that succeeded, after the user has seen the message. */
export async function assignFollowUp(
  feature: BillFeature,
  step: FollowUpStep,
  billId: Id,
  person?: { userId?: Id; userName?: string },
): Promise<boolean> {
  const { userId, userName } = person ?? {};
  if (!userId || !userName) {
    Toast.info(t('未选择分派人'), 1.5);
    return false;
  }
  // Both functions are called detached from `requests`, so they must not depend on `this`.
  const { assignRectification, assignReview } = feature.requests;
  const assign = step === CREATE_TYPE_REVIEW ? assignReview : assignRectification;
  Toast.loading(t('加载中...'), 0, undefined, true);
  let sent: Awaited<ReturnType<typeof assign>>;
  try {
    sent = await assign(storage.loadProject(), {
      inspectionId: billId,
      assignmentUsers: [{ userIdTo: userId, userNameTo: userName }],
    });
  } catch (error) {
    Toast.fail(refusalOf(error, feature, t('任务分派失败')), 1.5);
    return false;
  }
  billsChanged(feature);
  // A queued assignment has not reached the server yet, so it must not show the success message
  // below.
  if (sent.isQueued) {
    showSubmitted(sent);
    return true;
  }
  const done = step === CREATE_TYPE_REVIEW ? t('任务分派成功, 复查任务已分派给') : t('任务分派成功, 整改任务已分派给');
  // Resolves only when the toast calls `read`, so the caller cannot move on earlier.
  await new Promise<void>((read) => Toast.success(`${done}${userName}`, 2, read, true));
  return true;
}
