import { requestJSON } from '#/transport/request';
import type { PlacedBill } from './records';

/** The bills on a drawing or a model. The last answer is kept, so that they are seen without a network, too. */
export const getPlacedBills = <Placed = PlacedBill>(path: string) =>
  requestJSON<Placed[]>(path, { method: 'GET', isBasicData: true });
