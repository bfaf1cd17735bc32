import { t } from '#/core/i18n';
import { logError } from '#/core/log';
import { userFolder } from '../dataFolders';
import { FixPointOfflineStore } from '../fixedPoints';
import { type FormTask, isSent } from '../projectQueues';
import { ItemStore } from '../projectQueues/ItemStore';
import { unsentFolders } from '../projectQueues/unsentProjects';

/** Visits to fixed points are stored separately. */
const countUnsentVisits = async (): Promise<number> => {
  const stores = await FixPointOfflineStore.openAll(true);
  return (await Promise.all(stores.map((store) => store.getAsyncFixPointList()))).flat().length;
};

/**
 * The number of forms that are not sent yet, in all projects and tenants of the user. This only reads the files,
 * because a queue may only be opened in its own tenant.
 */
export const countUnsentForms = async (): Promise<number> => {
  const folders = [...new Set([userFolder(), ...unsentFolders()])];
  const queues = await Promise.all(folders.map((folder) => new ItemStore<FormTask>(folder, 'formDataTask').load()));
  return (await countUnsentVisits()) + queues.flat().filter((form) => !isSent(form)).length;
};

/** A text about the forms that are not sent yet. A queue that cannot be read may contain some. */
export const unsentNote = async (): Promise<string | null> => {
  try {
    const count = await countUnsentForms();
    return count ? t('您有{{count}}条离线单据未同步，将保留在本机，请尽快同步。', { count }) : null;
  } catch (error) {
    logError('countUnsentForms', error);
    return t('离线单据无法读取，将保留在本机。');
  }
};
