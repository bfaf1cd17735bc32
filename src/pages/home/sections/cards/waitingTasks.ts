/*
 * Counts the user's open tasks and opens the matching list. Both functions choose by connection
 * and edition, testing offline work first, then the standard tasks, then the two to-do lists, with
 * the approval list as the last resort. Keep the two in step, or the card shows the number of one
 * list and opens another.
 */
import { EditionConfig } from '#/core/edition';
import { t } from '#/core/i18n';
import { logError } from '#/core/log';
import type { PageName } from '#/core/pages';
import { storage } from '#/core/session';
import {
  getStandardToDoListNum,
  getToDoListNum,
  PAGE_TYPE_STANDARD_TODO,
  PAGE_TYPE_TODO,
  todoSlots,
} from '#/records/todo';
import { eventsIOProject } from '#/services/events';
import { WaterMarkManager } from '#/services/photoWatermark';
import { getTaskApprovalList } from '#/services/todo';
import type { MenuGroup, MenuNavigation } from '#/shell/menu';
import type { Page } from '#/transport/ask';
import { worksOffline } from '#/transport/network/connection';
import { getData } from '#/transport/restPlaceholders';
import { toastServerMessage } from '#/transport/showFailure';
import { pageRefresh } from './SectionApprovalView';

/** Lets the requests of the home page itself go first. */
const afterHomePage = () => new Promise((done) => setTimeout(done, 1000));

/** The number of the user's open tasks, or undefined if unknown. */
export const countTasks = async (): Promise<number | undefined> => {
  // Read before anything is awaited, so the number belongs to the project that was chosen when
  // counting began.
  const projectId = storage.loadProject();
  // Without an offline counter, or without an answer from it, the count is 0 and not unknown.
  if (worksOffline()) return (await todoSlots.countOfflineTasks?.()) ?? 0;
  if (EditionConfig.isStandardTask()) {
    try {
      // Only the total is needed, so the page is limited to one task.
      const path = '/task/{projectId}/tasks/processingbyme/?page=0&size=1';
      return (await getData<Page<unknown>>(path, { projectId }))?.data?.totalElements;
    } catch (error) {
      logError('countTasks', error);
      return undefined;
    }
  }
  if (EditionConfig.showToDoList?.()) {
    await afterHomePage();
    // The number arrives through a callback, which `resolve` turns into the result of the promise.
    return new Promise((resolve) => void getToDoListNum(projectId, resolve));
  }
  if (EditionConfig.showStandardToDoList()) {
    await afterHomePage();
    return new Promise((resolve) => void getStandardToDoListNum(projectId, resolve));
  }
  try {
    return (await getTaskApprovalList({ projectId, page: 0, size: 1 }))?.totalElements;
  } catch (error) {
    // This failure is shown to the user, while that of the standard tasks is only logged. Both
    // give undefined, on which the card keeps its earlier number.
    toastServerMessage(error, t('加载失败'));
    return undefined;
  }
};

/** Opens the list of these tasks. Which page it is depends on the edition. */
export const openTasks = (navigation: MenuNavigation, section: MenuGroup, title: string): void => {
  // `params` is spread last, so a title in it would replace the given one.
  const open = (page: PageName, params: object = {}) => storage.pushNext(navigation, page, { title, ...params });
  if (worksOffline()) {
    open('MyOfflineTaskPage');
    return;
  }
  // Not awaited, so the page opens without delay. Offline work has already returned above.
  void WaterMarkManager.updateWatermarkSetting();
  if (EditionConfig.isStandardTask()) {
    open('ThirdPage', { moduleCode: 'TaskList_Module_For_Mobile', params: pageRefresh });
  } else if (EditionConfig.isSerrowinTask?.()) {
    open('ThirdPage', { moduleCode: 'HOME_APPROVAL_COMMISSION', params: pageRefresh });
  } else {
    eventsIOProject(section);
    if (EditionConfig.showToDoList?.()) open('MyToDoListPage', { pageType: PAGE_TYPE_TODO });
    else if (EditionConfig.showStandardToDoList()) open('MyToDoListPage', { pageType: PAGE_TYPE_STANDARD_TODO });
    else open('TaskApprovalListPage');
  }
};
