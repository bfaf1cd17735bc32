import { processorRows, readTimeRows } from '#/bills/detail';
import { showName } from '#/choosers/people/showName';
import { placeOf } from '#/choosers/places/placeOf';
import { formatUnixtimestamp, TYPE_PROJECT_INSPECTION } from '#/core/constants';
import { t } from '#/core/i18n';
import { storage } from '#/core/session';
import { TenantCustomConfig } from '#/core/tenantConfig';
import type { InfoRow } from '#/records';
import type { BillPersonEntry } from '#/services/bills';
import type { PatrolInfo } from '#/services/patrols';

const { isQuality, isSafety, isEnvironment, isOthers } = TYPE_PROJECT_INSPECTION;

const segmentRow = ({ segmentName }: PatrolInfo, isAlways: boolean): InfoRow[] => {
  const { segments } = TenantCustomConfig.commonCustomConfig().detail;
  return isAlways || (segments?.show ?? true) ? [{ leftTitle: t('标段'), content: segmentName }] : [];
};

const checkpointRow = ({ qualityCheckpointId, qualityCheckpointName }: PatrolInfo): InfoRow => ({
  showType: 'info',
  leftTitle: t('检查项'),
  content: qualityCheckpointName,
  ...(Number(qualityCheckpointId) > 0 && {
    onClick: () => storage.pushNext(null, 'QualityStandardsPage', { qualityCheckpointId, qualityCheckpointName }),
  }),
});

const hazardRows = (bill: PatrolInfo, service?: string): InfoRow[] => [
  { leftTitle: t('隐患类型'), content: bill.lurkingPerilTypeName },
  ...(bill.lurkingPerilItems ?? []).map(
    (item, index): InfoRow => ({
      showType: 'info',
      leftTitle: index ? '' : t('检查项：'),
      content: item.name,
      onClick: () => storage.pushNext(null, 'SafetyStandardsPage', { ...item, ...(service && { service }) }),
    }),
  ),
];

const namesOf = (people: readonly BillPersonEntry[], joiner: string): string =>
  people
    .map((person) => showName(person, false))
    .filter(Boolean)
    .join(joiner);

const peopleRows = (type: string, bill: PatrolInfo): InfoRow[] => {
  const { reviewers = [], notificationUsers = [] } = bill;
  const reviewerNames = namesOf(
    reviewers.filter(({ userName }) => userName),
    isSafety(type) || isOthers(type) ? '，' : ' ',
  );
  return [
    { leftTitle: t('检查单位'), content: bill.inspectionCompanyName },
    { leftTitle: t('责任单位'), content: t(bill.constructionCompanyName ?? '') },
    ...processorRows(isEnvironment(type) ? { ...bill, reviewAssignmentUsers: [] } : bill, reviewerNames),
    { leftTitle: isEnvironment(type) ? t('抄送：') : t('抄送人：'), content: namesOf(notificationUsers, ' ') },
    ...readTimeRows(notificationUsers, t('点击查看被抄送者查阅时间')),
  ];
};

const storyRows = ({ description, createTime }: PatrolInfo): InfoRow[] => [
  { leftTitle: t('问题描述'), content: description },
  { leftTitle: t('提交时间'), content: formatUnixtimestamp(createTime) },
];

const areaRow = ({ addressName }: PatrolInfo): InfoRow => ({ leftTitle: t('区域'), content: t(addressName ?? '') });

/** The rows about the finding and the people involved, for each kind of patrol. */
export function patrolRows(type: string, bill: PatrolInfo): InfoRow[] {
  const place: InfoRow = { leftTitle: t('部位'), content: placeOf(bill) };
  const placeIfAny = bill.buildingName ? [place] : [];
  const people = peopleRows(type, bill);
  if (isQuality(type)) return [...segmentRow(bill, false), checkpointRow(bill), place, ...people];
  if (isSafety(type)) {
    return [...segmentRow(bill, false), areaRow(bill), ...placeIfAny, ...hazardRows(bill), ...people];
  }
  if (isEnvironment(type)) {
    return [
      ...segmentRow(bill, true),
      areaRow(bill),
      { leftTitle: t('具体位置'), content: bill.specificLocation || bill.location },
      ...(bill.buildingName ? [{ ...place, content: bill.buildingName }] : []),
      ...hazardRows(bill, '/safety/environmentLurkingPerilItems'),
      ...people,
      ...storyRows(bill),
    ];
  }
  return [
    ...segmentRow(bill, true),
    { leftTitle: t('检查项'), content: bill.otherCheckItemName },
    ...people,
    ...storyRows(bill),
  ];
}
