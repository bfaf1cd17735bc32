import { sameId } from '#/core/ids';
import { MarkupOfflineStore } from '#/services/markups/MarkupOfflineStore';
import { currentDownloads } from './bills/downloads/billJobs';
import { clearAllBills } from './bills/downloads/clearAllBills';
import { LocalData } from './dataFolders';
import { ownerPrefix } from './fixedPoints/FixPointOfflineStore';
import { clearModels } from './models';
import { filesInOpenForms } from './projectQueues/filesInOpenForms';
import { projectQueues } from './projectQueues/ProjectQueues';
import { isSent, TaskItemStates } from './projectQueues/states';
import { hasUnsentForm } from './projectQueues/todoStates';
import { setBasicDataCleared, setProjectCached } from './projectState';
import { LocalDataFileLoader } from './storedReplies';

const WEEK = 7 * 24 * 3_600_000;

/**
 * Removes basic data, to-dos and bills, and the records of sent forms. Unsent forms stay, with their files, to-dos and
 * bills. Files that no form names stay for a week, because an interrupted form may still need them. All this concerns
 * the user and project at the start: it takes a while, and the user may switch or log out.
 */
export const clearDownloads = async (): Promise<void> => {
  const queues = projectQueues();
  const bills = currentDownloads();
  setProjectCached(false);
  setBasicDataCleared(true);
  // Visits that wait to be sent are stored separately.
  const [inHand] = await Promise.all([
    filesInOpenForms(ownerPrefix()),
    queues.basicDataTask.load(),
    queues.loadForms(),
  ]);
  const { basicDataTask, taskDataTask, formDataTask, fileDataTask } = queues;
  await basicDataTask.clearTask();
  await formDataTask.deleteTask(...formDataTask.taskItems.filter(isSent));
  await taskDataTask.deleteTask(...taskDataTask.taskItems.filter((todo) => !hasUnsentForm(todo)));
  await queues.dropFiles(
    fileDataTask.taskItems.filter(({ id, mtime }) => mtime < Date.now() - WEEK && !inHand.has(id)),
  );
  await LocalDataFileLoader.clearDownloads(basicDataTask.owner);
  await clearAllBills(bills, (dataType, id) =>
    formDataTask.taskItems.some((form) => form.dataType === dataType && sameId(form.formId, id)),
  );
  // The data of the remaining to-dos are gone with the rest.
  for (const todo of taskDataTask.taskItems) {
    todo.taskItemState = TaskItemStates.taskPending;
    await taskDataTask.saveTask(todo);
  }
};

/**
 * The same for everything that the device stores for the project, including drawings, models and the values of web
 * modules.
 */
export const clearCache = async (): Promise<void> => {
  await Promise.all([clearDownloads(), LocalData().clearCache(), MarkupOfflineStore.clear(), clearModels()]);
};
