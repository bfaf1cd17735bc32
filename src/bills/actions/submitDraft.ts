/*
 * Loads the draft, checks its deadline, sends it and shows the result. The load and the sending
 * share the place noted at the start, even if the user or project changes meanwhile.
 */
import { daysFromToday } from '#/core/days';
import { t } from '#/core/i18n';
import { sendFromCard } from '#/records';
import { showSubmitted } from '#/records/form/showSubmitted';
import type { BillInfo } from '#/services/bills';
import { presentPlace } from '#/services/tenant/place';
import { Toast } from '#/widgets/overlay/Toast';
import type { BillFeature } from '../feature';
import { refusalOf } from '../refusal';
import { sendBill } from '../sendBill';

/** Submits a draft as it was saved. Lists contain only a part of it, so the whole bill is loaded first. */
export async function submitDraft(feature: BillFeature, bill: BillInfo): Promise<void> {
  const { id, inspectionType, updateTime } = bill;
  const place = presentPlace();
  const load = () => feature.loadBill(place.projectId, id, inspectionType);
  const send = async (): Promise<boolean> => {
    Toast.loading(t('加载中...'), 0, undefined, true);
    try {
      const draft = await load();
      if (!draft) throw new Error(t('提交失败'));
      const { needRectification, lastRectificationDate: deadline } = draft.inspectionInfo;
      // A missing needRectification counts as true. A deadline of today gives 0 and is not late,
      // yesterday gives -1 and is.
      const isLate = needRectification !== false && deadline && daysFromToday(deadline) < 0;
      if (feature.refusesPastDeadline && isLate) {
        Toast.info(t('整改期限不能早于当前日期！'), 1);
        return false;
      }
      // Repeated attempts for the same saved draft share this key, and a new updateTime changes
      // it.
      const submitKey = `${feature.key}-${id}-${updateTime}`;
      const sent = await sendBill(feature, draft.inspectionInfo, { submitKey, place });
      if (sent) showSubmitted(sent);
      // A queued bill is reported to the user but returns false, since the server does not have it
      // yet.
      return Boolean(sent && !sent.isQueued);
    } catch (error) {
      Toast.fail(refusalOf(error, feature, t('提交失败')));
      return false;
    }
  };
  await sendFromCard(bill, send, async () => {
    const now = await load();
    return now && { qcState: now.inspectionInfo.qcState };
  });
}
