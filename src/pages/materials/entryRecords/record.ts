import { t } from '#/core/i18n';
import { storage } from '#/core/session';
import { stateTag } from '#/core/tokens';
import { emit } from '#/platform/events';
import { ENTRY_RECORDS_CHANGED, type EquipmentAcceptance } from '#/services/materials/entryRecords';

/** A record of delivered goods. Tenants used these records before deliveries were announced in advance. */
export interface EntryRecord extends EquipmentAcceptance {
  acceptanceCompanyId?: string;
  acceptanceCompanyName?: string;
  batchCode?: string;
  approachDate?: number;
  facilityCode?: string;
  facilityName?: string;
  quantity?: string;
  unit?: string;
  specification?: string;
  modelNum?: string;
  elementName?: string;
  manufacturer?: string;
  brand?: string;
  supplier?: string;
}

/** Some servers send 1 instead of true. */
export const isCommitted = ({ committed }: { committed?: unknown }): boolean => committed === true || committed === 1;

export const stateOf = (record: EntryRecord) => {
  if (!isCommitted(record)) return { text: t('待提交'), colours: stateTag.draft };
  return record.qualified ? { text: t('合格'), colours: stateTag.done } : { text: t('不合格'), colours: stateTag.act };
};

export const recordsChanged = (): void => emit(ENTRY_RECORDS_CHANGED);

/** The request body for a record. */
export const toBody = (record: object): string =>
  JSON.stringify({
    ...record,
    projectId: storage.loadProject(),
    projectName: storage.loadCurrentProjectName(),
  });
