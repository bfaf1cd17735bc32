/*
 * Loads one bill through `useBill` and shows it in a `DetailFrame`, with rows from the caller's
 * `rowsOf` and the history as the aside. Until the bill has arrived, the route params supply the
 * type for the title, and there are no actions. Afterwards `billActions` decides what the user can
 * do, and removal and editing are handed to it as callbacks. Once the bill is gone, the page
 * leaves itself.
 */
import { useState } from 'react';
import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import { type Navigator, storage } from '#/core/session';
import { DetailFrame, type InfoRow, InfoRows, RecordHead, useReloadIfOutdated, WaitingNotice } from '#/records';
import type { BillDetail, BillInfo } from '#/services/bills';
import { type BillFeature, billActions, mayEdit, removeBill, stateOfBill, useBill } from '..';
import { billsChanged } from '../changes';
import { headOf } from '../headOf';
import { BillHistory } from './BillHistory';

export interface BillDetailParams {
  /** The bill, as the list or the message contains it. */
  item: { value: Pick<BillInfo, 'id' | 'inspectionType'> & { qcState?: string }; projectId?: Id; deptId?: Id };
}

export interface BillPageProps {
  navigation: Navigator;
  route: { key: string; params: BillDetailParams };
}

interface Props extends BillPageProps {
  feature: BillFeature;
  /** The rows of the bill, without its history. */
  rowsOf: (bill: BillInfo) => readonly InfoRow[];
}

/** A bill with its history and the user's actions. */
export function BillDetailPage({ feature, navigation, route, rowsOf }: Props) {
  // `deptId` stands in if the item has no `projectId`: an item with only `deptId: 7` is loaded,
  // removed and acted on with `projectId` 7. The default replaces `undefined` only, so a `null`
  // would be passed on.
  const { value, projectId = route.params.item.deptId } = route.params.item;
  const { detail, error, retry } = useBill(feature, { ...value, projectId });
  const [isGone, setIsGone] = useState(false);
  const bill = detail?.inspectionInfo;
  useReloadIfOutdated(value.qcState, bill?.qcState, error, () => billsChanged(feature));
  // The loaded type takes precedence over the one from the route. `feature.types` is partial, so a
  // type without texts gives an empty name instead of an exception.
  const type = bill?.inspectionType ?? value.inspectionType;
  const name = t(feature.types[type]?.name ?? '');
  const isOverdue = !!bill && feature.overdueInTitle.includes(bill.qcState);

  const onGone = () => {
    // Set before leaving, because the page can still render afterwards. From then on the frame
    // gets no error, so a failed reload of the removed bill is not shown.
    setIsGone(true);
    storage.goBack(navigation, route.key);
  };
  const remove = async (gone: BillInfo) => {
    // The page stays open if `removeBill` resolves to a falsy value.
    if (await removeBill(feature, gone, projectId)) onGone();
  };
  const edit = ({ id }: BillInfo) =>
    storage.pushNext(navigation, feature.pages.create, {
      qualityType: { code: type },
      qualityTitle: t(feature.editTitle),
      id,
    });
  const actionsOf = (shown: BillDetail) => {
    const { inspectionInfo } = shown;
    return billActions(feature, inspectionInfo, {
      projectId,
      onGone,
      remove: () => void remove(inspectionInfo),
      edit: mayEdit(feature, shown) ? () => edit(inspectionInfo) : undefined,
    });
  };

  return (
    <DetailFrame
      title={isOverdue ? `${name}(${t('已超期')})` : name}
      onBack={() => storage.goBack(navigation)}
      error={isGone ? undefined : error}
      onRetry={retry}
      actions={detail ? actionsOf(detail) : []}
      aside={detail && <BillHistory feature={feature} detail={detail} />}
    >
      {detail && (
        <>
          <WaitingNotice dataType={feature.key} id={detail.inspectionInfo.id} />
          <RecordHead entries={[{ ...headOf(detail)[0], ...stateOfBill(feature, detail.inspectionInfo) }]} />
          <InfoRows rows={rowsOf(detail.inspectionInfo)} />
        </>
      )}
    </DetailFrame>
  );
}
