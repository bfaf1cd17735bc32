import { type ComponentType, useState } from 'react';
import { CREATE_TYPE_RECTIFY, CREATE_TYPE_REVIEW, TYPE_NEW_NAME } from '#/core/constants';
import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import { type Navigator, storage } from '#/core/session';
import type { BillDetail, BillInfo } from '#/services/bills';
import { ActionModal } from '#/widgets/ActionModal';
import type { FootAction } from '../../records';
import { DetailFrame } from '../../records';
import { type BillFeature, mayDelete, mayEdit, mayRectify, mayReview, removeBill, useBill } from '..';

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
  const { value, projectId = route.params.item.deptId } = route.params.item;
  const { detail, error, retry } = useBill(feature, { ...value, projectId });
  const [isGone, setIsGone] = useState(false);
  const bill = detail?.inspectionInfo;
  const type = bill?.inspectionType ?? value.inspectionType;
  const name = t(feature.types[type]?.name ?? '');
  const isOverdue = !!bill && feature.overdueInTitle.includes(bill.qcState);

  const remove = async (gone: BillInfo) => {
    if (!(await removeBill(feature, gone, projectId))) return;
    setIsGone(true);
    storage.goBack(navigation, route.key);
  };
  const askToRemove = (gone: BillInfo) =>
    ActionModal.alertConfirm(t('是否确认删除？'), t('删除当前数据后，数据不可恢复哦！'), undefined, {
      text: t('删除'),
      onPress: () => void remove(gone),
    });
  const followUp = (createType: string) => () =>
    storage.pushNext(navigation, feature.pages.followUp, {
      qualityCheckListId: value.id,
      createType,
      inspectionType: type,
    });

  const actionsOf = (shown: BillDetail): FootAction[] => {
    const { inspectionInfo } = shown;
    const offers: [may: boolean, action: FootAction][] = [
      [mayDelete(feature, inspectionInfo, projectId), { text: t('删除'), onPress: () => askToRemove(inspectionInfo) }],
      [
        mayEdit(feature, shown),
        {
          text: t('编辑'),
          onPress: () =>
            storage.pushNext(navigation, feature.pages.create, {
              qualityType: { code: type },
              qualityTitle: t(feature.editTitle),
              id: inspectionInfo.id,
            }),
        },
      ],
      [
        mayRectify(feature, inspectionInfo),
        { text: t(TYPE_NEW_NAME[0]), primary: true, onPress: followUp(CREATE_TYPE_RECTIFY) },
      ],
      [
        mayReview(feature, inspectionInfo),
        { text: t(TYPE_NEW_NAME[1]), primary: true, onPress: followUp(CREATE_TYPE_REVIEW) },
      ],
    ];
    return offers.filter(([may]) => may).map(([, action]) => action);
  };

  return (
    <DetailFrame
      title={isOverdue ? `${name}(${t('已超期')})` : name}
      onBack={() => storage.goBack(navigation)}
      error={isGone ? undefined : error}
      onRetry={retry}
      actions={detail ? actionsOf(detail) : []}
    >
      {detail && <DetailView detail={detail} />}
    </DetailFrame>
  );
}
