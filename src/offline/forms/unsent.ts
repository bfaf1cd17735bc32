import { t } from '#/core/i18n';
import { logError } from '#/core/log';
import { FixPointOfflineStore } from '../fixedPoints';
import { isSent, projectQueues } from '../projectQueues';
import { waitingElsewhere } from './waitingElsewhere';

/** Visits to fixed points wait in a place of their own. */
const countUnsentVisits = async (): Promise<number> => {
  const stores = await FixPointOfflineStore.openAll();
  return (await Promise.all(stores.map((store) => store.getAsyncFixPointList()))).flat().length;
};

/** Forms that the server does not have yet, of all projects of the user. */
export const countUnsentForms = async (): Promise<number> => {
  const folders = waitingElsewhere.all().map(([folder]) => folder);
  let count = await countUnsentVisits();
  for (const queues of new Set([projectQueues(), ...folders.map((folder) => projectQueues(folder))])) {
    await queues.loadForms();
    count += queues.formDataTask.taskItems.filter((form) => !isSent(form)).length;
  }
  return count;
};

/** What the user has not sent yet, in words; a queue that cannot be read may hold something. */
export const unsentNote = async (): Promise<string | null> => {
  try {
    const count = await countUnsentForms();
    return count ? t('您有{{count}}条离线单据未同步，将保留在本机，请尽快同步。', { count }) : null;
  } catch (error) {
    logError('countUnsentForms', error);
    return t('离线单据无法读取，将保留在本机。');
  }
};
