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

/** The bill in the form, with files that may not be uploaded yet. */
export interface BillDraft extends Omit<BillBody, 'files' | 'videos' | 'attachmentFiles'> {
  files?: readonly MediaFile[];
  videos?: readonly MediaFile[];
  attachmentFiles?: readonly MediaFile[];
}

/** The parameters of the page that say from what the bill is created. */
export interface BillSource {
  qualityType?: { relation?: object };
  /** A problem that an outside firm has recorded: a module code, and JSON text with its `id`. */
  sourceModuleCode?: string;
  sourceExtData?: string;
  /** A visit to a fixed point, and the topic on which a web module is told that the bill belongs to it. */
  fixPointData?: { projectId: Id; inspectionId: Id };
  onSuccessSubKey?: string;
  /** An evaluation of a sample. */
  evaluation?: Notice['evaluation'];
  /** Called with JSON text that contains the `id` of the new bill, or `isQueued` as long as it has none. */
  sourceCallback?: (text: string) => void;
}

/** A bill that waits on the device has no id yet. */
interface SentBill extends CreatedBill {
  isQueued?: true;
}

interface SendOptions {
  /** The idempotency key of the opened form, so that a retry does not create a second bill. */
  submitKey: string;
  source?: BillSource;
  /** The user's project when the button was pressed, if other work was done in between. */
  place?: Place;
}

const isNew = ({ id }: { id?: Id }) => id === undefined || isLocalId(id);

/** The notice about a new bill for the record from which it was created. */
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
 * Submits a new bill, or the changes of a bill with an `id`. Returns the server's reply, or that the bill waits on the
 * device. Returns undefined if it was refused. Then the user has been told why, and the form can be sent again.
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
    // The server may have created the bill without a reply. The lists then show it, so that it is not created twice.
    if (isNew(draft)) billsChanged(feature);
    return undefined;
  }

  if (isNew(draft) && source.sourceCallback) {
    // A web module treats a form that closes without a reply as cancelled.
    await noticed;
    const { id, isQueued } = created;
    source.sourceCallback(JSON.stringify({ id, isQueued }));
  }
  billsChanged(feature);
  Toast.hide();
  return created;
}
