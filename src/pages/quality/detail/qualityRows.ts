/*
 * Turns a stored quality bill into the rows of its detail view. `qualityRows` puts them in order
 * and leaves out those that the tenant's configuration hides or that have nothing to show, while
 * the two helpers above it build the rows for the checkpoint and the source of a problem.
 */
import { placeOf } from '#/bills';
import { peopleRows, placeRows, practiceRows, taskRow } from '#/bills/detail';
import { TYPE_CODE_QUALITY_INSPECTION, TYPE_CODE_QUALITY_PRACTICE } from '#/core/constants';
import { t } from '#/core/i18n';
import { storage } from '#/core/session';
import { TenantCustomConfig } from '#/core/tenantConfig';
import type { InfoRow } from '#/records';
import type { BillInfo } from '#/services/bills';
import { quality } from '../settings/quality';

/** Bills that were created without the catalogue have only a text. */
const checkpointRow = (bill: BillInfo): InfoRow => {
  // The defaults keep the text for `content` from containing "undefined" when a bill has no
  // checkpoint.
  const { qualityCheckpointId = 0, qualityCheckpointName = '', qualityCheckpointFullPath = '', inspectionType } = bill;
  const show = () =>
    storage.pushNext(null, quality.pages.standard, {
      qualityType: { code: inspectionType, name: quality.types[inspectionType]?.name },
      qualityCheckpointId,
      qualityCheckpointName,
    });
  // An id may be a number or a numeric string: '12' makes the row open the standard. The default 0
  // does not, and neither does text that is not a number, since NaN > 0 is false.
  return {
    showType: 'info',
    leftTitle: t('质检项目'),
    content: qualityCheckpointFullPath + qualityCheckpointName,
    onClick: Number(qualityCheckpointId) > 0 ? show : undefined,
  };
};

const sourceRow = (bill: BillInfo): InfoRow => {
  const { sourceModuleName, integrationModelElementId, rectificationNotices = [] } = bill;
  // Both fields are needed. A bill with a module name but no element falls through to its
  // rectification notices, which may be an empty list.
  const isFromModel = sourceModuleName && integrationModelElementId;
  return {
    showType: 'multiLineContent',
    leftTitle: t('问题来源'),
    contentList: isFromModel ? [{ name: sourceModuleName }] : rectificationNotices,
  };
};

/** The rows above the history of a quality bill. */
export function qualityRows(bill: BillInfo): InfoRow[] {
  // The segment row disappears just for an explicit false, so a configuration that does not
  // mention `show` keeps it.
  const { segments } = TenantCustomConfig.commonCustomConfig().detail;
  const { form } = quality.config();
  const { segmentName, otherBuildingName, inspectionType } = bill;
  const where = placeOf(bill);
  // The building from the catalogue and the other building have separate conditions under the same
  // title, so a bill with both gets two rows. The source is added for problems alone.
  return [
    ...(segments.show === false ? [] : [{ leftTitle: t('标段'), content: segmentName }]),
    checkpointRow(bill),
    ...(form.site.show && where ? [{ leftTitle: t('部位'), content: where }] : []),
    ...(form.siteExt.enable && otherBuildingName ? [{ leftTitle: t('部位'), content: otherBuildingName }] : []),
    ...placeRows(bill),
    ...(inspectionType === TYPE_CODE_QUALITY_PRACTICE ? practiceRows(quality, bill) : peopleRows(quality, bill)),
    ...(inspectionType === TYPE_CODE_QUALITY_INSPECTION ? [sourceRow(bill)] : []),
    { showType: 'line' },
    ...taskRow(bill),
  ];
}
