import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import * as api from './api/inspectionForms';
import { OfflineStateUtil } from './network';
import { RequestError, requestSlots } from './request';

export * from './api/inspectionForms';

/** What the device does with forms while there is no server; the offline store stands above and fills it in. */
export interface FormsHere {
  isWaiting(id: Id): Promise<boolean>;
  add: typeof api.addInspectionForm;
  edit: typeof api.editInspectionForm;
  remove: typeof api.deleteInspectionForm;
  addRecord: typeof api.submitInspectionFormRecords;
}

export const inspectionFormSlots: { load?: () => Promise<FormsHere> } = {};

/** On the device while the client works offline. Online a form has to wait until what was done to it here is sent. */
const formsHere = async (id?: Id): Promise<FormsHere | undefined> => {
  const here = await inspectionFormSlots.load?.();
  if (!OfflineStateUtil.isOnLine() || requestSlots.isOfflineModal()) return here;
  if (id !== undefined && (await here?.isWaiting(id))) {
    throw new RequestError(t('已经存在为同步单据，不支持重复操作，请处理后重试'));
  }
  return undefined;
};

export const addInspectionForm: typeof api.addInspectionForm = async (...form) =>
  ((await formsHere())?.add ?? api.addInspectionForm)(...form);

export const editInspectionForm: typeof api.editInspectionForm = async (projectId, id, ...form) =>
  ((await formsHere(id))?.edit ?? api.editInspectionForm)(projectId, id, ...form);

export const deleteInspectionForm: typeof api.deleteInspectionForm = async (projectId, id) =>
  ((await formsHere(id))?.remove ?? api.deleteInspectionForm)(projectId, id);

export const submitInspectionFormRecords: typeof api.submitInspectionFormRecords = async (projectId, id, ...record) =>
  ((await formsHere(id))?.addRecord ?? api.submitInspectionFormRecords)(projectId, id, ...record);

/** What waits to be sent goes on waiting while the client is offline. */
const onceOnline =
  <Args extends unknown[], Reply>(send: (...args: Args) => Promise<Reply>) =>
  async (...args: Args): Promise<Reply | null> =>
    OfflineStateUtil.isOnLine() ? send(...args) : null;

export const submitInspectionFormsBatch = onceOnline(api.submitInspectionFormsBatch);
export const submitInspectionFormsRecordsBatch = onceOnline(api.submitInspectionFormsRecordsBatch);
