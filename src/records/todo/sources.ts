/*
 * Loads the raw records behind the to-do list, one function for each kind of record. Safety,
 * statistics and fix-point records first pass a check that asks for the module's rights and then
 * evaluates a predicate, so without the right the result is an empty list and no records are
 * requested. Tasks and nodes skip that check. Failures reject, so that the caller can tell them
 * from an empty list, except for the nodes.
 */
import type { Id } from '#/core/ids';
import { logError } from '#/core/log';
import { storage } from '#/core/session';
import { AuthorityUtil } from '#/rights/AuthorityUtil';
import { isExecutor } from '#/rights/persons';
import type { FixPointTask } from '#/services/fixedPoints';
import type { ApprovalTask } from '#/services/tasks';
import type { PendingInspection, PlanNode } from '#/services/todo';
import * as api from '#/services/todo';
import { todoSlots } from './slots';

/** Maximum length of a list. */
const size = 500;

/** Whether the user may browse a module. Throws if the module's rights have never been loaded. */
const mayBrowse = async (moduleCode: string, holdsRight: () => boolean): Promise<boolean> => {
  try {
    await AuthorityUtil.getModuleAuthTargets(storage.loadProject(), moduleCode);
  } catch (error) {
    // A failed request is tolerated if the module has loaded its rights before, or if no such
    // module is known: then the rights at hand decide. Otherwise the predicate would answer "no"
    // for lack of data, and the error would look like an empty list.
    const module = AuthorityUtil.getModuleInfoByCode(moduleCode);
    if (module && !module.wasLoaded) throw error;
    logError('rights of the to-do list', error);
  }
  return holdsRight();
};

export const safetyToDos = async (projectId: Id): Promise<PendingInspection[]> =>
  (await mayBrowse(AuthorityUtil.Tellan_Safety_Check_For_Mobile, AuthorityUtil.isSafetyBrowser))
    ? api.getSafetyToDoList({ projectId, page: 0, size })
    : [];

export const statisticToDos = async (projectId: Id): Promise<PendingInspection[]> => {
  const { Tellan_Project_Patrol_Inspection_For_Mobile, hasPatrolInspectionSafetyBrowserAuthority } = AuthorityUtil;
  return (await mayBrowse(Tellan_Project_Patrol_Inspection_For_Mobile, hasPatrolInspectionSafetyBrowserAuthority))
    ? api.getStatisticToDoList({ projectId })
    : [];
};

/** The user's open rounds. Without a network, those on the device. */
export const openRounds = async (projectId: Id): Promise<FixPointTask[]> =>
  ((await todoSlots.openFixPointTasks?.(projectId)) ?? []).filter(isExecutor);

export const fixPointToDos = async (projectId: Id): Promise<FixPointTask[]> =>
  (await mayBrowse(AuthorityUtil.Tellan_FIX_POINT_INSPECTION, AuthorityUtil.isBrowseFixPoint))
    ? openRounds(projectId)
    : [];

export const loadTasks = async (projectId: Id): Promise<ApprovalTask[]> =>
  (await api.getTaskApprovalList({ projectId, page: 0, size })).content;

/** Returns an empty list if loading fails. */
export const planToDos = async (projectId: Id): Promise<PlanNode[]> => {
  try {
    // The await keeps a rejection inside this try block. Returning the bare promise would hand it
    // to the caller.
    return await api.getProjectNodeList({ projectId });
  } catch (error) {
    logError('late nodes', error);
    return [];
  }
};
