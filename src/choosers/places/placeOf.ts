import { t } from '#/core/i18n';
import type { BillBody, BillPlace } from '#/services/bills';

/** Where a bill belongs, from the building down to the room. */
export const placeOf = ({ buildingName, unitName, floorName, roomName }: BillPlace): string =>
  buildingName ? [buildingName, unitName, floorName, roomName].filter(Boolean).join('-') : '';

/** The same in the fewest words, also of what belongs to no building, as the workers' quarters and the offices. */
export const spotOf = (bill: BillPlace & Pick<BillBody, 'addressName'>): string =>
  placeOf(bill) || bill.otherBuildingName || t(bill.addressName ?? '') || bill.segmentName || '';
