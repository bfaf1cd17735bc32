import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import { storage } from '#/core/session';
import { deleteAction, perform, type RecordAction, sendFromCard } from '#/records';
import { predicates } from '#/rights/predicates';
import { equipmentDelete, equipmentDetail, equipmentEditSubmit } from '#/services/materials/entryRecords';
import { presentPlace } from '#/services/tenant/place';
import { requireData } from '#/transport/request';
import { type EntryRecord, isCommitted, recordsChanged, toBody } from './record';

export async function removeRecord(id: Id, onDone?: () => void): Promise<void> {
  const deletion = async () => requireData(await equipmentDelete(storage.loadProject(), id));
  if (!(await perform(deletion, { done: t('删除成功'), failed: t('删除失败') }))) return;
  onDone?.();
  recordsChanged();
}

/** Submits a record as it is stored on the server. */
async function submit(record: EntryRecord) {
  const { id } = record;
  const place = presentPlace();
  const work = async () => {
    const stored = await equipmentDetail(place.projectId, id);
    place.check();
    try {
      requireData(await equipmentEditSubmit(place.projectId, id, toBody(stored)));
    } finally {
      // Also after an error: the reply may be lost, or another user has submitted the record.
      recordsChanged();
    }
  };
  const send = () => perform(work, { busy: t('提交中...'), done: t('提交成功'), failed: t('提交失败') });
  await sendFromCard(record, send, async () => ({ committed: true }));
}

const submission = (record: EntryRecord): RecordAction => ({
  text: t('提交'),
  tone: 'main',
  // A card doesn't show the whole record, so ask before it is submitted.
  question: { title: t('是否提交该单据？'), text: record.facilityName ?? '', confirm: t('提交') },
  onPress: () => void submit(record),
});

/** The actions on the card of a record. Submitted records have none. */
export const cardActions = (record: EntryRecord): RecordAction[] =>
  isCommitted(record)
    ? []
    : [
        ...(predicates.isEquipmentDelete()
          ? [deleteAction(() => void removeRecord(record.id), record.facilityName)]
          : []),
        ...(predicates.isEquipmentCreate() ? [submission(record)] : []),
      ];
