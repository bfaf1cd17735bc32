/*
 * Shows installed materials and devices as dots that offer nothing but their details. Two sorts of
 * records arrive in one list: deliveries, which carry a state, and entry records, which carry
 * flags. Both are turned into one form of dot, and a mark on the dot later decides which page
 * opens.
 */
import { QC_STATE_EDIT, QC_STATE_NOT_STANDARD, QC_STATE_STANDARD, QC_STATE_UNREVIEWED } from '#/core/constants';
import { t } from '#/core/i18n';
import { storage } from '#/core/session';
import { predicates } from '#/rights/predicates';
import { FACILITIES_CHANGED } from '#/services/materials';
import {
  type BuiltIn,
  ENTRY_RECORDS_CHANGED,
  getQualityFacilityAcceptanceElements,
} from '#/services/materials/entryRecords';
import { requireList } from '#/transport/request';
import type { Dot, ElementKind } from './ElementKind';

/** Viewers only know the states of bills. These are the final states of deliveries; all others count as unreviewed. */
const endings: Record<string, string> = {
  accepted: QC_STATE_STANDARD,
  tested: QC_STATE_STANDARD,
  exit: QC_STATE_NOT_STANDARD,
};

/**
 * The presence of a state tells a delivery from an entry record. A delivery that is 'tested'
 * becomes standard, and one with a state outside the table becomes unreviewed.
 */
const dotOf = (record: BuiltIn): Dot => {
  const { id, elementId, qcState, facilityId, committed, qualified } = record;
  if (qcState)
    return { elementId, inspectionId: id, qcState: endings[qcState] ?? QC_STATE_UNREVIEWED, isDelivery: true };
  const result = qualified ? QC_STATE_STANDARD : QC_STATE_NOT_STANDARD;
  // An uncommitted record stays in the edit state whatever its result says. The id prefers that of
  // the facility, because the details are opened with it.
  return { elementId, inspectionId: facilityId ?? id, qcState: committed ? result : QC_STATE_EDIT };
};

/**
 * The two pages read the id at different depths: `item.value.id` for a delivery, `item.id` for an
 * entry record.
 */
const showDetails = ({ inspectionId: id = '', isDelivery }: Dot): void =>
  isDelivery
    ? storage.pushNext(null, 'FacilityDetailPage', { item: { value: { id } } })
    : storage.pushNext(null, 'EquipmentDetailPage', { item: { id } });

/** Materials and devices, at the places where they were installed. */
export const equipmentKind: ElementKind = {
  pageTypes: {
    view: 'PAGE_TYPE_EQUIPMENT_MODEL',
    create: 'PAGE_TYPE_NEW_EQUIPMENT',
    edit: 'PAGE_TYPE_EDIT_EQUIPMENT',
  },
  // Only contractors announce deliveries, as in the list of deliveries.
  mayCreate: () => storage.isSGDW() && predicates.isEquipmentCreate(),
  loadDots: async ({ fileId }) =>
    requireList(await getQualityFacilityAcceptanceElements(storage.loadProject(), fileId)).map(dotOf),
  actions: (dot) => [{ text: t('查看详情'), onPress: () => showDetails(dot) }],
  form: 'FacilityApplyPage',
  history: 'EquipmentModelElementHistoryList',
  refreshEvents: [ENTRY_RECORDS_CHANGED, FACILITIES_CHANGED],
};
