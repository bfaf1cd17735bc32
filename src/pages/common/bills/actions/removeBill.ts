import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import { logError } from '#/core/log';
import { storage } from '#/core/session';
import type { BillInfo } from '#/services/bills';
import { closeThirdInspectionById, deleteThirdInspectionById } from '#/services/outsideInspection';
import { RequestError } from '#/services/request';
import { Toast } from '#/widgets/Toast';
import { billsChanged } from '../changes';
import type { BillFeature } from '../feature';
import { refusalOf } from '../refusal';
import { tellSubmitted } from '../tellSubmitted';

type Bill = Pick<BillInfo, 'sourceModuleCode' | 'sourceExtData'>;

/** Keeps the account of the outside firms in step with a bill that was made from it; a failure there is only noted. */
const noticeOf =
  (tell: (problem: { id: Id }) => Promise<unknown>) =>
  async ({ sourceModuleCode, sourceExtData }: Bill): Promise<void> => {
    if (!sourceModuleCode || !sourceExtData) return;
    try {
      const problem = JSON.parse(sourceExtData) as { id?: Id } | null;
      if (problem?.id) await tell({ id: problem.id });
    } catch (error) {
      logError('problem of an outside firm', error);
    }
  };

export const closeOutsideProblem = noticeOf(closeThirdInspectionById);
const deleteOutsideProblem = noticeOf(deleteThirdInspectionById);

/** Deletes a bill and tells the user how it went; the caller asks first. Returns whether it is gone. */
export async function removeBill(
  feature: BillFeature,
  bill: Bill & Pick<BillInfo, 'id' | 'inspectionType'>,
  projectId: Id = storage.loadProject(),
): Promise<boolean> {
  let removed: { isQueued?: boolean } = {};
  try {
    removed = await feature.requests.remove(projectId, bill.inspectionType, bill.id);
  } catch (error) {
    // An earlier try, or somebody else, has done it already.
    const isGone = error instanceof RequestError && error.response?.status === 404;
    if (!isGone) {
      logError('deleting a bill', error);
      Toast.fail(refusalOf(error, feature, t('删除失败')), 1);
      return false;
    }
  }
  if (!removed.isQueued) void deleteOutsideProblem(bill);
  billsChanged(feature);
  tellSubmitted(removed, t('删除成功'));
  return true;
}
