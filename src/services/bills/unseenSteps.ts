import { BILL_TYPE_ITEM_RECTIFY, waitsForReview } from '#/core/constants';
import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import { requestJSON } from '#/transport/request';
import type { BillDetail, BillInfo, ProgressInfo } from './records';

const PREFIX = 'unseen:';

/** What an id stands for: the newest step of a bill, as long as that has not changed. */
interface Unseen {
  /** Where the server has the bill. */
  path: string;
  /** None for a step of the user's own, of which he knows all but its id. */
  updateTime?: number;
  /** A review names the rectification that it judges. */
  isReviewed: boolean;
}

/**
 * In place of the history of a bill that its user knows from a list alone. Who answers the bill names the newest step, by
 * which the server knows what he has seen: it has this id until the answer is sent.
 */
export const unseenStep = (path: string, { updateTime, qcState }: BillInfo): ProgressInfo => {
  const isReviewed = waitsForReview(qcState);
  const unseen: Unseen = { path, updateTime, isReviewed };
  return {
    id: PREFIX + encodeURIComponent(JSON.stringify(unseen)),
    billType: (isReviewed ? BILL_TYPE_ITEM_RECTIFY : '处理记录') as ProgressInfo['billType'],
    commitTime: updateTime,
    description: t('内容不在本机，联网后可查看'),
  };
};

const pattern = new RegExp(`"${PREFIX}([^"]+)"`, 'g');

/** A bill that has moved on is named itself, as by somebody who has seen no step: the server says what has happened. */
const idOf = async ({ path, updateTime, isReviewed }: Unseen): Promise<Id | undefined> => {
  const reply = await requestJSON<BillDetail>(path, { method: 'GET', forceFetch: true });
  const { inspectionInfo: bill, progressInfos = [] } = reply?.data ?? {};
  if (!bill || (updateTime && bill.updateTime !== updateTime)) return bill?.id;
  const steps = isReviewed
    ? progressInfos.filter(({ billType }) => billType === BILL_TYPE_ITEM_RECTIFY)
    : progressInfos;
  return steps.at(-1)?.id ?? bill.id;
};

/** A form with the ids that the server has for steps which its user has not seen. */
export const nameUnseen = async (text: string): Promise<string> => {
  let named = text;
  for (const [id, unseen = ''] of text.matchAll(pattern)) {
    const known = await idOf(JSON.parse(decodeURIComponent(unseen)));
    named = named.replaceAll(id, JSON.stringify(known ?? ''));
  }
  return named;
};
