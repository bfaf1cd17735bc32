/*
 * Sends a saved draft without opening its form: it loads the whole bill, checks the deadline where
 * the feature asks for that, and passes the bill to sendBill.
 */
import { daysFromToday } from '#/core/days';
import { t } from '#/core/i18n';
import type { BillInfo } from '#/services/bills';
import { presentPlace } from '#/services/tenant/place';
import { Toast } from '#/widgets/Toast';
import type { BillFeature } from '../feature';
import { refusalOf } from '../refusal';
import { sendBill } from '../sendBill';
import { tellSubmitted } from '../tellSubmitted';

/** Submits a draft as it was saved. Lists know only a part of it, so the whole bill is loaded first. */
export async function submitDraft(feature: BillFeature, { id, inspectionType, updateTime }: BillInfo): Promise<void> {
  // Taken before the first await, so that loading and sending use the same project even if the
  // user switches meanwhile.
  const place = presentPlace();
  Toast.loading(t('加载中...'), 0, undefined, true);
  try {
    const draft = await feature.loadBill(place.projectId, id, inspectionType);
    if (!draft) throw new Error(t('提交失败'));
    const { needRectification, lastRectificationDate: deadline } = draft.inspectionInfo;
    if (feature.refusesPastDeadline && needRectification && deadline && daysFromToday(deadline) < 0) {
      Toast.info(t('整改期限不能早于当前日期！'), 1);
      return;
    }
    // Trying again with the same saved state gives the same key; a changed updateTime gives
    // another.
    const submitKey = `${feature.key}-${id}-${updateTime}`;
    const sent = await sendBill(feature, draft.inspectionInfo, { submitKey, place });
    if (sent) tellSubmitted(sent);
  } catch (error) {
    Toast.fail(refusalOf(error, feature, t('提交失败')));
  }
}
