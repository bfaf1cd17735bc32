import { t } from '#/core/i18n';
import type { BillBody, BillPlace } from '#/services/bills';

/** The place of a bill, from the building down to the room. */
export const placeOf = ({ buildingName, unitName, floorName, roomName }: BillPlace): string =>
  buildingName ? [buildingName, unitName, floorName, roomName].filter(Boolean).join('-') : '';

/** The place of a bill in short, also outside of buildings, such as the workers' quarters or the offices. */
export const spotOf = (bill: BillPlace & Pick<BillBody, 'addressName'>): string =>
  placeOf(bill) || bill.otherBuildingName || t(bill.addressName ?? '') || bill.segmentName || '';
