import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import { storage } from '#/core/session';
import { perform, type RecordAction, removal } from '#/records';
import { predicates } from '#/rights/predicates';
import { equipmentDelete, equipmentDetail, equipmentEditSubmit } from '#/services/materialEntryRecords';
import { requireData } from '#/services/transport/request';
import { type EntryRecord, isCommitted, recordsChanged, toBody } from './record';

export async function removeRecord(id: Id, onDone?: () => void): Promise<void> {
  const deletion = async () => requireData(await equipmentDelete(storage.loadProject(), id));
  if (!(await perform(deletion, { done: t('删除成功'), failed: t('删除失败') }))) return;
  onDone?.();
  recordsChanged();
}

/** Submits a record as the server has it. */
async function submit({ id }: EntryRecord) {
  const projectId = storage.loadProject();
  const work = async () => {
    const record = requireData(await equipmentDetail(projectId, id));
    requireData(await equipmentEditSubmit(projectId, id, toBody(record)));
  };
  if (await perform(work, { busy: t('提交中...'), done: t('提交成功'), failed: t('提交失败') })) recordsChanged();
}

/** What can be done with a record from its card; once it is submitted, nothing. */
export const cardActions = (record: EntryRecord): RecordAction[] =>
  isCommitted(record)
    ? []
    : [
        ...(predicates.isEquipmentDelete() ? [removal(() => void removeRecord(record.id), record.facilityName)] : []),
        ...(predicates.isEquipmentCreate()
          ? [{ text: t('提交'), tone: 'main', onPress: () => void submit(record) } as const]
          : []),
      ];
