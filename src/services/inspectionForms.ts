import * as api from './api/inspectionForms';
import { OfflineStateUtil } from './network';

export * from './api/inspectionForms';

/** What waits to be sent goes on waiting while the client is offline. */
const onceOnline =
  <Args extends unknown[], Reply>(send: (...args: Args) => Promise<Reply>) =>
  async (...args: Args): Promise<Reply | null> =>
    OfflineStateUtil.isOnLine() ? send(...args) : null;

export const submitInspectionFormsBatch = onceOnline(api.submitInspectionFormsBatch);
export const submitInspectionFormsRecordsBatch = onceOnline(api.submitInspectionFormsRecordsBatch);
