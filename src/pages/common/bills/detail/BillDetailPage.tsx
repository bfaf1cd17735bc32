/*
 * Shows one bill and offers the actions open to the user. The route brings only what a list knew;
 * `useBill` fetches the rest and loads it again when bills change. Once the bill is there, the
 * frame fills with the notice, the feature's own drawing and the buttons. `remove` and `edit` are
 * handed to `billActions` and work on the loaded bill, not on the one from the route.
 */
import { type ComponentType, useState } from 'react';
import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import { type Navigator, storage } from '#/core/session';
import type { BillDetail, BillInfo } from '#/services/bills';
import { DetailFrame, Notice } from '../../records';
import { type BillFeature, billActions, mayEdit, removeBill, useBill, waitingStep } from '..';

export interface BillDetailParams {
  /** The bill as a list or a message knows it. */
  item: { value: Pick<BillInfo, 'id' | 'inspectionType'>; projectId?: Id; deptId?: Id };
}

export interface BillPageProps {
  navigation: Navigator;
  route: { key: string; params: BillDetailParams };
}

interface Props extends BillPageProps {
  feature: BillFeature;
  /** Draws the bill. */
  DetailView: ComponentType<{ detail: BillDetail }>;
}

/** One bill with its history and what the user may do with it now. */
export function BillDetailPage({ feature, navigation, route, DetailView }: Props) {
  // The department stands in only when no project is given; if both are undefined, `useBill` takes
  // the current project.
  const { value, projectId = route.params.item.deptId } = route.params.item;
  const { detail, error, retry } = useBill(feature, { ...value, projectId });
  const [isGone, setIsGone] = useState(false);
  const bill = detail?.inspectionInfo;
  // Until the bill has loaded, the type from the route names the page, so the title need not wait
  // for the request.
  const type = bill?.inspectionType ?? value.inspectionType;
  const name = t(feature.types[type]?.name ?? '');
  const isOverdue = !!bill && feature.overdueInTitle.includes(bill.qcState);

  const remove = async (gone: BillInfo) => {
    if (!(await removeBill(feature, gone, projectId))) return;
    // Set before leaving, since a reload of the deleted bill may fail while the page is still in
    // sight, and that error must not show.
    setIsGone(true);
    storage.goBack(navigation, route.key);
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
    >
      {detail && (
        <>
          <Notice text={waitingStep(feature, detail.inspectionInfo)} />
          <DetailView detail={detail} />
        </>
      )}
    </DetailFrame>
  );
}
