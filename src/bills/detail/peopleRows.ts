import { nameOf } from '#/choosers/people/showName';
import { formatUnixtimestampYMDHM } from '#/core/constants';
import { t } from '#/core/i18n';
import type { InfoRow } from '#/records';
import type { BillInfo, BillPersonEntry } from '#/services/bills';
import type { BillFeature } from '../feature';

/** The time at which a person first opened a record. */
const readText = (time?: number): string => {
  const readAt = formatUnixtimestampYMDHM(time);
  return readAt && `${t('已查阅')} ${readAt}`;
};

/** Opens the times at which these people first opened a record. */
export const readTimeRows = (data: readonly BillPersonEntry[], tip: string): InfoRow[] =>
  data.length ? [{ showType: 'history', data, tip }] : [];

/** The people to whom a step was assigned. */
const assignedRows = (data: readonly BillPersonEntry[] = []): InfoRow[] =>
  data.length
    ? [{ showType: 'userItems', leftTitle: t('被分派人'), data }, ...readTimeRows(data, t('点击查看被分派人查阅时间'))]
    : [];

/** Who rectifies and reviews a problem, and to whom they have assigned it. */
export const processorRows = (
  bill: Partial<Omit<BillInfo, 'inspectionType' | 'flawLevel'>>,
  reviewerNames: string,
  responsible = t('责任人：'),
): InfoRow[] => {
  const { assignmentUsers, reviewAssignmentUsers = [] } = bill;
  return [
    {
      showType: 'phone',
      leftTitle: responsible,
      content: bill.responsibleUserName,
      phone: bill.responsibleUserPhone,
      rightContent: readText(bill.responsibleUserFirstBrowseTime),
    },
    ...assignedRows(assignmentUsers),
    ...(reviewerNames || reviewAssignmentUsers.length ? [{ leftTitle: t('复查人'), content: reviewerNames }] : []),
    ...assignedRows(reviewAssignmentUsers),
  ];
};

/** The firms and people of a problem. */
export function peopleRows({ config, inspector }: BillFeature, bill: BillInfo): InfoRow[] {
  const { inspectionConstructionCompany, inspectionResponsibleUserName } = config().detail;
  const { reviewers = [], notificationUsers = [] } = bill;
  const reviewerNames = reviewers.map(nameOf).filter(Boolean).join(' ');
  return [
    { leftTitle: t(inspector), content: bill.inspectionCompanyName },
    { leftTitle: inspectionConstructionCompany.title || t('责任单位：'), content: bill.constructionCompanyName },
    ...processorRows(bill, reviewerNames, inspectionResponsibleUserName.title || undefined),
    { showType: 'userItems', leftTitle: t('抄送：'), data: notificationUsers },
    ...readTimeRows(notificationUsers, t('点击查看被抄送者查阅时间')),
  ];
}

/** The firms of a good practice. */
export function practiceRows({ config }: BillFeature, bill: BillInfo): InfoRow[] {
  const { practiceConstructionCompany, practiceNotifyAllConstructionDept: all } = config().detail;
  return [
    { leftTitle: t('检查单位'), content: bill.inspectionCompanyName },
    { leftTitle: practiceConstructionCompany.title || t('表彰单位：'), content: bill.constructionCompanyName },
    { leftTitle: t('抄送：'), content: bill.notifyAllConstructionDept ? all.title || t('全部施工单位') : '' },
  ];
}
