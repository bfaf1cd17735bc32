import { t } from '#/core/i18n';
import { type Id, isLocalId } from '#/core/ids';
import { logError } from '#/core/log';
import { AppMessageDispatcher } from '#/core/state';
import type { MediaFile } from '#/media/files/mediaFile';
import { sendFiles } from '#/media/files/sendFiles';
import { uploadFailure } from '#/media/files/uploadFailure';
import type { BillBody, CreatedBill } from '#/services/bills';
import type { Notice } from '#/services/bills/notices';
import { type Place, presentPlace } from '#/services/tenant/place';
import { idIn } from '#/transport/receipt';
import { Toast } from '#/widgets/overlay/Toast';
import { billsChanged } from './changes';
import type { BillFeature } from './feature';
import { problemNotice } from './problemNotice';
import { refusalOf } from './refusal';

/** A bill as the form holds it, with files that may still have to be sent. */
export interface BillDraft extends Omit<BillBody, 'files' | 'videos' | 'attachmentFiles'> {
  files?: readonly MediaFile[];
  videos?: readonly MediaFile[];
  attachmentFiles?: readonly MediaFile[];
}

/** From what the bill is made: the page's parameters that say so. */
export interface BillSource {
  qualityType?: { relation?: object };
  /** A problem that an outside firm recorded: a module code, and JSON text with its `id`. */
  sourceModuleCode?: string;
  sourceExtData?: string;
  /** A visit to a fixed point, and the name under which a web module hears that the two are tied. */
  fixPointData?: { projectId: Id; inspectionId: Id };
  onSuccessSubKey?: string;
  /** An evaluation of a sample. */
  evaluation?: Notice['evaluation'];
  /** Gets JSON text with the `id` of the new bill, or with `isQueued` while it has none. */
  sourceCallback?: (text: string) => void;
}

/** A bill that waits on the device has no id yet. */
interface SentBill extends CreatedBill {
  isQueued?: true;
}

interface SendOptions {
  /** Of the opened form, so that a second try makes no second bill. */
  submitKey: string;
  source?: BillSource;
  /** Where the user stood when he pressed the button, if work has come in between. */
  place?: Place;
}

const isNew = ({ id }: { id?: Id }) => id === undefined || isLocalId(id);

/** Who has to hear of a new bill. */
const noticeOf = (
  { description }: BillDraft,
  source: BillSource,
  { projectId }: Place,
  isIssue?: boolean,
): Notice | undefined => {
  const { sourceExtData, sourceModuleCode, fixPointData, onSuccessSubKey: topic, evaluation } = source;
  if (sourceExtData && sourceModuleCode) return problemNotice(source, 'submitted');
  if (fixPointData?.inspectionId) return { visit: { ...fixPointData, topic } };
  if (evaluation) return { evaluation: { ...evaluation, qualityDescription: description } };
  const record = source.qualityType?.relation;
  return record && !isIssue ? { relation: { projectId, record } } : undefined;
};

/**
 * Submits a new bill, or the changes of one that has an `id`. Returns what the server said, or that the bill waits on
 * the device; nothing when it was not taken: the user knows why then, and the form can be sent again.
 */
export async function sendBill(
  feature: BillFeature,
  draft: BillDraft,
  { submitKey, source = {}, place = presentPlace() }: SendOptions,
): Promise<SentBill | undefined> {
  Toast.loading(t('加载中...'), 0, undefined, true);
  let body: BillBody;
  try {
    const [files, videos, attachmentFiles] = await Promise.all([
      sendFiles(draft.files),
      sendFiles(draft.videos),
      sendFiles(draft.attachmentFiles),
    ]);
    body = { ...draft, files, videos, attachmentFiles };
  } catch (error) {
    logError('files of a bill', error);
    Toast.fail(uploadFailure(error, t('上传图片失败')), 1);
    return undefined;
  }

  const isIssue = feature.sendsIssues && feature.config().form.isH5;
  const relation = source.qualityType?.relation;
  const { requests } = feature;
  const notice = noticeOf(draft, source, place, isIssue);
  let created: SentBill;
  let noticed: Promise<void> | undefined;
  try {
    place.check();
    const { projectId } = place;
    const reply = isNew(draft)
      ? await requests.submit(
          projectId,
          draft.inspectionType,
          isIssue ? { ...body, relation } : body,
          submitKey,
          notice,
        )
      : await requests.editSubmit(projectId, draft.id as Id, draft.inspectionType, body, submitKey);
    created = reply.isQueued ? { isQueued: true } : { ...reply.data, id: idIn(reply.data) };
    noticed = reply.noticed;
  } catch (error) {
    Toast.hide();
    AppMessageDispatcher.dispatch(refusalOf(error, feature, t('提交失败')), feature.key);
    return undefined;
  }

  if (isNew(draft) && source.sourceCallback) {
    // A web module takes a form that has closed without an answer for left.
    await noticed;
    const { id, isQueued } = created;
    source.sourceCallback(JSON.stringify({ id, isQueued }));
  }
  billsChanged(feature);
  Toast.hide();
  return created;
}
