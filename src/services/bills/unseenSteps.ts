import { BILL_TYPE_ITEM_RECTIFY, waitsForReview } from '#/core/constants';
import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import { unseenPrefix } from '#/transport/localIds';
import { RequestError, requestJSON } from '#/transport/request';
import type { BillDetail, BillInfo, ProgressInfo } from './billRecords';

/** Stands for the newest step of a bill, as long as the bill has not changed. */
interface Unseen {
  /** The path of the bill on the server. */
  path: string;
  /** Missing for the user's own step, of which only the id is unknown. */
  updateTime?: number;
  /** A review has to name the rectification that it judges. */
  isReviewed: boolean;
}

/**
 * Replaces the history of a bill that the user knows only from a list. An answer has to name the newest step, so that
 * the server knows what the user has seen. This placeholder stands for its id until the answer is sent.
 */
export const unseenStep = (
  path: string,
  { updateTime, qcState }: Pick<BillInfo, 'updateTime' | 'qcState'>,
): ProgressInfo => {
  const isReviewed = waitsForReview(qcState);
  const unseen: Unseen = { path, updateTime, isReviewed };
  return {
    id: unseenPrefix + encodeURIComponent(JSON.stringify(unseen)),
    billType: (isReviewed ? BILL_TYPE_ITEM_RECTIFY : '处理记录') as ProgressInfo['billType'],
    commitTime: updateTime,
    description: t('内容不在本机，联网后可查看'),
  };
};

const pattern = new RegExp(`"${unseenPrefix}([^"]+)"`, 'g');

/**
 * Finds the real id. If the bill has changed since, returns the id of the bill itself, and the server reports the
 * conflict.
 */
const idOf = async ({ path, updateTime, isReviewed }: Unseen): Promise<Id> => {
  const reply = await requestJSON<BillDetail>(path, { forceFetch: true });
  const { inspectionInfo: bill, progressInfos = [] } = reply?.data ?? {};
  // Without the id the server would refuse the form. As an unanswered request it is sent again.
  if (!bill) throw new RequestError(t('服务器没有返回数据'));
  if (updateTime && bill.updateTime !== updateTime) return bill.id;
  const steps = isReviewed
    ? progressInfos.filter(({ billType }) => billType === BILL_TYPE_ITEM_RECTIFY)
    : progressInfos;
  return steps.at(-1)?.id ?? bill.id;
};

/** Replaces the placeholders in a form by the ids that the server has for these steps. */
export const insertStepIds = async (text: string): Promise<string> => {
  let named = text;
  for (const [id, unseen = ''] of text.matchAll(pattern)) {
    const known = await idOf(JSON.parse(decodeURIComponent(unseen)));
    named = named.replaceAll(id, JSON.stringify(known));
  }
  return named;
};
