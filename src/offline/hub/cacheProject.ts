import { DOCTYPE_DRAWING, DOCTYPE_MODEL, docTypeToBaseUrl } from '#/core/constants';
import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import { logError } from '#/core/log';
import { storage } from '#/core/session';
import { getMeasurementItem, getMeasurementItems } from '#/services/measurement';
import { ProjectInfoDownloader } from '#/services/projectInfoDownloader';
import { isRefused } from '../bills/downloadBills';
import { setProjectCached } from '../mode';
import { keepFloorMappings, packageQueue, storeLatestFiles } from '../models';
import { TaskItemStates } from '../projectQueues';
import { loadBasicDataQuene } from '../projectQueues/lists/basicData';
import { type Browsing, readsForBills } from './basicReads';

const { all, finished, isEqual } = TaskItemStates;

/** By these readings are judged; asking for them keeps them. */
const keepStandards = async (): Promise<void> => {
  const works = (await getMeasurementItems())?.data ?? [];
  for (const { id } of works.flatMap(({ items = [] }) => items)) await getMeasurementItem(id);
};

const steps: { name: string; run: (projectId: Id) => Promise<void>; isWanted?: (browsing: Browsing) => boolean }[] = [
  { name: '模型', run: (projectId) => storeLatestFiles(projectId, docTypeToBaseUrl(DOCTYPE_MODEL)) },
  { name: '图纸', run: (projectId) => storeLatestFiles(projectId, docTypeToBaseUrl(DOCTYPE_DRAWING)) },
  { name: '实测标准', run: keepStandards, isWanted: ({ measurement }) => measurement },
];

/**
 * Brings everything anew that the pages of a project ask for. Answers the names of what did not come; where there was
 * something before, that still serves.
 */
export const cacheProject = async (browsing: Browsing): Promise<string[]> => {
  const projectId = storage.loadProject();
  const queue = await loadBasicDataQuene(readsForBills(projectId, browsing));
  await new Promise<void>((done) => void queue.startAllTask(all, (_ok, end) => end && done()));
  const missing = queue.taskItems
    .filter(({ taskItemState }) => !isEqual(taskItemState, finished))
    .map(({ taskName }) => taskName);
  for (const { name, run, isWanted } of storage.isEnterprisePortal() ? [] : steps) {
    if (isWanted && !isWanted(browsing)) continue;
    try {
      await run(projectId);
    } catch (error) {
      logError('data for work without a network', error);
      // What is none of the user's business he will not miss.
      if (!isRefused(error)) missing.push(t(name));
    }
  }
  // A bill on an element finds its floor by them; without them its user chooses it.
  await keepFloorMappings(projectId).catch((error) => logError('floors of the models', error));
  // The projects from which the user chooses without a network. Those of an earlier time still serve.
  await new ProjectInfoDownloader().downloadProjectInfo().catch((error) => logError('projects', error));
  // Models and drawings that were broken off go on; those that the user has stopped rest.
  packageQueue().runTask();
  if (!missing.length && queue.isPresent) setProjectCached(true);
  return missing;
};
