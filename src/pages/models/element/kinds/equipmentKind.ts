import { QC_STATE_EDIT, QC_STATE_NOT_STANDARD, QC_STATE_STANDARD } from '#/core/constants';
import { t } from '#/core/i18n';
import { storage } from '#/core/session';
import { predicates } from '#/rights/predicates';
import { ENTRY_RECORDS_CHANGED, getQualityFacilityAcceptanceElements } from '#/services/materials/entryRecords';
import { requireList } from '#/transport/request';
import type { Dot, ElementKind } from './ElementKind';

const stateOf = ({ committed, qualified }: { committed?: boolean; qualified?: boolean }) =>
  committed ? (qualified ? QC_STATE_STANDARD : QC_STATE_NOT_STANDARD) : QC_STATE_EDIT;

/** Materials and devices where they were built in. */
export const equipmentKind: ElementKind = {
  pageTypes: {
    view: 'PAGE_TYPE_EQUIPMENT_MODEL',
    create: 'PAGE_TYPE_NEW_EQUIPMENT',
    edit: 'PAGE_TYPE_EDIT_EQUIPMENT',
  },
  mayCreate: () => predicates.isEquipmentCreate(),
  loadDots: async ({ fileId }) => {
    const records = requireList(await getQualityFacilityAcceptanceElements(storage.loadProject(), fileId));
    return records.map(
      (record): Dot => ({ ...record, inspectionId: record.facilityId ?? record.id, qcState: stateOf(record) }),
    );
  },
  actions: ({ inspectionId }) => [
    {
      text: t('查看详情'),
      onPress: () => storage.pushNext(null, 'EquipmentDetailPage', { item: { id: inspectionId } }),
    },
  ],
  form: 'FacilityApplyPage',
  history: 'EquipmentModelElementHistoryList',
  refreshEvent: ENTRY_RECORDS_CHANGED,
};
