import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import { logError } from '#/core/log';
import { storage } from '#/core/session';
import { showSubmitted } from '#/records/form/showSubmitted';
import type { BillInfo } from '#/services/bills';
import { isDeleted } from '#/transport/RequestError';
import { Toast } from '#/widgets/overlay/Toast';
import { billsChanged } from '../changes';
import type { BillFeature } from '../feature';
import { problemNotice } from '../problemNotice';
import { refusalOf } from '../refusal';

/** Deletes a bill and shows the result. The caller asks the user first. Returns whether the bill is deleted. */
export async function removeBill(
  feature: BillFeature,
  bill: Pick<BillInfo, 'id' | 'inspectionType' | 'description' | 'sourceModuleCode' | 'sourceExtData'>,
  projectId: Id = storage.loadProject(),
): Promise<boolean> {
  const notice = problemNotice(bill, 'deleted');
  let removed: { isQueued?: boolean };
  try {
    removed = await feature.requests.remove(projectId, bill.inspectionType, bill.id, notice, bill.description);
  } catch (error) {
    logError('deleting a bill', error);
    Toast.fail(refusalOf(error, feature, t('删除失败')), 1);
    // Another user may have deleted it, while the lists still show it.
    if (isDeleted(error)) billsChanged(feature);
    return false;
  }
  billsChanged(feature);
  showSubmitted(removed, t('删除成功'));
  return true;
}
