/*
 * Turns a safety bill into the rows above its history. The bill's type decides the titles of the
 * hazard rows, the choice between practice and people rows, and whether the source of the problem
 * is listed.
 */
import { placeOf } from '#/bills';
import { peopleRows, placeRows, practiceRows } from '#/bills/detail';
import { formatUnixtimestamp, TYPE_CODE_QUALITY_INSPECTION, TYPE_CODE_QUALITY_PRACTICE } from '#/core/constants';
import { t } from '#/core/i18n';
import { storage } from '#/core/session';
import { TenantCustomConfig } from '#/core/tenantConfig';
import type { InfoRow } from '#/records';
import type { BillInfo } from '#/services/bills';
import { hazardItemTitle, hazardTypeTitle, safety } from '../settings/safety';

/** One row for each checked item. Only the first row has a title. */
const itemRows = ({ lurkingPerilItems = [], inspectionType }: BillInfo): InfoRow[] =>
  lurkingPerilItems.map((item, index) => ({
    showType: 'info',
    leftTitle: index ? '' : t(hazardItemTitle(inspectionType)),
    content: item.name,
    // The rows are built without a navigator, so `null` is passed. The item's fields become the
    // page's params, with the bill's type set last.
    onClick: () => storage.pushNext(null, safety.pages.standard, { ...item, inspectionType }),
  }));

/** The rows above the history of a safety bill. */
export function safetyRows(bill: BillInfo): InfoRow[] {
  // The default replaces only an undefined list, not null.
  const { inspectionType, rectificationNotices = [] } = bill;
  // The section is hidden only if `show` is exactly false, so a missing setting shows it.
  const { segments } = TenantCustomConfig.commonCustomConfig().form;
  // Two checked items give two rows, the second with an empty title. Without a building name,
  // `placeOf` is not called.
  return [
    ...(segments.show === false ? [] : [{ leftTitle: t('标段'), content: bill.segmentName }]),
    { leftTitle: t('地点'), content: t(bill.addressName ?? '') },
    { leftTitle: t('部位'), content: bill.buildingName && placeOf(bill) },
    { leftTitle: t(hazardTypeTitle(inspectionType)), content: bill.lurkingPerilTypeName },
    ...itemRows(bill),
    ...(inspectionType === TYPE_CODE_QUALITY_PRACTICE ? practiceRows(safety, bill) : peopleRows(safety, bill)),
    { leftTitle: t('现场描述'), content: bill.description },
    { leftTitle: t('提交时间'), content: formatUnixtimestamp(bill.commitTime) },
    ...placeRows(bill),
    ...(inspectionType === TYPE_CODE_QUALITY_INSPECTION
      ? [{ showType: 'multiLineContent' as const, leftTitle: t('问题来源'), contentList: rectificationNotices }]
      : []),
    { showType: 'line' },
  ];
}
