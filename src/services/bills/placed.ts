import { requestJSON } from '#/transport/request';
import type { PlacedBill } from './billRecords';

/** The bills on a drawing or a model. The last reply is kept for offline use. */
export const getPlacedBills = <Placed = PlacedBill>(path: string) => requestJSON<Placed[]>(path, { kind: 'kept' });
