import type { BillPlace } from '#/services/bills';

/** Where a bill belongs, from the building down to the room. */
export const placeOf = ({ buildingName, unitName, floorName, roomName }: BillPlace): string =>
  buildingName ? [buildingName, unitName, floorName, roomName].filter(Boolean).join('-') : '';
