import type { Values } from '#/forms/engine';
import type { BillBody } from '#/services/bills';

/** The site itself. */
export const SITE = 'Tellan_Safety_Address_Job';

/** The workers' quarters and the offices are not among the project's buildings. */
export const hasBuildings = ({ addressCode }: Values): boolean => !addressCode || addressCode === SITE;

/**
 * Whether the form asks for a building. A stored record may have one in any area, and keeps it until the user chooses
 * another area.
 */
export const offersBuildings =
  ({ buildingId, addressCode }: Pick<Partial<BillBody>, 'buildingId' | 'addressCode'>) =>
  (values: Values): boolean =>
    hasBuildings(values) || (!!buildingId && values.addressCode === addressCode);
