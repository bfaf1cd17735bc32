import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import { type Navigator, storage } from '#/core/session';
import { loadNow } from '#/records';
import { TaskCreateLauncher } from '#/records/tasks/TaskCreateLauncher';
import { getConstructionLogDetailInfo } from '#/services/siteRecords/constructionLogs';
import { ActionModal } from '#/widgets/dialogs/ActionModal';
import { isOpen } from './log';

interface Subject {
  id: Id;
  title: string;
  /** The page that shows the log to its approvers. */
  page: string;
}

/** Opens the task for approving a log. Resolves to false if the log has been submitted in the meantime. */
export async function startApproval(navigation: Navigator, { id, title, page }: Subject): Promise<boolean> {
  const item = await loadNow(() => getConstructionLogDetailInfo({ projectId: storage.loadProject(), logId: id }));
  if (!item) return true;
  // The user may have submitted it on another device.
  if (!isOpen(item)) {
    ActionModal.alertTip(t('日志已提交审批，无法修改'), undefined, { text: t('知道了') });
    return false;
  }
  await TaskCreateLauncher.show({
    navigation,
    taskType: 'constructionLog',
    taskParams: {
      moduleCode: 'Tellan_Construction_Log_For_Mobile',
      item,
      formInfo: {
        name: title,
        linkUrl: `/?moduleCode=Tellan_Construction_Log_Detail&id=${id}`,
        // Opens the log as long as there is no task.
        extData: JSON.stringify({ mobile: { type: page, id, title, readOnly: true } }),
      },
    },
  });
  return true;
}
